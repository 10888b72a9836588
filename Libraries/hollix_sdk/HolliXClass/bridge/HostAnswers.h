#pragma once

#include "hollix_sdk/HolliXClass/bridge/AnswerSlot.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"

namespace hollix {

/// Where the requests of `HollixPlatform` meet the host's calls back: one slot for each kind.
struct HostAnswers {
    static HostAnswers& get() {
        static HostAnswers& answers = *new HostAnswers;
        return answers;
    }

    AnswerSlot<HollixPlatform::DialogCallback> dialog;
    AnswerSlot<HollixPlatform::PermissionCallback> notificationPermission;
    AnswerSlot<HollixPlatform::NotificationCallback> notification;
    AnswerSlot<HollixPlatform::AllNotificationsCallback> allNotifications;
    AnswerSlot<HollixPlatform::ClickCallback> notificationClick;
    AnswerSlot<HollixPlatform::SaveCallback> snapshotSaved;
    AnswerSlot<HollixPlatform::LoadCallback> snapshotLoaded;
    AnswerSlot<HollixPlatform::LogInCallback> logIn;
};

/// The host counts the times of notifications in milliseconds, the game in seconds.
inline constexpr int64_t MillisecondsPerSecond = 1000;

}  // namespace hollix
