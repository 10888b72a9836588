#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <mutex>
#include <string>

#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/player/FileKeys.h"

/// Small facts about the player and the installation, kept in the host's key store. Most are read from there only
/// once in a launch; `hollix::FileKeys` says which.
///
/// Any thread may read, and set the device id. All else is written on the main thread.
class HollixFile {
    using Text = const std::string&;
    using Key = hollix::RememberedKey;
    using Keys = hollix::FileKeys;

public:
    static HollixFile* getInstance();

    // ---- The store itself

    static void setPlatformStringForKey(Text key, Text value);
    static std::string getPlatformStringForKey(Text key);
    static void setPlatformIntForKey(Text key, int value);
    static int getPlatformIntForKey(Text key, int missing = 0);
    static void setPlatformBoolForKey(Text key, bool value);
    static bool getPlatformBoolForKey(Text key);

    // ---- Who plays

    /// 50 characters, made when first asked for.
    std::string getRandomUUID();
    /// Empty until the phone has told it.
    std::string getDeviceId();
    void setDeviceId(Text id);
    /// The host writes it.
    static std::string getIpCountryCode() { return getPlatformStringForKey(Keys::IpCountry); }

    // ---- Since when. The first reading of a time or of the version fixes it; times count from 1970.

    /// True all through the launch that first asks.
    bool isFirstLaunchGame();
    int getFirstLaunchMin() { return readOrFix(Keys::FirstLaunchMin, &HollixFile::saveCurTimeToFirstLaunchMin); }
    void setFirstLaunchMin(int minutes) { write(Keys::FirstLaunchMin, minutes); }
    void saveCurTimeToFirstLaunchMin();
    int getFirstLaunchSec() { return readOrFix(Keys::FirstLaunchSec, &HollixFile::saveCurTimeToFirstLaunchSec); }
    void setFirstLaunchSec(int seconds) { write(Keys::FirstLaunchSec, seconds); }
    void saveCurTimeToFirstLaunchSec();
    int getFirstVersionCode() { return readOrFix(Keys::FirstVersion, &HollixFile::saveFirstVersionCode); }
    void saveFirstVersionCode();
    static int64_t getFirstInstallTime();

    // ---- How much

    void addLoginGameNum() { add(Keys::Launches); }
    int getLoginGameNum() { return read(Keys::Launches); }
    void addGameTotalTimeSec(int seconds) { add(Keys::GameSeconds, seconds); }
    int getGameTotalTimeSec() { return read(Keys::GameSeconds); }
    void addLevelTotalTimeSec(int seconds) { add(Keys::LevelSeconds, seconds); }
    int getLevelTotalTimeSec() { return read(Keys::LevelSeconds); }
    // The count of crashes lies in the engine's settings.
    static void addCrashRecord();
    static int getCrashTimes();

    // ---- Levels

    void setCurLevel(int level) { write(Keys::CurrentLevel, level); }
    int getCurLevel() { return read(Keys::CurrentLevel); }
    /// Never lowers it.
    void setMaxLevel(int level);
    int getMaxLevel() { return read(Keys::MaxLevel); }
    /// Starts, and finishes, of all levels.
    void aLSN() { add(Keys::LevelStarts); }
    int gLSN() { return read(Keys::LevelStarts); }
    void aLFN() { add(Keys::LevelFinishes); }
    int gLFN() { return read(Keys::LevelFinishes); }
    void addPlayNumForLevel(int level);
    int getPlayNumForLevel(int level);
    static void addLevelFailNum(int level) {
        setFor(Keys::LevelFails, level, base::addClamped(getLevelFailNum(level), 1));
    }
    static int getLevelFailNum(int level) { return getFor(Keys::LevelFails, level); }
    static void addLevelQuitNum(int level) {
        setFor(Keys::LevelQuits, level, base::addClamped(getLevelQuitNum(level), 1));
    }
    static int getLevelQuitNum(int level) { return getFor(Keys::LevelQuits, level); }
    /// True until it is set. The three numbers run together in the key: 1, 23, 4 is the same as 12, 3, 4.
    static bool getFirstLevelState(int type, int level, int state);
    static void setFirstLevelState(int type, int level, int state);

    // ---- Ads

    /// How often a placement was asked whether it shows.
    void aASSN() { add(Keys::PlacementQueries); }
    int gASSN() { return read(Keys::PlacementQueries); }
    void addTotalAdShowNum() { add(Keys::AdShows); }
    int getTotalAdShowNum() { return read(Keys::AdShows); }
    static void setAdShowForDay(int day, int count) { setFor(Keys::DayAdShows, day, count); }
    static int getAdShowForDay(int day) { return getFor(Keys::DayAdShows, day); }
    static void setLevelAdClick(int level, int count) { setFor(Keys::LevelAdClicks, level, count); }
    static int getLevelAdClick(int level) { return getFor(Keys::LevelAdClicks, level); }
    void addTotalBannerAdClickNum() { add(Keys::BannerClicks); }
    int getTotalBannerAdClickNum() { return read(Keys::BannerClicks); }
    void addTotalInterstitialAdClickNum() { add(Keys::Clicks); }
    int getTotalInterstitialAdClickNum() { return read(Keys::Clicks); }
    void addTotalInterstitialAdClickNum_admob() { add(Keys::AdmobClicks); }
    int getTotalInterstitialAdClickNum_admob() { return read(Keys::AdmobClicks); }
    void addTotalInterstitialAdClickNum_facebook() { add(Keys::FacebookClicks); }
    int getTotalInterstitialAdClickNum_facebook() { return read(Keys::FacebookClicks); }
    void addTotalInterstitialAdValidClickNum() { add(Keys::ValidClicks); }
    int getTotalInterstitialAdValidClickNum() { return read(Keys::ValidClicks); }
    void addTotalInterstitialAdValidClickNum_admob() { add(Keys::ValidAdmobClicks); }
    int getTotalInterstitialAdValidClickNum_admob() { return read(Keys::ValidAdmobClicks); }
    void addTotalInterstitialAdValidClickNum_facebook() { add(Keys::ValidFacebookClicks); }
    int getTotalInterstitialAdValidClickNum_facebook() { return read(Keys::ValidFacebookClicks); }

