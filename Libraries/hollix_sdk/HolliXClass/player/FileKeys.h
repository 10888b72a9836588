#pragma once

#include <string_view>

namespace hollix {

/// A number of the host's store that is remembered once it is read.
struct RememberedKey {
    std::string_view name;
    int missing = 0;
    int unknown = -1;  ///< The one value that is asked for again.
};

/// Where `HollixFile` keeps what. Installed games hold these names, so they stay as they are.
struct FileKeys {
    static constexpr int Undecided = -1;

    static constexpr RememberedKey NewUser{"isNewUser_1"};
    static constexpr RememberedKey FirstLaunchMin{"HollixFirstLaunchMin"};
    static constexpr RememberedKey FirstLaunchSec{"HollixFirstLaunchSec"};
    static constexpr RememberedKey FirstVersion{"StatisticsFirstVersionCode"};
    static constexpr RememberedKey Launches{"HollixLoginGameNum"};
    static constexpr RememberedKey GameSeconds{"HollixGameTotalTimeSec"};
    static constexpr RememberedKey LevelSeconds{"HollixLevelTotalTimeSec"};
    static constexpr RememberedKey CurrentLevel{"HollixCurrentLevel"};
    static constexpr RememberedKey MaxLevel{"CurMaxLevel"};
    static constexpr RememberedKey LevelStarts{"mLSN"};
    static constexpr RememberedKey LevelFinishes{"mLFN"};
    static constexpr RememberedKey PlacementQueries{"mASSN"};
    static constexpr RememberedKey AdShows{"TotalAdShowNum"};
    static constexpr RememberedKey BannerClicks{"TotalBannerAdClickNum"};
    static constexpr RememberedKey Clicks{"TotalInterstitialAdClickNum"};
    static constexpr RememberedKey AdmobClicks{"TotalInterstitialAdClickNum0"};
    static constexpr RememberedKey FacebookClicks{"TotalInterstitialAdClickNum1"};
    static constexpr RememberedKey ValidClicks{"TotalInterstitialAdValidClickNum"};
    static constexpr RememberedKey ValidAdmobClicks{"TotalInterstitialAdValidClickNum0"};
    static constexpr RememberedKey ValidFacebookClicks{"TotalInterstitialAdValidClickNum1"};
    static constexpr RememberedKey LastAdShowDay{"LastAdShowDay"};
    static constexpr RememberedKey StatisticsDeviceSent{"isSendDeviceInfoFinished"};
    static constexpr RememberedKey BehaviorDeviceSent{"UserBehaviorIsDeviceInfoSendFinished", 0, 0};
    static constexpr RememberedKey LevelSampling{"isLevelStatisticsUserState", Undecided};
    static constexpr RememberedKey TelemetrySampling{"IsGTStatisticsUserState", Undecided};
    static constexpr RememberedKey Telemetry2Sampling{"IsGT2StatisticsUserState", Undecided};
    static constexpr RememberedKey InEurope{"IsEUCountryState", Undecided};
    static constexpr RememberedKey CameOnSecondDay{"Is2DayLoginUser", -2};

    // Remembered too: texts, a flag once it is set, and a count for each level.
    static constexpr char UserId[] = "RandomUUID";
    static constexpr char DeviceId[] = "UserDeviceId";
    static constexpr char AdVipSent[] = "isAdVipUserSend";
    static constexpr char LevelPlays[] = "PlayNumForLevel:%d";

    // Read from the store every time.
    static constexpr char LevelFails[] = "%dlevelFailNum";
    static constexpr char LevelQuits[] = "%dlevelQuitNum";
    static constexpr char LevelState[] = "%d%d%d";
    static constexpr char LevelAdClicks[] = "%dLevelAdClick";
    static constexpr char LevelAdClicksSent[] = "%dIsLevelAdClickSend";
    static constexpr char DayAdShows[] = "AdDayShowNum%d";
    static constexpr char ScreenRecordSent[] = "%dSendScreenRecordFinished";
    static constexpr char IpCountry[] = "returnCountry";
    static constexpr char ServerConfig[] = "HollixServerConfig%d";
    static constexpr char AdVersion[] = "HollixServerConfigAdVersion";
    static constexpr char AdPackages[] = "HollixAdPackageSet";
    static constexpr char AdData[] = "HollixAdDataArrayString";  ///< After a prefix.

    // In the engine's settings.
    static constexpr char Crashes[] = "HXCrashTimes";
};

}  // namespace hollix
