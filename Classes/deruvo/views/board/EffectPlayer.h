/*
 * Declares a player for flying pictures, which draws on a node that must be set before the first
 * flight.
 */
#pragma once
#include <functional>
#include <string>
#include "engine/nodes/Node.h"
namespace Vellora {
class EffectPlayer : public engine::Ref {
public:
    static EffectPlayer* create();
    void setFlyElementNode(engine::Node* node) { _node = node; }
    void playFlyAnim(int, engine::Vec2 from, engine::Vec2 to, const std::string& picture, float startScale, float endScale,
                     std::function<void()> done, bool);
    void cancelAllFlyAnimations();
private:
    /* Weak, so it may turn null; both users test it first. */
    engine::WeakPtr<engine::Node> _node;
};
}
