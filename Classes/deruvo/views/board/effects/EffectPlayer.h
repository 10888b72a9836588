#pragma once

#include <functional>
#include <string>

#include "drovik/timeline/DrovikAnim.h"
#include "engine/nodes/Node.h"

namespace Vellora {

/// Lets pictures fly from one place of the world to another, along one designed way.
///
/// They are children of the fly layer, which holds nothing else. Without a layer, a way or a picture, a flight ends at
/// once.
class EffectPlayer : public engine::Ref {
public:
    using Done = std::function<void()>;

    static EffectPlayer* create();
    bool init();

    /// Neither is retained.
    void setFlyElementNode(engine::Node* layer) { _flyElementNode = layer; }
    void setTimeChallengeNode(engine::Node* node) { _timeChallengeNode = node; }

    /// Scales are those on the screen. The first argument tells the gem's colour and plays no part.
    void playFlyAnim(int color, engine::Vec2 from, engine::Vec2 to, const std::string& picture, float startScale,
                     float endScale, const Done& done, bool playSound);

    /// Takes all pictures out of the air. Nobody hears of them again.
    void cancelAllFlyAnimations();

private:
    void _runFlyAction(engine::Node& sprite, engine::Vec2 from, engine::Vec2 to, float scale, const Done& done);

    engine::WeakPtr<engine::Node> _flyElementNode, _timeChallengeNode;
    engine::RefPtr<drovik::DrovikAnim> _flyCurve;
};

}  // namespace Vellora
