#pragma once

#include <string>
#include <unordered_map>

#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

/// What statistics and ad rules ask about the player, the device and this launch, in one place. What belongs to this
/// launch belongs to the main thread.
class HollixUserData {
public:
    static HollixUserData* getInstance();

    // ---- The player

    static std::string getRandomUUID() { return file().getRandomUUID(); }
    static int getLoginGameNum() { return file().getLoginGameNum(); }
    static int getFirstLaunchSec() { return file().getFirstLaunchSec(); }
    static int getGameTotalTimeSec() { return file().getGameTotalTimeSec(); }
    static int getLevelTotalTimeSec() { return file().getLevelTotalTimeSec(); }
    static int getMaxLevel() { return file().getMaxLevel(); }
    static int getPlayNumForLevel(int level) { return file().getPlayNumForLevel(level); }
    static int getCurLevel() { return file().getCurLevel(); }
    static void setCurLevel(int level) { file().setCurLevel(level); }
    static void setCurLevelLeave() {}
    /// When the running level began; -1 outside of one.
    static int getCurEnterLevelTimeSec();

    // ---- The device and the installation

    static constexpr auto getDeviceName = HollixPlatform::getDeviceName;
    static constexpr auto getDeviceResolution = HollixPlatform::getDeviceResolution;
    static constexpr auto getAndroidVersion = HollixPlatform::getAndroidVersion;
    static constexpr auto getAndroidAPIVersion = HollixPlatform::getAndroidAPIVersion;
    static constexpr auto getCountryCode = HollixPlatform::getCountryCode;
    static constexpr auto getInstallReferrer = HollixPlatform::getInstallReferrer;
    static constexpr auto getReferrerMaxLevel = HollixPlatform::getReferrerMaxLevel;
    static constexpr auto getAppVersion = HollixPlatform::getAppVersion;
    static std::string getCurrentLanguageCode();
    static int getFirstAppVersion() { return file().getFirstVersionCode(); }
    static bool getIsFirstInstallVersion();

    // ---- This launch

    /// When the SDK started; -1 before.
    int getCurLoginGameTimeSec() const { return _curLoginGameTimeSec; }
    void setCurLoginGameTimeSec(int time) { _curLoginGameTimeSec = time; }
    int getCurPlayGameTimeSec() const { return _curPlayGameTimeSec; }
    void addCurPlayGameTimeSec(int seconds) { _curPlayGameTimeSec += seconds; }
    int getLaunchAdRequestCount(int adType) const { return countOf(_requests, adType); }
    void incrementLaunchAdRequestCount(int adType) { ++_requests[adType]; }
    int getLaunchAdShowCount(int adType) const { return countOf(_shows, adType); }
    void incrementLaunchAdShowCount(int adType) { ++_shows[adType]; }

    // ---- Ads, over all launches

    static int getAdShowForDay(int day) { return HollixFile::getAdShowForDay(day); }
    /// 1 for a success, 0 for a failure, -1 before the first request.
    static int getLastAdRequestStatus(int adType);
    static void setLastAdRequestStatus(int adType, bool success);
    static float getLastAdPreloadSuccessEcpm(int adType);
    static void setLastAdPreloadSuccessEcpm(int adType, float ecpm);

private:
    using Counts = std::unordered_map<int, int>;

    static HollixFile& file() { return *HollixFile::getInstance(); }
    static int countOf(const Counts& counts, int adType) { return counts.contains(adType) ? counts.at(adType) : 0; }

    int _curLoginGameTimeSec = -1;
    int _curPlayGameTimeSec = 0;
    Counts _requests, _shows;
};
