#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/nodes/Node.h"

namespace drovik {
class QuiverVornManager;
}

namespace Vellora {

/// Plays the scenes of magnet and broom. What is missing ends at once.
class BoardEffectHandler : public engine::Ref {
public:
    using Done = std::function<void()>;

    static BoardEffectHandler* create() { return engine::create<BoardEffectHandler>(); }
    bool init() { return true; }

    /// At its designed size, however large the board is.
    void playMagnetEffect(engine::Node& board, Done done);

    /// Over the whole screen: there is nothing to sweep.
    void playBroomEmptyInputEffect(engine::Node& board, Done done);

    /// The scene lets the broom cross from start to end. It is either the strip's own, or one that holds nothing but
    /// the broom and is hidden afterwards.
    void playBroomEffect(engine::Node& host, drovik::QuiverVornManager* scene, bool isStrip, engine::Vec2 start,
                         engine::Vec2 end, Done done);

    /// Hides the broom's own scene and takes the hint away. Both lie outside the board, and would outlive the level.
    void cancelBroom();

private:
    engine::WeakPtr<engine::Node> _broom, _hint;
};

}  // namespace Vellora
