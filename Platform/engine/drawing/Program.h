#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/drawing/GlState.h"
#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

/// Two shaders, linked. Written for OpenGL ES 2; the fragment shader gets the best float precision there is.
///
/// Shaders declare what they need of "a_position", "a_color", "a_texCoord", and of these uniforms, which are set by
/// themselves: "u_mvpMatrix", "u_mvMatrix", "u_pMatrix", "u_texture0" to "u_texture3".
class Program : public Ref {
public:
    enum Slot : uint32_t { Position = 0, Color = 1, TexCoord = 2 };

    /// More attributes than the three, by name and slot.
    using Attributes = std::vector<std::pair<std::string, uint32_t>>;

    /// Null when a text doesn't compile; the log says why. `definitions` are names, with or without "=value", parted
    /// by ";".
    static Program* create(std::string_view vertexText, std::string_view fragmentText,
                           std::string_view definitions = {}, const Attributes& more = {});

    /// Reads both texts through the search paths. Null when one is missing.
    static Program* createFromFiles(std::string_view vertexFile, std::string_view fragmentFile,
                                    std::string_view definitions = {}, const Attributes& more = {});

    ~Program() override;

    /// -1 when the program has no such uniform. It may be another one in a new graphics context.
    int getUniformLocation(std::string_view name) const;
    /// Where the location always stands, for who wants to remember it. Null when there is no such uniform.
    const int* findUniform(std::string_view name) const;

    /// Makes it current and sets the matrices, from the projection that holds now.
    void use(const Mat4& modelView);

    /// For the program in use. The location -1 is ignored.
    static void setUniform(int location, int value);
    static void setUniform(int location, float value);
    static void setUniform(int location, Vec2 value);
    static void setUniform(int location, const Vec3& value);
    static void setUniform(int location, const Vec4& value);
    static void setUniform(int location, const Mat4& value);

private:
    Program(std::string vertexText, std::string fragmentText, const Attributes& attributes);
    bool link();
    void findUniforms();

    const std::string _vertexText, _fragmentText;
    const Attributes _attributes;
    gl::Name _name;
    std::map<std::string, int, std::less<>> _uniforms;
    int _mvp = -1, _modelView = -1, _projection = -1;
};

}  // namespace engine
