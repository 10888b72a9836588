#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Mesh.h"
#include "engine/drawing/Program.h"
#include "engine/nodes/Node.h"
#include "engine/pictures/Texture.h"

namespace Vellora {

/// Light on many cells at once: quads that lie still in the graphics memory and are drawn in one call. What moves is
/// the time, which the subclass tells its shaders.
class QuadBatchNode : public engine::Node {
public:
    struct CellQuad {
        engine::Vec2 center, halfSize;    ///< In the parent's space.
        engine::Rect uvRect{0, 0, 1, 1};  ///< What it shows of the texture.
        float diagonal = 0;               ///< How many steps the light takes to come here.
    };

    /// The shaders in the files of this name, compiled on first use. Null, with a log line, when they are missing or
    /// broken.
    static engine::Program* findProgram(const std::string& name);

    void update(float dt) override;
    void restartAnimation() { _elapsed = 0; }
    float getTotalTime() const { return _totalTime; }
    void draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t flags) override;

protected:
    QuadBatchNode();

    /// The shaders' files are called `program`. False when a texture or a shader is missing.
    bool initWithQuads(const std::vector<CellQuad>& quads, const std::string& program,
                       std::vector<engine::Texture*> textures, engine::BlendFunc blend, float totalTime);

    /// Of the program in use.
    void setUniform(std::string_view name, float value) const;
    /// Called for each frame, with the program in use.
    virtual void setUniforms(float elapsed) const = 0;

private:
    void buildMesh(const std::vector<CellQuad>& quads);
    void onDraw(const engine::Mat4& transform) const;

    engine::RefPtr<engine::Program> _program;
    std::vector<engine::RefPtr<engine::Texture>> _textures;
    engine::BlendFunc _blend;
    engine::Mesh _mesh;
    float _elapsed = 0, _totalTime = 0;
};

}  // namespace Vellora
