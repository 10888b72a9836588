#pragma once

#include "ActivityLib/Daily/UI/DailyLayer.h"

namespace actlib {

class LySnapshots;

/// The page of one round in the album, with up to four pinned pictures. New ones unlock when the album has come in.
class IGSnapshot : public DailyLayer {
public:
    enum State { Running = 1, Urgent, Over };

    static IGSnapshot* create() { return engine::create<IGSnapshot>(); }
    static IGSnapshot* Layer(int round) { return open<IGSnapshot>(configured("IGSnapShot", "", round)); }
    void setLyContainer(LySnapshots* album) { _album = album; }
    /// A picture counts as seen from here on.
    void initSnapshotsCnt(int state, int daysLeft, const std::vector<std::string>& names);

    /// It takes taps from `doAfterShowed` until it comes on stage again.
    void onEnter() override;
    void doAfterShowed(bool withGuide);
    /// Shows it big.
    void onClickPic(QCoreLayer* picture, const std::string& name);

    // ---- The guide

    /// A chest flies out of the picture, and its star into a counter.
    void openBox(QCoreLayer* picture);
    /// Lifts the first picture in front of the album, until it is tapped.
    void beginGuideOnPic();

private:
    void pin(const std::string& name, int number, engine::Node* slot);
    void setBusy(bool busy);
    void flyBoxStar(QCoreLayer* box);

    LySnapshots* _album = nullptr;
    std::vector<QCoreLayer*> _pictures, _newlyUnlocked;
    engine::Node* _guideParent = nullptr;  ///< While the first picture is lifted.
    bool _clickable = true;
    int _starCount = 0;
};

using IGSnapshotLoader = DailyLoader<IGSnapshot>;

}  // namespace actlib
