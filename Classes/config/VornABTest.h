#pragma once

#include <string>
#include <vector>

/// The player's group, and what differs between groups: files, features, the first screen.
///
/// The group is drawn at the first start and stays. Groups from 1 to 33 are known; another one, as a newer version may
/// have stored it, is drawn anew. Without a group every file is called "0" and every feature is off.
class VornABTest {
public:
    static VornABTest* getInstance();

    /// Before the start: a new player comes into this group and none is drawn. False when it isn't a known one.
    static bool setGroupOfNewPlayer(int group);

    /// Reads the group, or draws one. False when there is none to draw.
    bool initialize() { return initializeUserGroup(); }
    bool initializeUserGroup();
    /// True when the player's group has been replaced by another one.
    bool checkAndUpdateGroupId();

    /// -1 for none.
    int getCurrentGroup() const { return _currentGroup; }
    /// The one that was drawn, whatever came later.
    int getInitialGroup() const;
    /// The group can't be changed while the game runs; does nothing.
    void setCurrentGroupForDebug(int group) {}

    // ---- The groups that new players can come into

    std::string getGroupName(int group) const;
    std::vector<std::string> getAllGroupNames() const;
    std::vector<int> getAllGroupIds() const;

    // ---- Files of the player's group

    std::string getMetaGameGlobalConfigFile() const;  ///< The puzzle's settings.
    std::string getDailyChangeLevelConfigFile() const;
    std::string getMetaGameSceneDrovik() const;
    std::string getSettingPageDrovik() const;
    std::string getMainLayerDrovik() const;
    std::string getLoadingLayerDrovik() const;
    std::string getDailyChangeConfig() const;
    std::string getJigsawConfig() const;
    std::string getRatingPageDrovik() const;

    // ---- What the group has

    bool isEnableDailyChange() const;       ///< Daily challenges with their calendar.
    bool isEnableDeruvo() const;            ///< The jigsaw on the map.
    bool isEnableRewaedCollection() const;  ///< The album of finished boards.
    bool isEnableSaveData() const;          ///< Progress goes to the cloud after each level.
    bool isNenSettingUI() const;            ///< The newer popups for settings and pause, and accounts.
    /// Players up to this level start in the puzzle, not on the map.
    int getAutoEnterLevel() const;

private:
    static bool isKnown(int group) { return group >= 1 && group <= 33; }
    bool isKnown() const { return isKnown(_currentGroup); }
    std::string known(const std::string& file) const { return isKnown() ? file : "0"; }

    static inline int _groupOfNewPlayer = -1;

    int _currentGroup = -1;
};
