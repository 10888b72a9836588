#pragma once

#include "ActivityLib/MagicCauldron/MagicCauldronSystem.h"

namespace actlib {

class MagicBottleStepInfo;
class MagicCtlDetailPage;

/// One bottle: on the bar, where a tap buys it, or on a shelf, where a tap sends it back until it is judged.
class MagicBottleCtl : public engine::Node {
public:
    /// Autoreleased. The index is its place on the shelf or the bar. The runtime's page must be open.
    static MagicBottleCtl* create(bool onShelf, ALBaseRuntime* runtime, int index, int color);

    void setShelf(MagicBottleStepInfo* shelf) { _shelf = shelf; }
    int getColor() const { return _color; }

    /// Plays a move of its scene between two places of the world. `done` comes once when "放置动画", "返回动画",
    /// "展示动画" or "飞行动画" has ended, at once when the scene has no such move, and never for another name.
    void bottleAnimation(engine::Vec2 from, engine::Vec2 to, const std::string& name, Continuation done,
                         bool restoreFullScale, float delay, float startScale);
    void bottleEntryAnimation(engine::Vec2 from, engine::Vec2 to, float delay);

    /// Shows whether it is of the colour that belongs at its place, and answers that.
    bool settleBottle(int target, bool animate, float delay);
    bool getHasSettle() const { return _settled; }
    void setHasSettle(bool settled);
    void playAnimDumping(bool towardsLeft) { _bottleLayer.play(towardsLeft ? "药剂左倾" : "药剂右倾"); }

    void onBottleBtnClick();
    void onBrokenBtnClick();
    void onNotifyDevelopment(const QuiverNotifyData& told);

private:
    using Node::init;
    void init(bool onShelf, ALBaseRuntime* runtime, int index, int color);
    MagicCtlDetailPage& page() const;
    void arrive(const std::string& end);
    void explain(const std::string& tip);

    MagicCtlRuntime* _runtime = nullptr;
    MagicBottleStepInfo* _shelf = nullptr;
    int _color = 1, _index = 0;
    bool _onShelf = false, _settled = false, _clickable = true;

    SceneHandle _bottleLayer;
    BoundNode _bottle4AnimNode, _spineParent;
    std::map<std::string, Continuation> _waiting;  ///< By the notification that ends their move.
};

/// For a button in the list of shelves, which must still scroll.
void letTouchesPass(engine::Node* button);

}  // namespace actlib
