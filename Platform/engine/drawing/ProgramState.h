#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/drawing/Program.h"
#include "engine/pictures/Texture.h"
#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

/// A program with values of its own for the uniforms. Several states may share a program.
class ProgramState : public Ref {
public:
    using Uniform = std::variant<int, float, Vec2, Vec3, Vec4, Mat4, RefPtr<Texture>>;

    /// Null without a program.
    static ProgramState* create(Program* program);
    ProgramState* clone() const;

    Program* getProgram() const { return _program.get(); }

    /// What the program lacks is ignored. Textures take the units from 1 on, or 0 for "u_texture0".
    void setUniform(std::string_view name, Uniform value);

    /// Keeps a uniform equal to something that the engine knows: "MODEL_VIEW_MATRIX", "PROJECTION_MATRIX",
    /// "MODEL_VIEW_PROJECTION_MATRIX" or "TIME", the seconds since the start. Other names are ignored.
    void setAutomaticBinding(std::string_view uniform, std::string_view what);

    /// Makes program, uniforms and textures current.
    void apply(const Mat4& modelView) const;

private:
    enum class Automatic { None, ModelView, Projection, ModelViewProjection, Time };
    struct Entry {
        std::string name;
        const int* location;
        Uniform value;
        Automatic automatic = Automatic::None;
    };
    Entry* needEntry(std::string_view name);

    RefPtr<Program> _program;
    std::vector<Entry> _entries;
};

}  // namespace engine
