// The requests that the host answers later. Each callback is in its slot before the host is asked, so no answer can
// overtake it.

#include "hollix_sdk/HolliXClass/bridge/HostAnswers.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

using hollix::HostAnswers;
using hollix::HostClass;
using hollix::MillisecondsPerSecond;

void HollixPlatform::showDialog(Text title, Text message, const std::vector<std::string>& buttons,
                                const DialogCallback& callback) {
    // HXASSERT checks the count: 3 buttons pass, a fourth trips it.
    HXASSERT(buttons.size() <= 3, "原生弹窗框按钮数量不能超过3个");
    auto& slot = HostAnswers::get().dialog;
    DialogCallback earlier = slot.exchange(callback);
    // Without a showDialog on the host nobody will answer the new callback, so the earlier one
    // goes back into the slot and the new one is dropped. The other requests here leave their new
    // callback in place whatever the call finds.
    if (!host::call(HostClass, "showDialog", title, message, buttons).found) slot.exchange(std::move(earlier));
}

// ---- Sign-in

void HollixPlatform::checkGameServiceLoginStatus(const LogInCallback& callback) {
    // The check and tryGameServiceLogin share the one logIn slot, so whichever is called later
    // replaces the callback of the other, and gameServiceLoginCallback answers that one.
    HostAnswers::get().logIn.exchange(callback);
    host::call(HostClass, "checkGameServiceLoginStatus");
}

void HollixPlatform::tryGameServiceLogin(const LogInCallback& callback) {
    HostAnswers::get().logIn.exchange(callback);
    host::call(HostClass, "tryGameServiceLogin");
}

void HollixPlatform::gameServiceLoginCallback(const HollixSDK::ThirdPartyLogInResult& result) {
    HostAnswers::get().logIn.answer(result);
}

// ---- Snapshots

void HollixPlatform::loadSnapshot(Text snapshotName, const LoadCallback& callback) {
    // An empty callback doesn't touch the slot, so a load without a listener leaves an earlier
    // listener in place.
    if (callback) HostAnswers::get().snapshotLoaded.exchange(callback);
    host::call(HostClass, "loadDefaultSnapshot", snapshotName);
}

void HollixPlatform::saveSnapshot(bool force, Text snapshotName, Text description, int64_t progress,
                                  const std::string& data, int64_t lastModified, int64_t playedTime,
                                  const SaveCallback& callback) {
    if (callback) HostAnswers::get().snapshotSaved.exchange(callback);
    // Forced or not, the arguments are the same and only the name of the host's method differs.
    // Both times go through unscaled, as they are milliseconds already, and the data travels as
    // host::Bytes because compressed bytes are no text.
    host::call(HostClass, force ? "forceSaveSnapshot" : "saveSnapshot", snapshotName, description, progress,
               lastModified, playedTime, host::Bytes{data});
}

// ---- Notifications

void HollixPlatform::checkNotificationPermission(const PermissionCallback& callback) {
    HostAnswers::get().notificationPermission.exchange(callback);
    host::call(HostClass, "checkNotificationPermission");
}

// Uses the same slot as checkNotificationPermission, so the later request of the two takes the
// answer over.
void HollixPlatform::requestNotificationPermission(const PermissionCallback& callback) {
    HostAnswers::get().notificationPermission.exchange(callback);
    host::call(HostClass, "requestNotificationPermission");
}

void HollixPlatform::scheduleNotification(Text id, Text title, Text body, int64_t triggerTime, int64_t repeatInterval,
                                          const Extras& extras) {
    // Both times are scaled here, so callers must pass seconds: a trigger at 1800000000 goes out
    // as 1800000000000, which needs the 64 bits, and a repeat of 86400 as 86400000. An interval of
    // 0 stays 0.
    host::call(HostClass, "scheduleNotification", id, title, body, triggerTime * MillisecondsPerSecond,
               repeatInterval * MillisecondsPerSecond, extras);
}

void HollixPlatform::queryNotification(Text id, const NotificationCallback& callback) {
    HostAnswers::get().notification.exchange(callback);
    host::call(HostClass, "queryNotification", id);
}

void HollixPlatform::queryAllNotifications(const AllNotificationsCallback& callback) {
    HostAnswers::get().allNotifications.exchange(callback);
    host::call(HostClass, "queryAllNotifications");
}

void HollixPlatform::setNotificationClickedCallback(const ClickCallback& callback) {
    // Nothing is asked of the host here; the slot merely holds who hears of a click. An empty
    // callback is stored too, and so replaces the earlier listener.
    HostAnswers::get().notificationClick.exchange(callback);
}
