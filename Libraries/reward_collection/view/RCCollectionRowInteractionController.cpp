#include "reward_collection/view/RCCollectionRowInteractionController.h"

#include <climits>

#include "base/Clock.h"
#include "base/Numbers.h"

namespace rc {

using Controller = RCCollectionRowInteractionController;

namespace {

constexpr std::string_view CardNames[] = {"展示关卡1", "展示关卡2"};
constexpr int64_t QuietMs = 200;

int64_t nowMs() {
    return int64_t(base::clock::monotonicSeconds() * 1000);
}

}  // namespace

void Controller::recordScrollOccurred() {
    _lastScrollMs = nowMs();
}

bool Controller::shouldSuppressCardClick() const {
    return _lastScrollMs && nowMs() - *_lastScrollMs <= QuietMs;
}

int Controller::resolveRowItemIndex(const drovik::UpdateSubQuiverVarsNotifyData& asked) {
    const auto* name = std::ranges::find(CardNames, asked.displayName);
    return name == std::end(CardNames) ? -1 : int(name - CardNames);
}

int Controller::resolveLevelFromRowNotify(const vornutils::QuiverNotifyData& told,
                                          const std::vector<RCViewRowItemData>& items,
                                          const RCCollectionRowBuildData::Managers& managersByLevel) {
    if (const int64_t level = base::leadingInteger(told.param); level > 0)
        return int(std::min<int64_t>(level, INT_MAX));
    for (size_t i = 0; i < std::min(items.size(), std::size(CardNames)); ++i)
        if (told.param.find(CardNames[i]) != std::string::npos) return items[i].level;
    for (const auto& [level, manager] : managersByLevel)
        if (told.manager && manager == told.manager) return level;
    return items.empty() ? -1 : items.front().level;
}

}  // namespace rc