    // ---- What was reported already

    void setLastSendAdShowDay(int day) { write(Keys::LastAdShowDay, day); }
    int getLastSendAdShowDay() { return read(Keys::LastAdShowDay); }
    static void setLevelAdClickSendFinished(int level) { setFor(Keys::LevelAdClicksSent, level, 1); }
    static int getLevelAdClickSend(int level) { return getFor(Keys::LevelAdClicksSent, level); }
    static void setAdVipUserSend() { setPlatformBoolForKey(Keys::AdVipSent, true); }
    bool getAdVipUserSend() { return _isAdVipSent = _isAdVipSent || getPlatformBoolForKey(Keys::AdVipSent); }
    static void setSendScreenRecordFinished(int index) {
        setPlatformBoolForKey(keyFor(Keys::ScreenRecordSent, index), true);
    }
    static bool isSendScreenRecordFinished(int index) {
        return getPlatformBoolForKey(keyFor(Keys::ScreenRecordSent, index));
    }
    void setDeviceInfoSendFinish(bool sent) { write(Keys::BehaviorDeviceSent, sent); }
    bool isDeviceInfoSendFinished() { return read(Keys::BehaviorDeviceSent) == 1; }
    void setDeviceInfoSendFinish_levelStatistics(bool sent) { write(Keys::StatisticsDeviceSent, sent); }
    bool isDeviceInfoSendFinished_levelStatistics() { return read(Keys::StatisticsDeviceSent) != 0; }

    // ---- What is decided once: 1 for yes, 0 for no, and `Undecided` before

    static constexpr int Undecided = Keys::Undecided;
    void setLevelStatisticsUser(bool sampled) { write(Keys::LevelSampling, sampled); }
    int getLevelStatisticsUserState() { return read(Keys::LevelSampling); }
    void setGTStatisticsUser(bool sampled) { write(Keys::TelemetrySampling, sampled); }
    int getGTStatisticsUserState() { return read(Keys::TelemetrySampling); }
    void setGT2StatisticsUser(bool sampled) { write(Keys::Telemetry2Sampling, sampled); }
    int getGT2StatisticsUserState() { return read(Keys::Telemetry2Sampling); }
    void setIsEUCountryState(int state) { write(Keys::InEurope, state); }
    int getIsEUCountryState() { return read(Keys::InEurope); }
    /// Here -2 is undecided.
    void setIs2DayLoginUser(int state) { write(Keys::CameOnSecondDay, state); }
    int getIs2DayLoginUser() { return read(Keys::CameOnSecondDay); }

    // ---- Texts of the servers

    /// Each version of the game has its own.
    static void setServerConfig(Text text) { setPlatformStringForKey(serverConfigKey(), text); }
    static std::string getServerConfig() { return getPlatformStringForKey(serverConfigKey()); }
    static void setServerConfigAdVersion(int version) { setPlatformIntForKey(Keys::AdVersion, version); }
    static int getServerConfigAdVersion() { return getPlatformIntForKey(Keys::AdVersion); }
    /// A JSON list in which each package stands once.
    static void addAdPackage(Text name);
    static void setAdPackageSet(Text list) { setScrambled(Keys::AdPackages, list); }
    static std::string getAdPackageSet() { return getScrambled(Keys::AdPackages); }
    static void setAdDataArrayString(Text prefix, Text data) { setScrambled(prefix + Keys::AdData, data); }
    static std::string getAdDataArrayString(Text prefix) { return getScrambled(prefix + Keys::AdData); }

private:
    int read(const Key& key);
    int readOrFix(const Key& key, void (HollixFile::*fix)());
    void write(const Key& key, int value);
    void add(const Key& key, int amount = 1) { write(key, base::addClamped(read(key), amount)); }
    std::string readText(std::string& remembered, Text key);

    static std::string keyFor(const char* pattern, int number);
    static int getFor(const char* pattern, int number) { return getPlatformIntForKey(keyFor(pattern, number)); }
    static void setFor(const char* pattern, int number, int value);
    static std::string serverConfigKey();
    static void setScrambled(Text key, Text text);
    static std::string getScrambled(Text key);

    /// Guards what is remembered. It is never held while the host is asked.
    std::mutex _mutex;
    std::map<std::string, int, std::less<>> _numbers;
    std::string _userId, _deviceId;
    std::atomic<bool> _isAdVipSent = false, _isMarkedAsKnown = false;
};
