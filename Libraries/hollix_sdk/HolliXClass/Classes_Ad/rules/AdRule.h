#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Results.h"

namespace ad {

enum class AdType : int;
class AdBiddingPool;
class AdBiddingPoolAction;
class AdBoundPriceAction;
class AdCombinationStrategyAction;
class AdPauseShowAction;
class AdRuleGroup;
class AdSetPieceAction;
class AdStopPreloadAction;
class AdUserGroupAction;

/// The rules of "ad_rule.json": in each namespace one group applies to the player, and its actions answer what the ads
/// ask here. Without rules nothing is stopped and every floor is 0. A pointer that is answered lasts until the next
/// load.
class AdRule {
public:
    /// The first call loads the file, and again after each hot update that brings it. If it is missing then, there are
    /// no rules until the next launch.
    static AdRule* getInstance();

    /// Forgets all rules and reads the file.
    void init();
    /// Chooses each namespace's group anew. The queries below change their mind only here.
    void updateGroup();

    // ---- Here every namespace has a say

    /// The highest floor that any sets; a bid below it loses.
    float getBoundPrice(AdShowType showType, AdType adType, const std::string& adId) const;
    bool stopPreload(AdShowType showType, AdType adType, const std::string& adId) const;
    bool adShowTypeStopShow(AdShowType showType) const;
    bool isShowPausePage(AdShowType showType, const std::string& page) const;
    /// The dearest unit of the file's bidding pool that costs no more than that.
    std::string getBiddingPoolAdId(AdType adType, float price) const;

    // ---- Here the first namespace by name that has such an action answers

    AdSetPieceResult getSetPieceResult(AdShowType showType) const;
    AdSetPieceResult getSetPieceResult(AdShowType showType, const std::vector<std::string>* adIds) const;
    std::vector<std::string> getSetPieceAdIdList(AdShowType showType) const;
    const UserGroupConfig* getUserGroupResult(AdShowType showType) const;
    std::vector<std::string> getUserGroupAdIdList(AdShowType showType) const;
    /// The given namespace comes before all others.
    const CombinationStrategyConfig* getCombinationStrategyConfig(AdShowType showType, const std::string& space) const;

    // ---- For reports

    /// Of the first namespace's group.
    std::string getGroupName() const;
    /// The rule sets of the first namespace's group, with a comma behind each.
    std::string getRuleSetNameStr() const;
    std::map<std::string, std::string> getActiveGroupsByNamespace() const;
    std::string getVersion() const { return _version; }

private:
    /// The actions of one kind.
    template <class Action>
    struct Registry {
        std::map<std::string, std::shared_ptr<Action>> byRuleSet;
        std::map<std::string, Action*> current;  ///< By namespace.
    };

    /// For the queries that know no namespaces.
    struct Legacy {
        const AdRuleGroup* group = nullptr;
        const AdSetPieceAction* setPiece = nullptr;
        const AdUserGroupAction* userGroup = nullptr;
    };

    AdRule();
    void forEachRegistry(auto visit);
    void _addConfigUpdateListener();
    void _reset();
    void readGroups(const json::Value& groups);
    void readBiddingPool(const json::Value& globalConfig);
    void _parseRuleSet(const json::Value& file);
    void readRuleSet(const std::string& name, const json::Value& ruleSet);
    void clearSelection();
    void _setupActionsForGroup(const std::string& space, const AdRuleGroup& group);
    void _setupLegacyCompatibilityActions();
    void _logActiveGroupChanges() const;

    std::string _version;
    /// By namespace, highest priority first; equals keep the file's order.
    std::map<std::string, std::vector<std::shared_ptr<AdRuleGroup>>> _groups;
    std::set<std::string> _ruleSetNames;
    std::shared_ptr<AdBiddingPool> _biddingPool;

    Registry<AdStopPreloadAction> _stopPreloads;
    Registry<AdBoundPriceAction> _boundPrices;
    Registry<AdBiddingPoolAction> _biddingPools;
    Registry<AdPauseShowAction> _pauseShows;
    Registry<AdSetPieceAction> _setPieces;
    Registry<AdUserGroupAction> _userGroups;
    Registry<AdCombinationStrategyAction> _combinations;

    std::map<std::string, const AdRuleGroup*> _activeGroups;
    Legacy _legacy;
};

}  // namespace ad
