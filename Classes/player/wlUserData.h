#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "local_storage/spaces/DataDefault.h"

namespace WL {

/// What the game remembers of its player.
///
/// Change a value, then ask for a save. It also saves by itself when the game goes to the background.
class wlUserData : public ririr::DataDefault {
public:
    wlUserData();
    ~wlUserData() override;

#define FIELD(type, Name, key, initial)  \
    virtual type get##Name() const {     \
        return _fields.Name;             \
    }                                    \
    virtual void set##Name(type value) { \
        _fields.Name = value;            \
    }
#include "player/UserDataFields.inc"
#undef FIELD

    virtual int getStoryID() const {
        return _fields.storyId;
    }
    /// The story whose end is due to be shown; -1 for none. Not saved.
    virtual int getPlayFinishAnimStoryId() const {
        return _playFinishAnimStoryId;
    }
    virtual void setPlayFinishAnimStoryId(int story) {
        _playFinishAnimStoryId = story;
    }

    // ---- Saving

    /// Seconds from now, or at once. While a save is pending, another one changes nothing: it covers all.
    void saveData(float delay);
    void saveDataNoDelay();
    void readData();
    void toBackground() override {
        saveDataNoDelay();
    }
    void progressChanged(bool isReplaced) override;

    // ---- Stories and guides

    bool hasGuide(int star) const {
        return getGuideIdx() == 0 && getStar() >= star;
    }
    /// On to the next story.
    void finishCurStoryAndSetPlayFinishAnimStoryId();

    // ---- Numbers by number, for whoever needs one

    int getCustomIntDic(int key, int otherwise) const;
    /// Does not save.
    void setCustomIntDic(int key, int value) {
        _fields.custom[key] = value;
    }

    // ---- The time in which rewards count twice

    /// Seconds.
    int getTimeLeft4RewardDouble();
    void addRewardDoubleTime(int minutes);

    // ---- Folders that the host has announced

    /// False for an empty path, and for one that is known already.
    bool addSearchPath(const std::string& path);
    /// Appends them, the oldest first.
    void getSearchPathAdded(std::vector<std::string>& paths) const;

private:
    struct Fields {
#define FIELD(type, Name, key, initial) type Name = initial;
#include "player/UserDataFields.inc"
#undef FIELD
        int storyId = 0;
        std::set<int> first{0}, second{0};
        std::map<int, int> custom, others;
    };

    Fields _fields;
    int _playFinishAnimStoryId = -1;
};

}  // namespace WL
