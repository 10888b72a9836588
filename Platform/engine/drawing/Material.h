#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/ProgramState.h"
#include "engine/values/Color.h"
#include "engine/values/Ref.h"

namespace engine {

class SpriteFrame;

/// How a sprite is drawn in place of the usual way: techniques of passes, each with a program state.
///
/// Subclasses read them from files. A sprite tells its material of every new frame, and of the time before it draws.
class Material : public Ref {
public:
    struct Pass {
        RefPtr<ProgramState> state;  ///< May be none; the sprite's own holds then.
    };
    struct Technique {
        std::string name;
        std::vector<Pass> passes;
    };

    virtual Material* clone() const;

    const std::string& getName() const { return _name; }
    void setName(std::string_view name) { _name = name; }

    std::vector<Technique>& getTechniques() { return _techniques; }
    const std::vector<Technique>& getTechniques() const { return _techniques; }

    /// The state of the first pass of the first technique. Null when there is none.
    ProgramState* getFirstState() const;

    // ---- What the sprite calls

    virtual void setParamsTexture(SpriteFrame* frame) {}
    virtual void updateUniformTime(float dt) {}
    /// Whether the sprite takes over the blend function.
    virtual bool useBlendFunc() const { return false; }
    virtual BlendFunc getBlendFunc() const { return {}; }

    /// Makes the material of a file; the scene engine installs it. Null when there is no such material.
    using Maker = Material* (*)(std::string_view file);
    static void setMaker(Maker maker);
    static Material* make(std::string_view file);

protected:
    /// Every pass gets a state of its own.
    void copyTechniques(const Material& other);

    std::string _name;
    std::vector<Technique> _techniques;
};

}  // namespace engine
