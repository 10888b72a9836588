#pragma once

#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "config/DailyChangeLevelController.h"
#include "engine/events/Listeners.h"
#include "engine/nodes/Scene.h"
#include "json/Value.h"
#include "player/UserBehavRec.h"
#include "player/wlUserData.h"
#include "puzzle/LevelHost.h"
#include "system/wlViews.h"

namespace WL {

/// What a story gives, as `addReward` and the story's settings know it.
enum class StoryRewardType {
    Coin = 0,
    Box = 2,
    AlarmClock = 3,
    Refresh = 4,
    MagicBar = 7,
    Hammer = 8,
    OrdinaryCardPack = 9,
    AdvancedCardPack = 10,
    SuperCardPack = 11,
};

struct OneStoryInfo {
    std::string plist, background, character, sceneName, unlockAnimation, lockAnimation;
    std::vector<std::pair<StoryRewardType, int>> rewards;
};

/// The shell's root: holds the player's data and the screens, starts levels, and tidies up after them.
class WareloomSystem final : public LevelHost {
public:
    /// The first call reads the player's data.
    static WareloomSystem* getInstance();
    ~WareloomSystem();

    void init(int group);

    wlUserData* getUserData() const { return _userData.get(); }
    wlViews* getViews() const { return _views.get(); }
    /// The running scene; an empty one is started when there is none.
    engine::Scene* getCurrentScene();
    int getUserGroup() const;

    // ---- Levels

    int startMetaGame() override;
    void startMetaGame4DailyNormal() override;
    void startMetaGame4Daily(int unused, int year, int month, int day) override;
    bool isDailyChallenge() const override { return _dailyChallenge; }
    void setDailyChallenge(bool daily) { _dailyChallenge = daily; }
    /// The player leaves a level.
    void metaGameFinished(bool levelSucceeded);
    /// After a won level: now and then the player is asked how the game is liked.
    void checkRatedStarLayer();

    // ---- Around start-up

    void onLaunchFinished();
    void updateQuiverGlobalDataVars();
    /// A folder that the host brings. True when files are to be looked for there.
    bool addSearchPath4Asset(const std::string& key, const std::string& path);

    // ---- Side features

    void showJigsawAlbum();
    void showJigsaw();
    void showRewardCollection();
    int getCardSystemStatus() const { return 2; }

    // ---- A new group, which takes effect when the player leaves the level

    void scheduleShellReloadAfterCNZoneDetected() { _shellReloadPending = true; }
    void flushShellReloadAfterCNIfPending();
    void reinitDailyChangeLevelController();

    // ---- For tools

    void setUserGroup(int group);
    void setMaxLv(int level);
    void sendUserBehavRec();

    // ---- Stories. This game has none.

    /// Tells those who listen that there is a reward of this type.
    void addReward(int type, int count, int extra);
    void loadStoryConfigs() {}
    void reloadStoryConfigs(int group) {}
    /// The first story for an unknown number, and an empty one when there is none.
    OneStoryInfo getOneStoryInfo(int index) const;
    std::string getRewardPlist() const { return _rewardPlist; }
    static void initOneStoryInfoByJson(OneStoryInfo& info, const json::Value& story, const json::Value& rewards);

private:
    WareloomSystem();

    bool isLevelSuccess() const override;
    Vellora::GameDelegate* getGameDelegate() override;
    void levelWillShow() override;
    void levelWillBeQuit() override;
    void levelLeft(bool levelSucceeded) override;

    std::string dailyFileName() const;
    void showRatingPopup();
    void reloadShell();

    std::unique_ptr<wlUserData> _userData;
    std::unique_ptr<wlViews> _views;
    engine::RefPtr<engine::Scene> _currentScene;
    UserBehavRec _behavRec;
    DailyChangeLevelController _dailyLevels;
    std::map<std::string, std::string> _assetPaths;
    std::vector<OneStoryInfo> _stories;
    std::string _rewardPlist;
    bool _dailyChallenge = false;
    bool _shellReloadPending = false;
};

/// The one that `getInstance` has made; null before.
inline WareloomSystem* _wlCtrl = nullptr;

/// A variable that the scripts of all scenes can read.
void wl_setQuiverGlobalDataVar(const std::string& name, const std::string& value);

/// Whether the player is to be asked now how the game is liked.
bool isRatingDue(const wlUserData& player);

/// The map, or null while there is none.
CtlMainView* mainView();

}  // namespace WL
