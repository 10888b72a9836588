/*
 * Creates the game's events from the event table, connects each with its delegate and the map, and
 * tells them how levels end. `initWith` reads the configuration first, then makes the systems of
 * the rows that are flagged, and at last decides which mini games may start. Systems are kept in
 * `_events` by name, except for the daily task and the piggy bank, which have members of their
 * own. A system without a delegate is made but not started, and hears of no level. The flags in
 * the table are shared: they decide both what is created and who listens later.
 */
#include "events/ActivityManager.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Daily/DailySystem.h"
#include "ActivityLib/PiggyBank/PiggyBankSystem.h"
#include "ActivityLib/Rewards/HandOut.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "config/ActivityConf.h"
#include "config/GameConf.h"
#include "engine/files/Files.h"
#include "engine/files/StoredTogether.h"
#include "events/ActBaseDelegateImpl.h"
#include "events/DailyDelegateImpl.h"
#include "events/EventTable.h"
#include "events/MiniGameTurns.h"
#include "events/PiggyBankDelegateImpl.h"
#include "map/MapUIController.h"
#include "map/NodesList.h"
#include "player/Player.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

using actlib::ALBaseSystem;

namespace {

constexpr std::string_view Clover = "clover_treasure", Butterfly = "butterfly_treasure";
constexpr std::string_view SlotMachine = "moco_fortune", Cauldron = "magic_cauldron", PiggyBank = "piggy_bank";

bool isTreasureBar(std::string_view name) {
    return name == Clover || name == Butterfly;
}

// A missing system gives the default state. One that exists counts as running only if its
// activation value is above 0 and it hasn't finished.
MiniGame stateOf(ALBaseSystem* system) {
    if (!system) return {};
    return {true, system->getTSActivated(), system->getTSActivated() > 0 && !system->hasFinished()};
}

/// Those that are on, in the order in which they hear of a level.
std::vector<const EventRow*> listeners() {
    std::vector<const EventRow*> rows;
    for (const EventRow& row : eventTable())
        if (row.flag) rows.push_back(&row);
    // The sort isn't stable, so rows with equal turns have no promised order among themselves.
    std::ranges::sort(rows, {}, &EventRow::turn);
    return rows;
}

}  // namespace

ActivityManager* ActivityManager::getInstance() {
    // Never deleted, so it can still be used while other static objects are destroyed at exit.
    static auto* const manager = new ActivityManager;
    return manager;
}

ActivityManager::ActivityManager() {
    setPlaces(nullptr, {}, {});
}

// ---- Making the events

void ActivityManager::initWith(engine::Node* mapNode, const Anchors& left, const Anchors& right) {
    setPlaces(mapNode, left, right);
    const std::string path = GameConf::getInstance()->getActConf();
    // Static, so the file is read on the first call only; later calls keep using it.
    static const auto* const file = new vornutils::BaseConf(path.c_str());
    if (!path.empty() && !file->isValid()) base::log::warning("events", "The file \"%s\" can't be read.", path.c_str());
    ActivityConf::initWith(file);
    const engine::StoredTogether together;
    // Comes before any event is made, so it uses a delegate without a name and with the default
    // source 200.
    actlib::HandOut::payWhatIsLeft(*engine::make<ActBaseDelegateImpl>());

    for (const EventRow& row : eventTable()) {
        // If `_only` is set, it overrules the table both ways: rows it names are switched on, all
        // others off.
        if (_only) row.flag = _only->contains(row.name);
        if (row.flag) create(row);
    }
    // Has to follow the loop, because each mini game is judged by the state of both.
    startMiniGames();
}

// The daily task and the piggy bank have their own way to start and leave before `row.create` is
// used. A row that makes no system leaves no entry in `_events`.
void ActivityManager::create(const EventRow& row) {
    const std::string file = (GameConf::getInstance()->*row.file)();
    if (row.name == "daily") return startDailyTask(file);
    if (row.name == PiggyBank) return startPiggyBank(row, file);
    ALBaseSystem* system = row.create ? row.create(file) : nullptr;
    if (!system) return;
    if (row.name != SlotMachine && row.name != Cauldron) return start(row, system);
    // These two are only stored here. They stay without a delegate until `startMiniGames` binds
    // them.
    _events[row.name].system = engine::RefPtr<ALBaseSystem>::adopt(system);
}

void ActivityManager::start(const EventRow& row, ALBaseSystem* system) {
    // Takes over the reference that comes with the new system instead of adding one.
    _events[row.name].system = engine::RefPtr<ALBaseSystem>::adopt(system);
    bind(row);
}

void ActivityManager::bind(const EventRow& row) {
    auto& [system, delegate] = _events[row.name];
    delegate = engine::RefPtr<ActBaseDelegateImpl>::adopt(row.delegate());
    // Name, source and system are filled in before `init`, since the delegate looks up its place
    // on the map by its name.
    delegate->name = row.name;
    delegate->sourceId = row.sourceId;
    delegate->system = system.get();
    system->setDelegate(delegate.get());
    // True only for events in the left column that aren't treasure bars.
    system->init(!isTreasureBar(row.name) && ActivityConf::_instance->getPosition4Act(delegate->name) == "left");
    MapUIController::getInstance()->registerModule(delegate.get());
}

void ActivityManager::startDailyTask(const std::string& file) {
    auto* delegate = DailyDelegateImpl::getInstance();
    _dailySystem = actlib::DailySystem::getInstance();
    _dailySystem->setDelegate(delegate);
    _dailySystem->setConf(file);
    // Without places the launch and the registration are left out, but `_dailySystem` stays set,
    // so entering and leaving the map still reach it.
    if (!delegate->takePlaces()) return;
    _dailySystem->gameLaunched();
    MapUIController::getInstance()->registerModule(delegate);
}

