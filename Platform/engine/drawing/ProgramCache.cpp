#include "engine/drawing/ProgramCache.h"

namespace engine {

namespace {

constexpr const char* SpriteVertex = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
uniform mat4 u_mvpMatrix;
varying lowp vec4 v_color;
varying vec2 v_texCoord;

void main() {
    gl_Position = u_mvpMatrix * a_position;
    v_color = a_color;
    v_texCoord = a_texCoord;
}
)";

constexpr const char* SpriteFragment = R"(
uniform sampler2D u_texture0;
varying lowp vec4 v_color;
varying vec2 v_texCoord;

void main() {
    gl_FragColor = v_color * texture2D(u_texture0, v_texCoord);
}
)";

}  // namespace

ProgramCache& ProgramCache::get() {
    static auto* cache = new ProgramCache;
    return *cache;
}

Program* ProgramCache::getSpriteProgram() {
    if (!_sprite) _sprite = Program::create(SpriteVertex, SpriteFragment);
    return _sprite.get();
}

Program* ProgramCache::getProgram(std::string_view name) const {
    const auto found = _programs.find(std::string(name));
    return found == _programs.end() ? nullptr : found->second.get();
}

void ProgramCache::addProgram(Program* program, std::string_view name) {
    if (program) _programs[std::string(name)] = program;
}

Program* ProgramCache::getProgramFromTexts(std::string_view name, std::string_view vertexText,
                                           std::string_view fragmentText) {
    if (Program* there = getProgram(name)) return there;
    Program* made = Program::create(vertexText, fragmentText);
    addProgram(made, name);
    return made;
}

Program* ProgramCache::getProgramFromFiles(std::string_view vertexFile, std::string_view fragmentFile,
                                           std::string_view definitions) {
    std::string name(vertexFile);
    name.append("|").append(fragmentFile).append("|").append(definitions);
    if (Program* there = getProgram(name)) return there;
    Program* made = Program::createFromFiles(vertexFile, fragmentFile, definitions);
    addProgram(made, name);
    return made;
}

void ProgramCache::removeAllPrograms() {
    _programs.clear();
    _sprite.reset();
}

}  // namespace engine
