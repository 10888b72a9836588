#pragma once

#include <functional>
#include <vector>

#include "engine/nodes/Node.h"

namespace Vellora {

/// Lifts a gem that the player picks up, and sets it down again.
///
/// A gem has one motion at a time: a new one takes over from where the gem is, and the old one's completion is never
/// called. So it is when the gem leaves the board.
class GemAnimHelper : public engine::Node {
public:
    using Done = std::function<void()>;

    static GemAnimHelper* create();
    bool init() override;

    void playLift(engine::Node* node, Done done);
    /// Ends at this scale.
    void playDrop(engine::Node* node, float scale, Done done);
    /// Only calls `done`.
    void playPartialComplete(engine::Node* node, const Done& done);

    /// Ends the gem's motion where it is, or also puts it somewhere.
    void stopAll(const engine::Node* node);
    void stopAllAnims() { _anims.clear(); }
    void resetGem(engine::Node* node, float scale, engine::Vec2 position);

    bool isLifted(const engine::Node* node) const;
    float getLiftHeight() const { return _lift.height; }

    void update(float dt) override;

    static float easeIn(float t, float power);
    static float easeOut(float t, float power);

private:
    struct Motion {
        float duration = 0.2f, height = 20, scale = 1.1f, power = 2;
    };
    struct AnimEntry {
        engine::RefPtr<engine::Node> node;
        float (*ease)(float t, float power);
        float duration, power;
        engine::Vec2 startPosition, endPosition;
        float startScale, endScale;
        Done done;
        float elapsed = 0;

        /// Answers whether that was the end.
        bool advance(float dt);
    };

    void _loadAnimParams();

    Motion _lift, _drop;
    std::vector<AnimEntry> _anims;
};

}  // namespace Vellora
