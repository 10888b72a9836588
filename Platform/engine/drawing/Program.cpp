#include "engine/drawing/Program.h"

#include <GLES2/gl2.h>

#include "base/Log.h"
#include "engine/drawing/GlState.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

constexpr const char* FragmentStart =
    "#ifdef GL_FRAGMENT_PRECISION_HIGH\n"
    "precision highp float;\n"
    "#else\n"
    "precision mediump float;\n"
    "#endif\n";

/// "A;B=2" as the lines "#define A" and "#define B 2".
std::string toDefines(std::string_view definitions) {
    std::string lines;
    while (!definitions.empty()) {
        const size_t end = std::min(definitions.find(';'), definitions.size());
        std::string one(definitions.substr(0, end));
        definitions.remove_prefix(std::min(end + 1, definitions.size()));
        if (one.find_first_not_of(' ') == std::string::npos) continue;
        if (const size_t equals = one.find('='); equals != std::string::npos) one[equals] = ' ';
        lines += "#define " + one + "\n";
    }
    return lines;
}

using InfoCall = void(GL_APIENTRYP)(GLuint, GLsizei, GLsizei*, GLchar*);

void logFailure(const char* what, uint32_t name, InfoCall getInfo) {
    char text[1024] = "";
    getInfo(name, sizeof text, nullptr, text);
    base::log::error("program", "%s: %s", what, text);
}

/// 0 on failure.
uint32_t compile(uint32_t kind, const std::string& text) {
    const uint32_t shader = glCreateShader(kind);
    const char* start = text.c_str();
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    logFailure(kind == GL_VERTEX_SHADER ? "Vertex shader" : "Fragment shader", shader, glGetShaderInfoLog);
    glDeleteShader(shader);
    return 0;
}

}  // namespace

Program* Program::create(std::string_view vertexText, std::string_view fragmentText, std::string_view definitions,
                         const Attributes& more) {
    const std::string defines = toDefines(definitions);
    auto* program =
        new Program(defines + std::string(vertexText), FragmentStart + defines + std::string(fragmentText), more);
    program->autorelease();
    return program->link() ? program : nullptr;
}

Program* Program::createFromFiles(std::string_view vertexFile, std::string_view fragmentFile,
                                  std::string_view definitions, const Attributes& more) {
    const std::string vertex = Files::get().readText(vertexFile);
    const std::string fragment = Files::get().readText(fragmentFile);
    if (vertex.empty() || fragment.empty()) return nullptr;
    return create(vertex, fragment, definitions, more);
}

Program::Program(std::string vertexText, std::string fragmentText, const Attributes& attributes)
    : _vertexText(std::move(vertexText)), _fragmentText(std::move(fragmentText)), _attributes(attributes) {}

Program::~Program() {
    gl::useProgram(0);
    glDeleteProgram(_name);
}

/// In the graphics context that there is now.
bool Program::link() {
    const uint32_t vertex = compile(GL_VERTEX_SHADER, _vertexText);
    const uint32_t fragment = vertex ? compile(GL_FRAGMENT_SHADER, _fragmentText) : 0;
    uint32_t name = 0;
    if (fragment) {
        name = glCreateProgram();
        glAttachShader(name, vertex);
        glAttachShader(name, fragment);
        glBindAttribLocation(name, Position, "a_position");
        glBindAttribLocation(name, Color, "a_color");
        glBindAttribLocation(name, TexCoord, "a_texCoord");
        for (const auto& [attribute, slot] : _attributes) glBindAttribLocation(name, slot, attribute.c_str());
        glLinkProgram(name);
        GLint done = 0;
        glGetProgramiv(name, GL_LINK_STATUS, &done);
        if (!done) {
            logFailure("Linking", name, glGetProgramInfoLog);
            glDeleteProgram(name);
            name = 0;
        }
    }
    if (vertex) glDeleteShader(vertex);
    if (fragment) glDeleteShader(fragment);
    _name = name;
    if (name) findUniforms();
    return name;
}

void Program::findUniforms() {
    GLint count = 0;
    glGetProgramiv(_name, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char text[256];
        GLint size;
        GLenum type;
        glGetActiveUniform(_name, GLuint(i), sizeof text, nullptr, &size, &type, text);
        std::string uniform = text;
        const int location = glGetUniformLocation(_name, text);
        if (uniform.ends_with("[0]")) uniform.resize(uniform.size() - 3);
        _uniforms[uniform] = location;
    }
    _mvp = getUniformLocation("u_mvpMatrix");
    _modelView = getUniformLocation("u_mvMatrix");
    _projection = getUniformLocation("u_pMatrix");

    gl::useProgram(_name);
    for (int unit = 0; unit < 4; ++unit) setUniform(getUniformLocation("u_texture" + std::to_string(unit)), unit);
}

int Program::getUniformLocation(std::string_view name) const {
    const int* location = findUniform(name);
    return location ? *location : -1;
}

const int* Program::findUniform(std::string_view name) const {
    const auto found = _uniforms.find(name);
    return found == _uniforms.end() ? nullptr : &found->second;
}

void Program::use(const Mat4& modelView) {
    if (!_name) link();
    gl::useProgram(_name);
    if (_mvp >= 0) setUniform(_mvp, gl::getProjection() * modelView);
    setUniform(_modelView, modelView);
    setUniform(_projection, gl::getProjection());
}

void Program::setUniform(int location, int value) {
    if (location >= 0) glUniform1i(location, value);
}

void Program::setUniform(int location, float value) {
    if (location >= 0) glUniform1f(location, value);
}

void Program::setUniform(int location, Vec2 value) {
    if (location >= 0) glUniform2f(location, value.x, value.y);
}

void Program::setUniform(int location, const Vec3& value) {
    if (location >= 0) glUniform3f(location, value.x, value.y, value.z);
}

void Program::setUniform(int location, const Vec4& value) {
    if (location >= 0) glUniform4f(location, value.x, value.y, value.z, value.w);
}

void Program::setUniform(int location, const Mat4& value) {
    if (location >= 0) glUniformMatrix4fv(location, 1, GL_FALSE, &value[0][0]);
}

}  // namespace engine
