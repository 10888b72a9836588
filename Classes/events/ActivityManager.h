#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/nodes/Node.h"
#include "json/Value.h"

class ActBaseDelegateImpl;
class NodesList;
struct EventRow;
struct WonLevel;
namespace actlib {
class ALBaseSystem;
class DailySystem;
class PiggyBankSystem;
}  // namespace actlib

/// Makes the timed events of `eventTable`, gives their icons a place on the map, and tells them of levels.
class ActivityManager : public engine::Ref {
public:
    using Anchors = std::vector<engine::Node*>;

    static ActivityManager* getInstance();

    /// For tools and tests, before `initWith`: these events are on and no others, whatever the player's group says.
    void switchOnOnly(std::set<std::string, std::less<>> names) { _only = std::move(names); }

    // ---- The map. `mapNode` takes the icons that belong to neither column, and may be null.

    /// Once, with the first map. Pays what a hand-out of the last start has left.
    void initWith(engine::Node* mapNode, const Anchors& left, const Anchors& right);
    /// Before a map goes: takes the icons off it unharmed.
    void liftEntries();
    /// Brings the running events, with their icons, onto a new map.
    void rebindMainViewAnchors(engine::Node* mapNode, const Anchors& left, const Anchors& right);
    bool hasAnchors() const { return _hasAnchors; }
    void onMapEntry();
    void onMapExit();

    // ---- Icons. A position is "left", "right", or any other for the `mapNode`.

    bool canAddNewAct(const std::string& position) const;
    bool addActEntry(engine::Node* entry, const std::string& position, int order);
    void rmActEntry(engine::Node* entry, const std::string& position);

    /// Keeps an icon for good, and answers its id.
    int retainAEntry(engine::Node* entry);
    bool addAEntryRetained(int id, bool left, int order);
    /// Frees the icon's place, and leaves the node alone.
    void rmEntryRetained(int id, bool left);

    // ---- Levels

    /// `kind` is the difficulty, `collected` the gems by their tile id.
    void metaLevelFinished(int level, bool won, int kind, const std::map<int, int>& collected);
    /// Adds the lava's background to the node while the player takes part there.
    bool replaceMetaBGAt(engine::Node* node);

    // ---- The events. Null for one that is off.

    /// By its name in the activity file. The clover and the butterfly answer the same one.
    actlib::ALBaseSystem* getSystem(std::string_view name) const;
    actlib::DailySystem* getDailySystem() const { return _dailySystem; }
    actlib::PiggyBankSystem* getPBankSystem() const { return _piggyBank; }
    actlib::ALBaseSystem* getCTSystem() const { return getSystem("clover_treasure"); }
    actlib::ALBaseSystem* getTilePassSystem() const { return getSystem("tile_pass"); }
    actlib::ALBaseSystem* getPickPartySystem() const { return getSystem("picking_party"); }
    actlib::ALBaseSystem* getManorCupSystem() const { return getSystem("manor_cup"); }
    actlib::ALBaseSystem* getWinStreakTenSystem() const { return getSystem("win_streak_ten"); }
    actlib::ALBaseSystem* getDailyRewardSystem() const { return getSystem("daily_reward"); }
    actlib::ALBaseSystem* getLavaSystem() const { return getSystem("lava_treasure"); }

    /// Takes a system as the event of this row, with the caller's reference, and starts it.
    void start(const EventRow& row, actlib::ALBaseSystem* system);

    // ---- For tools

    /// Selects one event by its short name, and switches off all others that have one.
    void setActName(const std::string& name);
    void addActCoin(int count);
    void setDurationTime(const std::string& duration);
    void startActivity() {}
    void endActivity() {}

    void initCardsPackData();
    const std::map<std::string, json::Value>& getCardsPack() const { return _cardsPack; }

private:
    struct Event {
        engine::RefPtr<actlib::ALBaseSystem> system;
        engine::RefPtr<ActBaseDelegateImpl> delegate;  ///< Null for a mini-game whose turn it is not.
    };
    struct Entry {
        engine::RefPtr<engine::Node> node;
        std::string position;
        int order = 0;
    };

    ActivityManager();
    void setPlaces(engine::Node* mapNode, const Anchors& left, const Anchors& right);
    NodesList* column(const std::string& position) const;
    bool place(const Entry& entry);
    void forget(engine::Node* entry, const std::string& position);
    engine::Node* retained(int id) const;

    void create(const EventRow& row);
    void startDailyTask(const std::string& file);
    void startPiggyBank(const EventRow& row, const std::string& file);
    void bind(const EventRow& row);
    void startMiniGames();
    void tellWon(const EventRow& row, int level, const WonLevel& won);

    engine::Node* _mapNode = nullptr;
    engine::RefPtr<NodesList> _leftList, _rightList;
    bool _hasAnchors = false;
    std::vector<Entry> _entries;
    std::vector<engine::RefPtr<engine::Node>> _retainedEntries;  ///< Ids count from 1.

    std::optional<std::set<std::string, std::less<>>> _only;
    std::map<std::string_view, Event> _events;
    actlib::DailySystem* _dailySystem = nullptr;
    actlib::PiggyBankSystem* _piggyBank = nullptr;

    std::map<std::string, json::Value> _cardsPack;
    std::string _currentName;
    actlib::ALBaseSystem* _currentSystem = nullptr;
};
