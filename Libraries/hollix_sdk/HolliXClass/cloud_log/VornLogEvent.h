#pragma once

#include <cstdint>
#include <list>
#include <memory>
#include <mutex>
#include <set>
#include <string>

#include <rapidjson/document.h>

#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"

namespace vornlog {

class VornLogEvent;
using EventPtr = std::shared_ptr<const VornLogEvent>;
using EventList = std::list<EventPtr>;
using EventIds = std::set<uint32_t>;

/// One record of the log: a number that no other has had since the install, and a JSON object of texts. It never
/// changes, so threads may share it.
class VornLogEvent {
    using Text = const std::string&;

public:
    /// Before the first record is made.
    static void initInSingleThread();

    // Each draws the next number.
    static EventPtr makeEvent(Text name, const Texts& properties = {});
    static EventPtr makeEventFromFirebase(Text name, const json::Object& properties);

    /// The stored form, such as `7|{"event_name":"a"}`.
    std::string toString() const;
    /// Of a damaged text only the number is left, and the document is null.
    static EventPtr makeEventFromString(Text text);
    /// At the first "|". Without one, both sides get the whole.
    static void splitString(Text text, std::string& left, std::string& right);
    static uint32_t idOf(std::string_view text);

    explicit VornLogEvent(uint32_t id) : _id(id) {}

    uint32_t id() const { return _id; }
    const rapidjson::Value& document() const { return _document; }

    bool operator<(const VornLogEvent& other) const { return _id < other._id; }
    bool operator>(const VornLogEvent& other) const { return _id > other._id; }

private:
    /// Hundreds of records wait at a time, and RapidJSON's own blocks would take 64 KiB for each.
    static constexpr size_t BlockSize = 2048;

    static std::shared_ptr<VornLogEvent> makeNumbered(Text name);
    void add(std::string_view key, std::string_view text);

    static inline std::mutex _counterMutex;
    static inline uint32_t counter = 0;  ///< The last number that was drawn.

    uint32_t _id;
    rapidjson::MemoryPoolAllocator<> _memory{BlockSize};
    rapidjson::Document _document{&_memory};
};

/// Without blanks.
std::string stringifyRapidJsonDoc(const rapidjson::Value& document);

}  // namespace vornlog