void ActivityManager::startPiggyBank(const EventRow& row, const std::string& file) {
    _piggyBank = actlib::PiggyBankSystem::create(file);
    // Without a bank the delegate isn't registered, and `tellWon` finds no system for this row.
    if (!_piggyBank) return;
    auto* delegate = PiggyBankDelegateImpl::getInstance();
    delegate->name = row.name;
    delegate->sourceId = row.sourceId;
    delegate->bankSystem = _piggyBank;
    _piggyBank->setDelegate(delegate);
    MapUIController::getInstance()->registerModule(delegate);
}

void ActivityManager::startMiniGames() {
    // Both states are taken before either game is bound, so binding the first can't change the
    // answer for the second.
    const MiniGame slots = stateOf(getSystem(SlotMachine)), cauldron = stateOf(getSystem(Cauldron));
    const auto now = int64_t(base::clock::wallSeconds());
    if (isItsTurn(slots, cauldron, true, now)) bind(*findEvent(SlotMachine));
    if (isItsTurn(cauldron, slots, false, now)) bind(*findEvent(Cauldron));
}

ALBaseSystem* ActivityManager::getSystem(std::string_view name) const {
    // Both treasure names lead to one system, stored under the name it was created with. If only
    // the clover was made, asking for the butterfly answers the clover's system.
    if (isTreasureBar(name)) name = _events.contains(Butterfly) ? Butterfly : Clover;
    const auto found = _events.find(name);
    return found == _events.end() ? nullptr : found->second.system.get();
}

// ---- The map and levels

void ActivityManager::onMapEntry() {
    // Null until the daily task has been created, which doesn't happen if its row is off.
    if (!_dailySystem) return;
    DailyDelegateImpl::getInstance()->onMapEntry();
    _dailySystem->onEntry();
}

void ActivityManager::onMapExit() {
    DailyDelegateImpl::getInstance()->onMapExit();
    if (_dailySystem) _dailySystem->onExit();
}

void ActivityManager::metaLevelFinished(int level, bool won, int kind, const std::map<int, int>& collected) {
    const engine::StoredTogether together;
    // Kind 1 gives 3, kind 2 gives 5 and any other kind 1.
    const WonLevel yield{kind == 1 ? 3 : kind == 2 ? 5 : 1, collected};
    for (const EventRow* row : listeners()) {
        if (won) {
            tellWon(*row, level, yield);
        } else if (ALBaseSystem* system = getSystem(row->name); system && system->runtime->delegate) {
            // After a loss the treasure bars are told the level before: losing level 8 reports 7,
            // while a win at level 8 reports 8. Nothing is collected or doubled.
            system->levelFinished(isTreasureBar(row->name) ? level - 1 : level, false, false, {});
        }
    }
}

void ActivityManager::tellWon(const EventRow& row, int level, const WonLevel& won) {
    // The bank isn't in `_events`, so it is served before the lookup, which would find nothing.
    if (row.name == PiggyBank && _piggyBank)
        return _piggyBank->levelFinished(level, "coin", ActivityConf::_instance->getCoinRewards2PiggyBankAfterLevel());
    ALBaseSystem* system = getSystem(row.name);
    if (!system || !system->runtime->delegate) return;
    if (row.name == Butterfly && findEvent(Clover)->flag) return;  // the same system has just heard it
    const bool doubled = WL::currentPlayer->getTimeLeft4RewardDouble() > 0;
    // A row without a yield function still reports the win, with nothing collected.
    system->levelFinished(level, true, doubled, row.yield ? row.yield(won, *system) : actlib::Collected());
}

bool ActivityManager::replaceMetaBGAt(engine::Node* node) {
    ALBaseSystem* lava = getLavaSystem();
    // The background is replaced only while the player takes part in an event that is on and
    // unfinished. In every other case the answer is false and `node` is left as it was.
    if (!findEvent("lava_treasure")->flag || !lava || !lava->participated() || lava->hasFinished()) return false;
    const std::string file = ActivityConf::_instance->getRes4MetaBG("lava_treasure");
    const auto fit = [](const actlib::QuiverNotifyData& told) {
        if (told.name == "绑定背景图片" && told.node) vornutils::smartScaleHeight(told.node, {1080, 2080}, {});
    };
    // An empty path counts like a part that couldn't be made: the answer is false.
    actlib::Page* background = file.empty() ? nullptr : actlib::addPart(file, node, fit);
    if (background) background->runBehaviacWhitFunName("为meta初始化");
    return background != nullptr;
}

// ---- For tools

void ActivityManager::setActName(const std::string& name) {
    _currentName = name;
    for (const EventRow& row : eventTable()) {
        if (row.shortName.empty()) continue;
        // Exactly the rows with this short name stay on, so the others no longer hear of levels;
        // rows without a short name keep their flag.
        row.flag = row.shortName == name;
        // Null if that event was never created; `addActCoin` and `setDurationTime` then do
        // nothing.
        if (row.flag) _currentSystem = getSystem(row.name);
    }
}

void ActivityManager::addActCoin(int count) {
    if (_currentSystem) _currentSystem->addActCoin(count);
}

void ActivityManager::setDurationTime(const std::string& duration) {
    if (_currentSystem) _currentSystem->setDuration(duration);
}

void ActivityManager::initCardsPackData() {
    const json::Value file = json::parse(engine::Files::get().readText("ct_cards_config.json"));
    // `emplace` doesn't replace an entry that exists, so without clearing, a second call would
    // keep the old packs.
    _cardsPack.clear();
    for (const auto& [name, pack] : file["cardpack"].asObject()) _cardsPack.emplace(name, pack);
}
