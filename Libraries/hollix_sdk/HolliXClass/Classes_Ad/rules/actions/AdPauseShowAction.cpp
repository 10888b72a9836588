/*
 * Decides whether a format is paused, either for a set time after an interstitial or outright. The
 * action picks one method when it is made and passes every question on to it. The timed method
 * asks `player` for the elapsed time on each call, so a pause ends by itself.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdPauseShowAction.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/Reading.h"

namespace ad {

AdPauseShowMethod::AdPauseShowMethod(const json::Value& config, const char* reader, const char* badShowType)
    : _badShowType(badShowType) {
    mistakes::expect(config.isObject(), reader, "pausePages is not object");
    mistakes::expect(config["showTypes"].isList(), reader, "showTypes is not array");
    initPauseShowTypes(config["showTypes"].asList());
}

void AdPauseShowMethod::initPauseShowTypes(const json::List& names) {
    // The names become a set, so one that is listed twice counts once.
    _pauseShowTypes.merge(readNames(names, kStringAdShowTypeMap, _badShowType));
}

// The seconds are widened to 64 bits before they are multiplied. In 32 bits, 3,000,000 seconds
// would overflow as milliseconds.
AdPauseShowTypeFixTimeMethod::AdPauseShowTypeFixTimeMethod(const json::Value& config)
    : AdPauseShowMethod(config, "AdPauseFixPageMethod", "AdPauseFixShowTypeMethod config error, invalid ad show type"),
      _durationMs(int64_t(config["duration_seconds"].asInt()) * 1000) {
    mistakes::expect(config["duration_seconds"].isNumber(),
                     "AdPauseFixPageMethod config error, duration is not number");
}

bool AdPauseShowTypeFixTimeMethod::isShowPaused(AdShowType showType, const std::string& page) const {
    // The format has to be an interstitial and also be listed under "showTypes"; a config that
    // leaves it out never pauses.
    if (showType != AdShowType::Interstitial || !_pauseShowTypes.contains(showType)) return false;
    const auto elapsed = player::millisecondsSinceLast(showType);
    // With nothing shown yet in this launch there is no elapsed time and no pause. For 30 seconds,
    // 29,999 ms still pauses and 30,000 ms no longer does.
    return elapsed && *elapsed < _durationMs;
}

AdPauseShowTypeNormalMethod::AdPauseShowTypeNormalMethod(const json::Value& config)
    : AdPauseShowMethod(config, "AdPauseNormalPageMethod",
                        "AdPauseNormalShowTypeMethod config error, invalid ad show type") {}

// With neither member an object, `_method` stays null and `isShowPaused` answers false.
AdPauseShowAction::AdPauseShowAction(const json::Value& config) {
    if (const auto& rest = config["pause_show_type_fix_time"]; rest.isObject())
        _method = std::make_shared<AdPauseShowTypeFixTimeMethod>(rest);
    else if (const auto& pause = config["pause_show_type_normal"]; pause.isObject())
        _method = std::make_shared<AdPauseShowTypeNormalMethod>(pause);
}

}  // namespace ad
