#pragma once

#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "engine/drawing/Material.h"
#include "engine/drawing/PropertyBlock.h"

namespace drovik {

/// A uniform that scenes may change, with its present value.
template <class Value>
struct UniformParam {
    std::string name;
    Value value;
};
using UniformParamFloat = UniformParam<float>;
using UniformParamVec2 = UniformParam<engine::Vec2>;
using UniformParamVec3 = UniformParam<engine::Vec3>;
using UniformParamVec4 = UniformParam<engine::Vec4>;
using UniformParamMat4 = UniformParam<engine::Mat4>;
using UniformParamString = UniformParam<std::string>;  ///< Its value is something that the engine keeps up to date.

/// A material from a file that lies beside its shaders:
///
///     material shine {
///         technique light {
///             pass {
///                 renderState {
///                     blend = true
///                     blendSrc = ONE
///                     blendDst = ONE
///                 }
///                 shader {
///                     vertexShader = shine.vsh
///                     fragmentShader = shine.fsh
///                     sampler u_texture0 { editorTexture = true }
///                 }
///                 editorUniforms { u_strength = true }
///                 uniforms { u_strength = 0.8 }
///             }
///         }
///     }
///
/// An editor texture is the picture of the sprite. Each texture brings "u_texRectOffset" and "u_texRectSize", the part
/// of it that counts. "u_time" runs while the sprite is drawn.
class CustomMaterial : public engine::Material {
public:
    /// Null without such a file.
    static CustomMaterial* createWithFilename(const std::string& file);

    /// From now on sprites make their materials here.
    static void install();

    /// Shaders and pictures are looked for in the folder of this file.
    void setRelativePath(const std::string& file);
    /// What can't be read adds nothing; the answer is true all the same.
    bool initWithFile(const std::string& file);
    void parseProperties(const engine::PropertyBlock& material);

    void setMaterialPath(const std::string& path) { _materialPath = path; }
    const std::string& getMaterialPath() const { return _materialPath; }
    /// Up to the last "/" of the path.
    const std::string& getRelativePath() const { return _relativePath; }
    engine::Material* clone() const override;

    using RenderState = std::map<std::string, std::string>;
    /// All keys of the "renderState" of the material, of one of its techniques, or of a pass of that, by their indices.
    /// Sprites use only the blending.
    RenderState getRenderState(int technique = -1, int pass = -1) const;

    // ---- Uniforms that the file marks as editable, in its order

    const std::vector<UniformParamFloat>& getParamsFloat() const { return getParams<float>(); }
    const std::vector<UniformParamVec2>& getParamsVec2() const { return getParams<engine::Vec2>(); }
    const std::vector<UniformParamVec3>& getParamsVec3() const { return getParams<engine::Vec3>(); }
    const std::vector<UniformParamVec4>& getParamsVec4() const { return getParams<engine::Vec4>(); }
    const std::vector<UniformParamMat4>& getParamsMat4() const { return getParams<engine::Mat4>(); }
    const std::vector<UniformParamString>& getParamsString() const { return getParams<std::string>(); }

    // ---- Values for uniforms of the first pass, whether or not the file names them.

    void setParamFloat(const std::string& name, float value);
    void setParamsVec2(const std::string& name, engine::Vec2 value);
    void setParamsVec3(const std::string& name, const engine::Vec3& value);
    void setParamsVec4(const std::string& name, const engine::Vec4& value);
    void setParamsMat4(const std::string& name, const engine::Mat4& value);
    void setParamsString(const std::string& name, const std::string& value);

    // ---- What the sprite calls

    void setParamsTexture(engine::SpriteFrame* frame) override;
    void updateUniformTime(float dt) override;
    bool useBlendFunc() const override { return _useBlend; }
    engine::BlendFunc getBlendFunc() const override { return _blend; }

private:
    using StateOwner = std::pair<int, int>;  ///< A technique and its pass; -1 for none.
    struct EditorTexture {
        std::string uniform;
        engine::Texture::Parameters parameters;
    };

    void parsePass(const engine::PropertyBlock& block, Pass& pass, StateOwner owner);
    engine::RefPtr<engine::ProgramState> parseShader(const engine::PropertyBlock& block);
    void parseSampler(const engine::PropertyBlock& block, engine::ProgramState& state);
    void parseRenderState(const engine::PropertyBlock& block, StateOwner owner);
    void parseUniforms(const engine::PropertyBlock& block, engine::ProgramState* state);

    template <class Value>
    const std::vector<UniformParam<Value>>& getParams() const {
        return std::get<std::vector<UniformParam<Value>>>(_params);
    }
    template <class Value>
    void setParam(const std::string& name, const Value& value);

    std::string _materialPath, _relativePath;
    std::map<std::string, bool, std::less<>> _editable;
    std::tuple<std::vector<UniformParamFloat>, std::vector<UniformParamVec2>, std::vector<UniformParamVec3>,
               std::vector<UniformParamVec4>, std::vector<UniformParamMat4>, std::vector<UniformParamString>>
        _params;
    std::vector<EditorTexture> _editorTextures;
    std::map<StateOwner, RenderState> _renderStates;
    bool _useBlend = false;
    engine::BlendFunc _blend;
    float _time = 0;
};

}  // namespace drovik
