#pragma once

#include "ActivityLib/Daily/UI/DailyLayer.h"
#include "engine/widgets/ProgressTimer.h"

namespace actlib {

/// The bar along which the cat walks, a step for each finished day, past a tier for each award day. The cat is silver
/// while today's task is open, and gold after it.
///
/// Each tier owns two anchors, one before its pictures and one behind them.
class IG_CatProgress : public DailyLayer {
public:
    static IG_CatProgress* create() { return engine::create<IG_CatProgress>(); }
    static IG_CatProgress* Layer() { return open<IG_CatProgress>(configured("IG_CatProgress")); }
    void onNodeLoaded(engine::Node* node, drovik::NodeLoader* loader) override;

    /// For each `onEnter`, and for `playProgressAnim`. `day` counts finished days.
    void setDayAndState(int day, bool finished, bool blink);
    void onEnter() override;
    /// Lets the glow blink.
    void update(float seconds) override;

    // ---- Coming and going. In cat mode the whole cat sits beside it.

    void show(bool catMode);
    void hide();
    void goIn();
    void goOut();
    bool isIn() const { return _isIn; }
    void tapped() { playAnim("tap"); }
    /// Goes out for good.
    void closeProgress();

    void setCanClick(bool can) { _canClick = can; }
    void onPlay(QCoreBtn* button, int tag);
    void onClickHint(QCoreBtn* button, int tag);

    // ---- The crown of a day's box

    /// May be null.
    engine::Node* getHCrownNode() const { return _cat->getByName("huangGuan"); }
    void showCrownInCat() { addCrown("jin"); }
    void playWhileCrownGot() { addCrown("jin_chuXian"); }

    // ---- A day's place. On a tier there are two, before and behind it; the last one is where it rests.

    /// In percent.
    std::vector<float> calProgress(int day) const;
    std::vector<engine::Vec2> calCatPos(int day) const;

    // ---- A finished day

    /// Ends in the handler's `bannerUpdated`, or by way of the award's popup in its `rewardGot`.
    void playProgressAnim();
    bool isPlaying() const { return _isPlaying; }
    /// Opens the popup, and lets the tier's picture, if there is one, fly into it.
    void flyAward(QCoreLayer* tierLayer);

private:
    struct Tier {
        int day = 0;
        engine::WeakPtr<QCoreLayer> award, base;
        engine::Node *before = nullptr, *behind = nullptr;
    };

    void readReplacements();
    void addTier(int day);
    /// From 0, or -1 between tiers.
    int tierOf(int day) const;
    /// The anchors' own places; before the first tier and after the last there are none.
    std::vector<engine::Vec2> placesOf(int day) const;
    void showCat();
    void showFill();
    void addCrown(const char* timeline);

    void walk();
    engine::IntervalAction* stride(float seconds, engine::Vec2 place, float percent);
    void passTier(int tier);
    void settle();

    std::vector<Tier> _tiers;
    std::string _tierAwardFile, _tierBaseFile, _picturePrefix, _skeletonNode, _skeletonFile;
    QCoreBtn* _tapButton = nullptr;
    QCoreLayer *_state = nullptr, *_cat = nullptr;
    engine::WeakPtr<QCoreLayer> _crown;
    engine::Node *_start = nullptr, *_end = nullptr;
    engine::ProgressTimer *_fill = nullptr, *_glow = nullptr;

    int _day = 0, _blinkDirection = 1;
    bool _finished = false, _blinks = false, _catMode = false;
    bool _isIn = false, _isClosing = false, _isPlaying = false, _canClick = false;
};

using IG_CatProgressLoader = DailyLoader<IG_CatProgress>;

}  // namespace actlib
