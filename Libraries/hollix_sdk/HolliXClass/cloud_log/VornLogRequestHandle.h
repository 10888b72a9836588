#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/cloud_log/VornEventQueue.h"

namespace net {
struct HttpResponse;
}

namespace vornlog {

/// Uploads the logger's batches, and tells it and the hub how that went. Main thread only.
class VornLogRequestHandle {
public:
    static void initInSingleThread();

    /// Sends a copy of the queue, once that lies in the backlog. Every way out of it ends the logger's flush.
    static void sendEvent(const VornEventQueue& queue);

    /// `response` is null when there is none at all: the batch then stays queued.
    static void _onRequestCompleted(const net::HttpResponse* response, const EventIds& ids);

private:
    static void _send(EventList batch);
    static std::string _makeEventListToSendData(const EventList& batch, const std::string& projectId);

    static inline std::string _projectId;
    static inline int _requestIdx = 0;  ///< Uploads since the install.
};

}  // namespace vornlog
