#pragma once

#include "ActivityLib/Daily/UI/DailyLayer.h"

namespace actlib {

/// The popup of a tier that the cat has reached, or of the round's last day. It pays nothing.
class LyGetAward : public DailyLayer {
public:
    static LyGetAward* create() { return engine::create<LyGetAward>(); }
    static LyGetAward* Layer() { return open<LyGetAward>(configured("LyGetAward")); }
    void onNodeLoaded(engine::Node* node, drovik::NodeLoader* loader) override;
    void onEnter() override;

    /// Where the tier's picture lands.
    engine::Node* getAwardNode() const { return _awardNode; }
    /// It leaves with the popup.
    void setAwardLayer(QCoreLayer* layer) { _awardLayer = layer; }
    /// Counts after a moment.
    void onContinue(QCoreBtn* button, int tag);

private:
    engine::Node* _awardNode = nullptr;
    engine::WeakPtr<QCoreLayer> _awardLayer;
    bool _canContinue = false;
};

using LyGetAwardLoader = DailyLoader<LyGetAward>;

}  // namespace actlib
