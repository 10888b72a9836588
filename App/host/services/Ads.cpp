// The ad networks, pretended. How each unit behaves stands in "networks.txt", or in the file named with "--ads FILE".
//
//   networks=TEXT   stands for the text of the sample file

#include <map>
#include <mutex>

#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "host/ads/AdCards.h"
#include "host/ads/AdSide.h"
#include "host/ads/BannerView.h"
#include "host/ads/Networks.h"

namespace desktop {

namespace {

using Id = const std::string&;

/// The hundreds of an ad type.
constexpr int Videos = 3, Banners = 4;

// What is known of one ad unit. The behaviour is set when the unit is made, init sets the format,
// and a load that fills sets isLoaded until show or release takes it back.
struct Unit {
    Behaviour behaviour;
    int format = 0;
    bool isLoaded = false;
    // A request made at 0 stays unanswered once drop has made this 1, while a request made after
    // that is answered again.
    int drops = 0;  ///< An answer comes only if this hasn't grown since its request.
};

std::string readNetworks() {
    const std::string path = Phone::pathArgument("--ads");
    const std::string set = Phone::get().settings().text("networks");
    // The file from the command line goes before the setting, and the setting before the sample
    // file.
    if (path.empty()) return set.empty() ? engine::Files::get().readText("networks.txt") : set;
    const std::optional<std::string> text = base::readFile(path);
    if (!text) base::log::warning("host", "%s can't be read, so no ad fills", path.c_str());
    return text.value_or("* fill=0");
}

// Not recursive, so a function given to withUnit must not look up a unit itself. Calls into the
// game are made without it, since the game may call back in here.
std::mutex unitsMutex;

/// Both under that mutex. A unit that was never registered is made by the second.
std::map<std::string, Unit> units;

Unit& findUnit(Id id) {
    // Read once, at the first look-up of any unit. A later change of the setting has no effect.
    static const Networks networks(readNetworks());
    if (!units.contains(id)) units[id].behaviour = networks.behaviourOf(id);
    return units[id];
}

/// Answers what `change` answers.
auto withUnit(Id id, auto change) {
    const std::lock_guard guard(unitsMutex);
    return change(findUnit(id));
}

Unit unitOf(Id id) {
    // The answer is a copy, made while the lock is held, so the caller can read it without the
    // lock.
    return withUnit(id, std::identity());
}

/// From the host's thread.
void say(std::string_view entry, const auto&... arguments) {
    // Calls the game at once on the calling thread, so it belongs in jobs and card answers that
    // already run on the host's.
    host::entries().ask(AdJniHelper, entry, arguments...);
}

void saySoon(std::string_view entry, const auto&... arguments) {
    // For calls from elsewhere: the game hears this from the host's thread, not from inside its
    // own call.
    Phone::get().tell(0, AdJniHelper, entry, arguments...);
}

void onMainThread(std::function<void()> work) {
    engine::Scheduler::get().runOnMainThread(std::move(work));
}

// ---- Requests

void answerLater(Id id, std::function<void()> answer) {
    const Unit asked = unitOf(id);
    if (asked.behaviour.fault == Behaviour::Silent) return;
    // The id is a reference, but the capture copies the string, so it outlives the caller's.
    Phone::get().later(asked.behaviour.delay, [=] {
        if (unitOf(id).drops == asked.drops) answer();
    });
}

void load(Id id) {
    const Behaviour behaviour = unitOf(id).behaviour;
    if (behaviour.fault != Behaviour::Silent) saySoon("nativeOnAdStartLoading", id);
    // The chance is drawn at the request and not at the answer, so the draws follow the order of
    // the game's calls, whatever the delays are.
    answerLater(id, [id, fills = behaviour.drawFill()] {
        // Set before the game is told, so that it may call show from within the callback. A load
        // without a fill also takes away an ad that was loaded earlier.
        withUnit(id, [&](Unit& unit) { unit.isLoaded = fills; });
        fills ? say("nativeOnAdLoaded", id) : say("nativeOnAdLoadError", id, true, "No fill");
    });
}

void bid(Id id) {
    const Behaviour behaviour = unitOf(id).behaviour;
    // A unit without a price never bids, and draws no chance for it either.
    answerLater(id, [id, price = behaviour.price && behaviour.drawFill() ? behaviour.price : std::nullopt] {
        price ? say("nativeCallbackOnPriceReady", id, *price) : say("nativeCallbackOnPriceError", id, "No bid");
    });
}

void drop(Id id) {
    // Silences the requests that are under way. An ad that is already loaded stays so and can
    // still be shown.
    withUnit(id, [](Unit& unit) { ++unit.drops; });
}

// ---- Shows

void sayShown(const Ad& ad) {
    saySoon("nativeOnAdShow", ad.unit);
    if (ad.price) saySoon("nativeOnAdmobPaidEvent", ad.unit, *ad.price);
}

/// What units say that aren't on the screen.
void interrupt(Id shown) {
    // The lock is held for the whole walk through the map. That works because saySoon only posts,
    // and the game is called later from another job.
    const std::lock_guard guard(unitsMutex);
    for (const auto& [id, unit] : units)
        if (unit.behaviour.fault == Behaviour::Stray && id != shown)
            for (const char* end : {"nativeOnVideoAdRewardGot", "nativeOnAdClosed"}) saySoon(end, id);
}

void showCard(const Ad& ad, const Unit& unit) {
    const bool isVideo = unit.format == Videos;
    // The events belong to the drawing and not to the call of show, because the card may first
    // have to wait for others to close.
    const auto draw = [=](CardView& view) {
        saySoon("nativeOnPauseGameByAd");
        sayShown(ad);
        interrupt(ad.unit);
        (isVideo ? drawVideo : drawInterstitial)(view, ad);
    };
    // The reward comes before the closing. With Twice, "Collect" gives the reward, a closing, and
    // a second closing one second later; with Lost the reward comes alone.
    const auto close = [id = ad.unit, fault = unit.behaviour.fault](int choice) {
        if (choice == Collect) say("nativeOnVideoAdRewardGot", id);
        if (fault != Behaviour::Lost) say("nativeOnAdClosed", id);
        if (fault == Behaviour::Twice) Phone::get().tell(1, AdJniHelper, "nativeOnAdClosed", id);
    };
    Phone::get().show({.title = ad.unit, .onChoice = close, .draw = draw});
}

void show(Id id) {
    // The copy keeps the old isLoaded for the test below, while the next line uses the ad up. With
    // the fault Show the load succeeds, but the ad is used up and the show fails.
    const Unit unit = unitOf(id);
    withUnit(id, [](Unit& shown) { shown.isLoaded = false; });
    if (!unit.isLoaded || unit.behaviour.fault == Behaviour::Show)
        return saySoon("nativeOnChangeLoadedState2Failed", id);

    const Ad ad{id, unit.behaviour.price, [id] { saySoon("nativeOnAdClicked", id); }};
    if (unit.format != Banners) return showCard(ad, unit);
    // Banners belong to the main thread and don't queue with the cards, so their events are posted
    // straight away.
    onMainThread([ad] { BannerView::show(ad); });
    sayShown(ad);
}

// ---- The methods

void install(Phone& phone) {
    // For those that name a unit first. What follows it stays out of the log.
    const auto answer = [&]<class... More>(const char* method, auto act, More...) {
        // The extra arguments in the calls below serve only for their types: 1.f makes
        // "showWithAlpha" take a string and a float. "preload" is therefore answered in two
        // signatures, with one string and with two.
        phone.answer(AdUtils, method, [=](std::string id, More...) {
            base::log::info(AdCallTag, "%s %s", method, id.c_str());
            // Hands the result on, so "release" answers a bool and "getNativeAdContent" a string.
            return act(id);
        });
    };
    answer("preload", load);
    answer("preload", load, std::string());
    answer("bidQueryPrice", bid);
    answer(
        "notifyAddRequestTiming",
        [](Id id) { answerLater(id, [id] { say("nativeOnGotQueryInfo", id, "token-of-" + id); }); }, 0);
    answer("destructCallback", drop);
    // Tells whether an ad was loaded and takes it away under one lock, so two callers can't both
    // get true for it.
    answer("release",
           [](Id id) { return withUnit(id, [](Unit& unit) { return std::exchange(unit.isLoaded, false); }); });
    answer("show", show);
    answer("showWithAlpha", show, 1.f);
    answer("showBanner", [](Id id) { onMainThread([id] { BannerView::setShown(id, true); }); });
    answer("hideBanner", [](Id id) { onMainThread([id] { BannerView::setShown(id, false); }); });
    answer("getNativeAdContent", [](Id) { return std::string("{}"); });
    for (const char* method : {"nativeAdShow", "nativeAdClicked", "nativeAdClosed", "nativeAdChoiceClicked"})
        answer(method, [](Id) {});

    phone.answer(AdUtils, "init", [](std::string, std::string id, int type) {
        base::log::info(AdCallTag, "init %s %d", id.c_str(), type);
        // 305 / 100 is 3, a video, and 410 / 100 is 4, a banner. Other types, and units without an
        // init, are shown as interstitials.
        withUnit(id, [=](Unit& unit) { unit.format = type / 100; });
    });
    for (const char* method : {"bidNotifyWin", "bidNotifyLoss"})
        phone.answer(AdUtils, method, [=](std::string id, float price) {
            base::log::info(AdCallTag, "%s %s %g", method, id.c_str(), price);
        });
    // This function outlives install, but the reference is to the one Phone, which isn't
    // destroyed.
    phone.answer(AdUtils, "getFacebookAdCacheDir", [&] {
        base::log::info(AdCallTag, "getFacebookAdCacheDir");
        return phone.folder();
    });
    answerIdly<int, std::string>(phone, "initPlatformAdapters");
    answerIdly<int, std::string, std::string>(phone, "initPlatformAdapters");
    answerIdly<bool>(phone, "setMuteAd");
    answerIdly<bool>(phone, "setDebugMode");
}

const Service service("ads", install);

}  // namespace

}  // namespace desktop
