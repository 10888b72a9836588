#pragma once

#include "ActivityLib/MagicCauldron/MagicBottleCtl.h"

namespace actlib {

/// The shelf of one try, with the bottles on it. Only the last shelf is played; its colours are the page's current row.
class MagicBottleStepInfo : public engine::Node {
public:
    /// Autoreleased. The runtime's page must be open, and outlives it.
    static MagicBottleStepInfo* create(ALBaseRuntime* runtime, const BottleRows::Row& colors, bool isHistoryRow);

    /// Whether its scene has a place for each bottle. It can't be played otherwise.
    bool hasPlaces() const { return _slots.size() >= _bottles.size(); }
    BottleRows::Row getBottleData() const;
    engine::Node* getShelfLayer() const { return _shelfLayer.get(); }
    /// Of what holds the places.
    float getScale() const;
    engine::Size getSize() const;
    void setStepIdx(int step, bool flag) { _stepIdx = {step, flag}; }

    // ---- A try, in order. Potions and rows are stored together.

    /// Takes a potion for a bottle that flies from a place of the world to the first free one.
    void collectBottle(int color, engine::Vec2 fromWorld, float scale);
    void someBottleReback(int index);
    /// Judges a full row, once. One that was tried before goes back to the bar.
    void settleBottls();
    void playAnimBottleDumping();

    // ---- For the guide

    /// Lifts the first bottle (1), or the next two (2), over the guide's shade.
    void upOrder(int type);
    void recoverOrder();

    void onNotifyDevelopment(const QuiverNotifyData& told);

private:
    using Node::init;
    void init(ALBaseRuntime* runtime, const BottleRows::Row& colors, bool isHistoryRow);
    MagicCtlDetailPage& page() const;
    engine::Node* holderOfPlaces() const;
    MagicBottleCtl* makeBottle(size_t place, int color);
    void judge(size_t place, bool animate, float delay);
    void takeBackRepeat();
    void pour(size_t place);
    void lift(size_t place);
    void addHint(const char* key, size_t place, engine::Vec2 offset);

    MagicCtlRuntime* _runtime = nullptr;
    std::pair<int, bool> _stepIdx;
    bool _judged = false;

    engine::WeakPtr<Page> _shelfLayer, _dumpingLayer;
    std::vector<engine::WeakPtr<MagicBottleCtl>> _bottles;
    std::vector<BoundNode> _slots, _shelfNodes, _dumpTargets, _hints;
    std::vector<SceneHandle> _slotManagers;
    BoundNode _shelfNodesParent;
};

}  // namespace actlib
