#pragma once

#include <atomic>
#include <mutex>

#include "hollix_sdk/HolliXClass/cloud_log/VornEventQueue.h"

namespace vornlog {

/// Decides when a batch goes out: at 20 records, once a minute, at a pause and at a return. One travels at a time, and
/// what can't be sent goes to the backlog.
class VornEventLogger {
    using Text = const std::string&;

public:
    // ---- From any thread: they number and queue, and post the rest

    static VornEventLogger* getInstance();

    void trackEvent(Text name, const Texts& properties = {});
    void trackFirebaseEvent(Text name, const json::Object& properties);
    /// Asks for a batch now, however few wait.
    void forcedFlush() { postFlush(); }

    // ---- On the main thread

    void onPause() { _flushDueToOnPause(); }
    void onResume();

    /// The cloud has taken these, or never will.
    void deleteEvents(const EventIds& ids);
    /// Moves the whole queue to the backlog.
    void saveEventsToFile();
    /// Drops the queue. No other thread may be sending.
    static void DestoryInstance();

    /// From when a batch is prepared until its answer has come.
    static inline std::atomic<bool> isFlushing = false;

private:
    VornEventLogger() = default;
    static void _init();

    void track(EventPtr event);
    void _checkQueueSize() const;
    static void _flushDueToListFull() { postFlush(); }
    static void _flushDueToScheduler() { postFlush(); }
    static void postFlush();

    static bool _checkIsCanSend();
    void _prepareToFlush();
    void _flushDueToOnPause();
    void _sendCallback(EventList backlog);
    void _flush();

    static inline std::mutex _instanceMutex;
    static inline VornEventLogger* _instance = nullptr;

    VornEventQueue _queue;
};

}  // namespace vornlog
