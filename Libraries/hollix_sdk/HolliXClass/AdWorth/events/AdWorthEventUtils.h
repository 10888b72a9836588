#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEvent.h"

namespace ad::event {

/// Runs the rules of "ad_worth_event.json": every three seconds, and at the moments below. Without a network nothing
/// is looked at, and nothing made up for. The rules are loaded anew on each day of UTC, and when a patch brings others.
class AdWorthEventUtils : public base::Ref {
    using Text = const std::string&;

public:
    static AdWorthEventUtils* getInstance();

    // ---- Moments

    /// The game has started, perhaps for the first time today.
    void sendTotalWorthForEventByGame();
    void sendWithInterAdShouldShow() { sendEventsInTimePoint(AWESendingTime::interShouldShow); }
    void sendWithInterAdShow() { sendEventsInTimePoint(AWESendingTime::interShow); }
    void sendEventsInTimePoint(AWESendingTime time);

    // ---- For conditions. False for an index that names no event.

    /// Whether its conditions hold now.
    bool getEventResult(int index) const;
    bool getEventHasBeSent(int index) const;

    // ---- For send platforms

    // A queue that is stored. One item leaves with each tick.
    void setFacebookEventIdxAndValue(int idx, float value) { enqueue(idx, value, NoName); }
    void setFacebookCustomEventIdxAndValue(Text name, float value) { enqueue(CustomEvent, value, name); }
    /// "" for a name that has none.
    std::string getAdjustEventTokenWithName(Text name) const;
    static void sendAdJustEvent(Text token, float value);
    static void sendTiktokEvent(Text name, float value);

private:
    static constexpr int CustomEvent = 999;
    static constexpr char NoName[] = " ";

    // AdWorthEventUtils.cpp
    void _init();
    void _scheduler();
    void _addConfigUpdateListener();
    void tick();
    void evaluate(AWESendingTime time);
    void reload();
    void _releaseAll();

    // Loading.cpp
    void _read();
    void _initEvents(const json::Object& events);
    void _initAdJust() { _readAdJustConfigFromFile(); }
    static void _dropInitIndexSet() { emptyRegistries(); }

    // sending/Queue.cpp
    void enqueue(int idx, float value, Text name);
    void _sendFackBookEvent();
    void _readEventIndexVector();
    void _checkFacebookEventVector();
    void _saveEventIndexVector() const;
    void _readAdJustConfigFromFile();

    std::map<int, base::RefPtr<AdWorthEvent>> eventMap;
    bool _ticks = false;
    std::optional<int> _dayOfLastTick;

    std::vector<int> eventIndexVector;
    std::vector<float> eventSendWorthFloatVector;
    std::vector<std::string> eventCustomEventNameVector;
    std::map<std::string, std::string> adjustNameTokenMap;
};

}  // namespace ad::event
