#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "system/WareloomSystem.h"

namespace WL {

namespace {

struct RewardKey {
    const char* key;
    StoryRewardType type;
};

constexpr RewardKey rewardKeys[] = {
    {"金币", StoryRewardType::Coin},
    {"箱子", StoryRewardType::Box},
    {"闹钟", StoryRewardType::AlarmClock},
    {"刷新", StoryRewardType::Refresh},
    {"魔棒", StoryRewardType::MagicBar},
    {"锤子", StoryRewardType::Hammer},
    {"普通卡包", StoryRewardType::OrdinaryCardPack},
    {"高级卡包", StoryRewardType::AdvancedCardPack},
    {"超级卡牌书", StoryRewardType::SuperCardPack},
};

}  // namespace

void WareloomSystem::addReward(int type, int, int) {
    engine::Director::get().getEventDispatcher().dispatchCustomEvent("wl_KEevent_Change_UseData", &type);
}

OneStoryInfo WareloomSystem::getOneStoryInfo(int index) const {
    if (_stories.empty()) return {};
    return index >= 0 && size_t(index) < _stories.size() ? _stories[size_t(index)] : _stories.front();
}

void WareloomSystem::initOneStoryInfoByJson(OneStoryInfo& info, const json::Value& story, const json::Value& rewards) {
    info = {"Wareloom_UI.plist",
            story["background"].asText(),
            story["character"].asText(),
            story["drovikName"].asText(),
            "unlock",
            "lock",
            {}};
    for (const auto& [name, count] : rewards.asObject()) {
        const auto* found = std::ranges::find(rewardKeys, name, &RewardKey::key);
        if (found != std::end(rewardKeys)) info.rewards.emplace_back(found->type, count.asInt());
    }
}

}  // namespace WL
