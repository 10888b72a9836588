// What the host's class "common/CallNative" calls, on threads of its own choice.

#include "engine/events/EventDispatcher.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixAdController.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixIconAdController.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixTableViewAdController.h"
#include "hollix_sdk/HolliXClass/bridge/HostAnswers.h"
#include "hollix_sdk/HolliXClass/config/VornGoogleRemoteConfig.h"
#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "host/Entry.h"

namespace {

using hollix::HostAnswers;
using Text = const std::string&;

// The work runs after the host's call may have ended, so it has to own copies of the arguments.
// Capturing a `Text` by value copies the string.
void onMainThread(std::function<void()> work) {
    engine::Scheduler::get().runOnMainThread(std::move(work));
}

// The division drops the rest: 1,999 ms become 1 s, and 999 ms become 0.
int64_t toSeconds(int64_t milliseconds) {
    return milliseconds / hollix::MillisecondsPerSecond;
}

// ---- At once, on the host's thread

bool hasDeviceId() {
    return !HollixFile::getInstance()->getDeviceId().empty();
}

void takeDeviceId(Text id) {
    // An empty id doesn't replace a stored one, but the three controllers below are still started
    // with it.
    if (!id.empty()) HollixFile::getInstance()->setDeviceId(id);
    onMainThread([id] {
        HollixAdController::getInstance()->firstRequestAdMap(id);
        HollixIconAdController::getInstance()->firstRequestAd(id);
        HollixTableViewAdController::getInstance()->firstRequestAd(id);
    });
}

void interstitialSays(Text text) {
    // The delegate is called on the host's thread. Without a delegate the text is dropped.
    if (auto* delegate = HollixSdk::getInstance()->getHollixDelegate()) delegate->hollixInterstitialAdCallback(text);
}

bool hasHouseAd(Text placement) {
    return HollixAdController::getInstance()->isHasAd(placement);
}

void dialogClosed(int button) {
    HostAnswers::get().dialog.answer(button);
}

void nativeSaveSnapshotResult(bool success, Text message, int64_t savedTime, bool onConflict, const host::Bytes& data,
                              Text description, int64_t progress, int64_t lastModified, int64_t playedTime) {
    // Data that couldn't be read turns a success into a failure, yet the answer is still given.
    // The fields are filled by position, and several neighbours are whole numbers, so a swapped
    // pair would compile unnoticed.
    HostAnswers::get().snapshotSaved.answer(HollixSDK::SaveSnapshotResult{success && !data.isUnreadable, message,
                                                                          savedTime, onConflict, data.data, description,
                                                                          progress, lastModified, playedTime});
}

void nativeLoadSnapshotResult(bool success, Text message, Text name, Text description, int64_t progress,
                              int64_t lastModified, const host::Bytes& data) {
    // The order differs from that of the saving result: the name comes before the description, and
    // the data is last.
    HostAnswers::get().snapshotLoaded.answer(HollixSDK::LoadSnapshotResult{
        success && !data.isUnreadable, message, name, description, progress, lastModified, data.data});
}

// ---- Later, on the main thread

/// Listeners of the event find a `std::string` as its data.
void sendMessage(Text name, Text text) {
    // `mutable` lets the dispatcher have a non-const pointer to the text. That text lives inside
    // this work, so a listener that needs it later must copy it.
    onMainThread([name, data = text]() mutable {
        engine::Director& director = engine::Director::get();
        // Without a view the message is dropped, not kept for later.
        if (director.getView()) director.getEventDispatcher().dispatchCustomEvent(name, &data);
    });
}

void remoteConfigFetched() {
    onMainThread([] { vorngoogle::VornGoogleRemoteConfig::getInstance()->callbackWithFetchActiveFinished(); });
}

void nativeGameServiceLoginStatus(bool success, Text message) {
    onMainThread([=] { HollixPlatform::gameServiceLoginCallback({success, message}); });
}

void permissionKnown(bool granted) {
    onMainThread([=] { HostAnswers::get().notificationPermission.answer(granted); });
}

void notificationFound(bool found, Text id, Text title, Text body, int64_t trigger, int64_t repeat, int state) {
    // An answer is given also when nothing was found, with the other values passed on as they
    // came.
    onMainThread([=] {
        HostAnswers::get().notification.answer(found, id, title, body, toSeconds(trigger), toSeconds(repeat), state);
    });
}

void notificationsListed(const host::Records& records) {
    std::vector<HollixPlatform::Notification> all;
    // The records are read here, on the host's thread, into values of our own, so the later work
    // doesn't touch the host's list. An empty list is answered too.
    for (const host::Record& one : records)
        all.emplace_back(one.text("id"), one.text("title"), one.text("body"), toSeconds(one.number("triggerTime")),
                         toSeconds(one.number("repeatInterval")), int(one.number("state")));
    onMainThread([all = std::move(all)] { HostAnswers::get().allNotifications.answer(all); });
}

void notificationClicked(Text id, const host::TextMap& extras) {
    onMainThread([=] { HostAnswers::get().notificationClick.tell(id, extras); });
}

}  // namespace

// The names follow the Java rule of package, class and method, so they must match
// "common/CallNative" letter for letter. The last number is how many parameters the function
// takes, such as 9 for the saved snapshot, and changes with its signature.
HOST_ENTRY(Java_common_CallNative_nativeIsHollixHasDeviceId, hasDeviceId, 0);
HOST_ENTRY(Java_common_CallNative_nativeHollixRequestInterstitialAdMapCallback, takeDeviceId, 1);
HOST_ENTRY(Java_common_CallNative_nativeHollixInterstitialAdCallback, interstitialSays, 1);
HOST_ENTRY(Java_common_CallNative_nativeIsHasHollixInterstitialAd, hasHouseAd, 1);
HOST_ENTRY(Java_common_CallNative_nativeDialogCallBack, dialogClosed, 1);
HOST_ENTRY(Java_common_CallNative_nativeSaveSnapshotResult, nativeSaveSnapshotResult, 9);
HOST_ENTRY(Java_common_CallNative_nativeLoadSnapshotResult, nativeLoadSnapshotResult, 7);
HOST_ENTRY(Java_common_CallNative_nativeSendMessage2Cpp, sendMessage, 2);
HOST_ENTRY(Java_common_CallNative_nativeRemoteConfigFetchComplete, remoteConfigFetched, 0);
HOST_ENTRY(Java_common_CallNative_nativeGameServiceLoginStatus, nativeGameServiceLoginStatus, 2);
HOST_ENTRY(Java_common_CallNative_nativeNotificationPermissionResult, permissionKnown, 1);
HOST_ENTRY(Java_common_CallNative_nativeQueryNotificationResult, notificationFound, 7);
HOST_ENTRY(Java_common_CallNative_nativeQueryAllNotificationsResult, notificationsListed, 1);
HOST_ENTRY(Java_common_CallNative_nativeOnNotificationClicked, notificationClicked, 2);
