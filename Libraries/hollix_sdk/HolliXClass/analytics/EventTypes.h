#pragma once

#include <cstdint>

// clang-format off
/// Every kind of analytics event: its name, and the number that never changes.
#define ANA_EVENT_TYPES(row)                          \
    row(ANA_kUnknown, 0)                              \
    row(ANA_kRegistUser, 1)                           \
    row(ANA_kUpdateCountry, 2)                        \
    row(ANA_kLevelStart, 3)                           \
    row(ANA_kLevelEnd, 4)                             \
    row(ANA_kAdShow, 5)                               \
    row(ANA_kAdClick, 6)                              \
    row(ANA_kAdSourceGot, 7)                          \
    row(ANA_kAdShouldShow, 8)                         \
    row(ANA_kAppOnResume, 9)                          \
    row(ANA_kAppOnPause, 10)                          \
    row(ANA_kGotIP, 11)                               \
    row(ANA_kUpdateUser, 12)                          \
    row(ANA_kInternalAdConfig, 21)                    \
    row(ANA_kInternalAdDownload, 22)                  \
    row(ANA_kMapIconShow, 23)                         \
    row(ANA_kLevelOverIconTableShow, 24)              \
    row(ANA_kInternalAdInterstitialShow, 25)          \
    row(ANA_kCustomEvent, 31)                         \
    row(ANA_kAdShouldShowNetOk, 32)                   \
    row(ANA_kUnityEventTest, 33)                      \
    row(ANA_kGotUserIDFA, 39)                         \
    row(ANA_kVornGeneralEvent_Purchase, 41)           \
    row(ANA_kVornGeneralEvent_LV, 42)                 \
    row(ANA_kVornGeneralEvent_MV, 43)                 \
    row(ANA_kVornGeneralEvent_HV, 44)                 \
    row(ANA_kVornGeneralEvent_LP, 45)                 \
    row(ANA_kVornGeneralEvent_HP, 46)                 \
    row(ANA_kVornGeneralEvent_BaseValue, 47)          \
    row(ANA_kVornGeneralEvent_5Mins, 48)              \
    row(ANA_kVornGeneralEvent_God, 49)                \
    row(ANA_kVornGeneralEvent_AdWorth001, 51)         \
    row(ANA_kVornGeneralEvent_AdWorth01, 52)          \
    row(ANA_kVornGeneralEvent_AdWorth0005_1D, 53)     \
    row(ANA_kOnBannerShowOrRefresh, 79)               \
    row(ANA_kOnFacebookBannerBid, 80)                 \
    row(ANA_kVornGeneralEvent_Bubble_LV, 81)          \
    row(ANA_kVornGeneralEvent_Login5Day, 90)          \
    row(ANA_kVornAdRequestEnd, 91)                    \
    row(ANA_kGBidVornServerRequest, 92)               \
    row(ANA_kGBidVornServerResponse, 93)              \
    row(ANA_kAdWorthEvent, 94)                        \
    row(ANA_GetRvReward, 101)                         \
    row(ANA_InitPurchase, 102)                        \
    row(ANA_InAppPurchase, 103)                       \
    row(ANA_Consume, 104)                             \
    row(ANA_PaymentAction, 105)                       \
    row(ANA_kVornGeneralEvent_5Mins_Ad_Shows, 110)    \
    row(ANA_kVornGeneralEvent_230227_plan_1, 120)     \
    row(ANA_kVornGeneralEvent_230227_plan_2, 121)     \
    row(ANA_kVornGeneralEvent_230227_plan_3, 122)     \
    row(ANA_kVornGeneralEvent_230227_plan_4, 123)     \
    row(ANA_kVornGeneralEvent_AdWorth001_230227, 124) \
    row(ANA_AdWorth001_kLoginDays_230601, 125)        \
    row(ANA_AdWorth001_kLoginDays_230601_CMP, 126)    \
    row(ANA_AdWorth001_kLoginDays_230706_LV, 127)     \
    row(ANA_AdWorth001_kLoginDays_230706_Time, 128)   \
    row(ANA_AdWorth001_Weighted_230726_V28, 129)      \
    row(ANA_AdWorth001_Weighted_230726_V28_CMP, 130)  \
    row(ANA_kVornGeneralEvent_5Mins_CMP, 131)         \
    row(ANA_AdWorth001_kLoginDays_230601_Time2, 132)  \
    row(ANA_AdWorth001_kLoginDays_230601_Time3, 133)  \
    row(ANA_AdWorth001_Weighted_230726_V28_V2, 134)   \
    row(ANA_AdWorth001_Weighted_230726_V28_CMP2, 135) \
    row(ANA_AdWorth001_kLoginDays_Time_Expert, 136)   \
    row(ANA_AdWorth001_kLoginDays_Time_14Day, 137)    \
    row(ANA_AdWorth001_RFc, 340)                      \
    row(ANA_AdWorth001_RFc_D13, 341)                  \
    row(ANA_AdWorth001_RFc_D14, 342)                  \
    row(ANA_kAppStart, 343)
// clang-format on

namespace vornAnalytics {

enum ANA_LOG_EVENT_TYPE : int32_t {
#define ANA_ENUMERATOR(name, number) name = number,
    ANA_EVENT_TYPES(ANA_ENUMERATOR)
#undef ANA_ENUMERATOR
};

/// The one type without a name: each of its events brings its own.
inline constexpr auto RFcEventType = ANA_LOG_EVENT_TYPE(140);

}  // namespace vornAnalytics
