// How the rules are loaded, and which of them are in force.

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"

#include <algorithm>

#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRuleGroup.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/Actions.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace ad {
namespace {

const std::string FileName = "ad_rule.json";
constexpr char StoredGroups[] = "ad_rule_group";

// The map is sorted by its keys, so this is the value of the alphabetically first namespace.
template <class Value>
Value* firstOf(const std::map<std::string, Value*>& byNamespace) {
    return byNamespace.empty() ? nullptr : byNamespace.begin()->second;
}

}  // namespace

AdRule* AdRule::getInstance() {
    static auto* instance = new AdRule;
    return instance;
}

AdRule::AdRule() : _biddingPool(std::make_shared<AdBiddingPool>()) {
    if (!engine::Files::get().isFile(FileName)) return;
    init();
    _addConfigUpdateListener();
}

// The one list of all registries. A kind that is left out here would keep its old actions over a
// reload and never become current.
void AdRule::forEachRegistry(auto visit) {
    visit(_stopPreloads);
    visit(_boundPrices);
    visit(_biddingPools);
    visit(_pauseShows);
    visit(_setPieces);
    visit(_userGroups);
    visit(_combinations);
}

void AdRule::_addConfigUpdateListener() {
    using namespace HXHotUpdate;
    // The observer keeps `this`, which is sound because the instance is never destroyed. The rules
    // have no lock, so the reload is handed to the main thread.
    HotUpdateController::getInstance()->hotUpdateEndObservers.append([this](const DownloadSummary& run) {
        if (run.success && std::ranges::count(run.changedFiles, FileName) > 0)
            engine::Scheduler::get().runOnMainThread([this] { init(); });
    });
}

// ---- Loading

void AdRule::init() {
    // Comes before the parsing, so a file that can't be parsed leaves no rules rather than the old
    // ones.
    _reset();
    mistakes::forget();
    const mistakes::Place place(FileName);
    std::string error;
    const json::Value file = json::parse(engine::Files::get().readText(FileName), &error);
    if (!error.empty()) return mistakes::report("【ADRule】配置文件解析出错，请检查配置文件 (" + error + ")");

    mistakes::expect(file["version"].isText(), "【ADRule】配置文件缺少version字段");
    _version = file["version"].asText();
    // Groups and pool come before the rule sets: bidding actions are given the pool's address, and
    // the last step checks the groups' names and chooses among them.
    readGroups(file["groups"]);
    readBiddingPool(file["global_config"]);
    _parseRuleSet(file);
}

void AdRule::_reset() {
    // The selection holds bare pointers to the actions and groups that are released below, so it
    // goes first.
    clearSelection();
    forEachRegistry([](auto& registry) { registry.byRuleSet.clear(); });
    _groups.clear();
    _ruleSetNames.clear();
    _version.clear();
    _biddingPool = std::make_shared<AdBiddingPool>();
}

void AdRule::readGroups(const json::Value& groups) {
    mistakes::expect(groups.isList(), "【ADRule】配置文件缺少groups字段");
    for (const json::Value& config : groups.asList()) {
        const auto group = std::make_shared<AdRuleGroup>(config);
        _groups[group->getNamespace().empty() ? "default" : group->getNamespace()].push_back(group);
    }
    // updateGroup takes the first group that holds, so this order decides between rivals:
    // priorities 5, 9, 5 are asked as 9, the first 5, the second 5.
    for (auto& [space, rivals] : _groups) std::ranges::stable_sort(rivals, std::greater(), &AdRuleGroup::getPriority);
}

void AdRule::readBiddingPool(const json::Value& globalConfig) {
    mistakes::expect(globalConfig.isObject(), "【ADRule】配置文件缺少global_config字段");
    mistakes::expect(globalConfig["bidding_pool"].isList(), kBadBiddingPool);
    _biddingPool = std::make_shared<AdBiddingPool>(globalConfig["bidding_pool"].asList());
}

void AdRule::_parseRuleSet(const json::Value& file) {
    // Without rule sets the load ends here and chooses no group.
    if (!file.has("ruleSet")) return;
    mistakes::expect(file["ruleSet"].isObject(), "【ADRule】配置文件缺少ruleSet字段");
    for (const auto& [name, ruleSet] : file["ruleSet"].asObject()) readRuleSet(name, ruleSet);

    // Waits until all rule sets are read, as a group may name any of them. An unknown name is only
    // reported; _setupActionsForGroup finds nothing under it and moves on.
    for (const auto& [space, rivals] : _groups)
        for (const auto& group : rivals) {
            const mistakes::Place place(group->getPlace());
            for (const std::string& name : group->getRuleSets())
                mistakes::expect(_ruleSetNames.contains(name),
                                 "【ADRule】配置文件中存在不存在的ruleSet \"" + name + "\"");
        }
    updateGroup();
}

