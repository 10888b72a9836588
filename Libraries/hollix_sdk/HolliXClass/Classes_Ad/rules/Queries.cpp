// What the ads ask of `AdRule`, and how the answers of several actions combine.

#include <algorithm>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRuleGroup.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/Actions.h"

namespace ad {
namespace {

using Texts = std::vector<std::string>;

// `question` is a pointer to a const member function of the action, called on each registered
// action until one says yes. An empty registry answers false, so without rules nothing is stopped
// or paused.
bool anyCurrent(const auto& registry, auto question, const auto&... arguments) {
    return std::ranges::any_of(registry.current,
                               [&](const auto& entry) { return (entry.second->*question)(arguments...); });
}

}  // namespace

// Floors don't add up, the strictest one counts: 3 from a bidding pool and 5 from a bound price
// give 5. The result is 0 when no action has a floor for the unit, and never negative.
float AdRule::getBoundPrice(AdShowType showType, AdType adType, const std::string& adId) const {
    float highest = 0;
    for (const auto& [space, action] : _biddingPools.current)
        highest = std::max(highest, action->getBoundPrice(adType, adId));
    for (const auto& [space, action] : _boundPrices.current)
        highest = std::max(highest, action->getBoundPrice(showType, adType, adId));
    return highest;
}

// One objection is enough. If two bidding pools both name this ad type, a unit has to be among the
// levels of both, or the other one bans it.
bool AdRule::stopPreload(AdShowType showType, AdType adType, const std::string& adId) const {
    return anyCurrent(_biddingPools, &AdBiddingPoolAction::isBanAdId, adType, adId) ||
           anyCurrent(_stopPreloads, &AdStopPreloadAction::isStopPreload, showType, adType, adId);
}

// Asks about the format as a whole, so page, ad type and unit are passed as blanks. A stop-preload
// rule that answers yes to these blanks stops showing too, not just loading.
bool AdRule::adShowTypeStopShow(AdShowType showType) const {
    return isShowPausePage(showType, "") ||
           anyCurrent(_stopPreloads, &AdStopPreloadAction::isStopPreload, showType, AdType::AdType_Unknown, "");
}

bool AdRule::isShowPausePage(AdShowType showType, const std::string& page) const {
    return anyCurrent(_pauseShows, &AdPauseShowAction::isShowPaused, showType, page);
}

// Goes to the shared ladder itself and not to the actions, so the levels and bans of "BiddingPool"
// play no part here.
std::string AdRule::getBiddingPoolAdId(AdType adType, float price) const {
    return _biddingPool->getAdId(adType, price);
}

// Without a set-piece action the result is a default one, whose `isValid` is false. Callers can
// tell this from a rule that chose no layers, which is valid with an empty list.
AdSetPieceResult AdRule::getSetPieceResult(AdShowType showType) const {
    return _legacy.setPiece ? _legacy.setPiece->getSetPieceResult(showType) : AdSetPieceResult();
}

AdSetPieceResult AdRule::getSetPieceResult(AdShowType showType, const Texts* adIds) const {
    return _legacy.setPiece ? _legacy.setPiece->getSetPieceResult(showType, adIds) : AdSetPieceResult();
}

Texts AdRule::getSetPieceAdIdList(AdShowType showType) const {
    return _legacy.setPiece ? _legacy.setPiece->getAdIdList(showType) : Texts();
}

// Null means that there is no user group action, or that the action itself returned null.
const UserGroupConfig* AdRule::getUserGroupResult(AdShowType showType) const {
    return _legacy.userGroup ? _legacy.userGroup->getUserGroupResult(showType) : nullptr;
}

Texts AdRule::getUserGroupAdIdList(AdShowType showType) const {
    return _legacy.userGroup ? _legacy.userGroup->getAdIdList(showType) : Texts();
}

// The action of the caller's own space comes first. If there is none, or it has no plan for this
// format, the first other action that has one stands in. The pointer leads into the action's own
// config, so it must not be kept longer than that action.
const CombinationStrategyConfig* AdRule::getCombinationStrategyConfig(AdShowType showType,
                                                                      const std::string& space) const {
    if (const auto own = _combinations.current.find(space); own != _combinations.current.end())
        if (const auto* config = own->second->getCombinationStrategyConfig(showType)) return config;
    for (const auto& [other, action] : _combinations.current)
        if (const auto* config = action->getCombinationStrategyConfig(showType)) return config;
    return nullptr;
}

std::string AdRule::getGroupName() const {
    return _legacy.group ? _legacy.group->getName() : "";
}

// Each name is followed by a comma, the last one too: the sets a and b give "a,b,". Without a
// group the text is empty.
std::string AdRule::getRuleSetNameStr() const {
    std::string names;
    for (const std::string& name : _legacy.group ? _legacy.group->getRuleSets() : Texts()) names += name + ",";
    return names;
}

// Keyed by space, with the group's name as the value. A space without an active group has no
// entry.
std::map<std::string, std::string> AdRule::getActiveGroupsByNamespace() const {
    std::map<std::string, std::string> names;
    for (const auto& [space, group] : _activeGroups) names[space] = group->getName();
    return names;
}

}  // namespace ad