void AdRule::readRuleSet(const std::string& name, const json::Value& ruleSet) {
    // Place keeps a pointer to its text, so the text needs a variable that outlives it.
    const std::string placeName = "rule set \"" + name + "\"";
    const mistakes::Place place(placeName);
    // A repeated name is reported and still read: its actions replace the earlier ones kind by
    // kind, and kinds that it lacks stay.
    mistakes::expect(_ruleSetNames.insert(name).second, "【ADRule】配置文件中存在重复的rule");

    // The action's type follows from the registry. A missing member leaves no entry, so that this
    // rule set has no say in that kind.
    const auto read = [&]<class Action>(Registry<Action>& registry, const char* member, auto... further) {
        if (ruleSet.has(member)) registry.byRuleSet[name] = std::make_shared<Action>(ruleSet[member], further...);
    };
    read(_stopPreloads, "StopPreload");
    read(_boundPrices, "BoundPrice");
    read(_biddingPools, "BiddingPool", _biddingPool.get());
    read(_pauseShows, "PauseShow");
    read(_setPieces, "SetPiece");
    // This action reads the whole rule set rather than one member, so it decides itself whether
    // its settings are there.
    if (AdUserGroupAction::isIn(ruleSet)) _userGroups.byRuleSet[name] = std::make_shared<AdUserGroupAction>(ruleSet);
    read(_combinations, "CombinationStrategy");
}

// ---- Choosing

void AdRule::updateGroup() {
    clearSelection();
    // Rivals behind the first that holds aren't evaluated. A namespace where none holds gets no
    // entry, and so no actions.
    for (const auto& [space, rivals] : _groups)
        if (const auto winner = std::ranges::find_if(rivals, &AdRuleGroup::evaluate); winner != rivals.end())
            _activeGroups[space] = winner->get();
    for (const auto& [space, group] : _activeGroups) _setupActionsForGroup(space, *group);
    // Reads the current actions, so it must follow the setup of every group.
    _setupLegacyCompatibilityActions();
    _logActiveGroupChanges();
}

void AdRule::clearSelection() {
    _activeGroups.clear();
    forEachRegistry([](auto& registry) { registry.current.clear(); });
    _legacy = {};
}

// A later rule set of the group replaces an earlier one's action of the same kind. If A has
// BoundPrice and PauseShow and B has only BoundPrice, the list A, B gives B's prices and A's
// pauses.
void AdRule::_setupActionsForGroup(const std::string& space, const AdRuleGroup& group) {
    for (const std::string& name : group.getRuleSets())
        forEachRegistry([&]<class Action>(Registry<Action>& registry) {
            const auto found = registry.byRuleSet.find(name);
            if (found == registry.byRuleSet.end()) return;
            registry.current[space] = found->second.get();
            // Bidding pools are brought up to date at each selection, even when the same group
            // wins again.
            if constexpr (std::same_as<Action, AdBiddingPoolAction>) found->second->update();
        });
}

// Each of the three is looked up by itself, so they may come from different namespaces: if only
// "b" has a set piece, it is used beside the group of "a".
void AdRule::_setupLegacyCompatibilityActions() {
    _legacy = {firstOf(_activeGroups), firstOf(_setPieces.current), firstOf(_userGroups.current)};
}

void AdRule::_logActiveGroupChanges() const {
    const std::string summary =
        join(_activeGroups, ';', [](const auto& active) { return active.first + ":" + active.second->getName(); });
    // Only a change against the stored summary is sent. An empty selection leaves the stored text
    // alone, so going from "default:x" to nothing and back sends no event.
    if (summary.empty() || summary == engine::Settings::get().getText(StoredGroups)) return;

    engine::Settings::get().set(StoredGroups, engine::Value(summary));
    const std::map<std::string, std::string> properties = {{"active_groups", summary}};
    vornAnalytics::VornGoogleAnalytics::getInstance()->_onVornANACustomEvent("UpdateAdRuleGroups", properties);
}

}  // namespace ad
