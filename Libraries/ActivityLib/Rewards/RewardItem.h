#pragma once

#include <string>
#include <utility>
#include <vector>

namespace actlib {

/// Names of rewards, each with its amount: a number, or a duration such as "1h30m".
using RewardList = std::vector<std::pair<std::string, std::string>>;

/// A reward as an event's file tells it: one thing, or a box of several.
struct ALRewardItem {
    std::string name;
    std::string style;
    std::string count;
    RewardList content;

    /// What the player gets: the box's contents, or the item itself. Empty for an empty item.
    RewardList contents() const {
        if (!content.empty() || name.empty()) return content;
        return {{name, count}};
    }
};

/// One reward with its picture.
struct RewardItem {
    std::string name;
    std::string png;
    std::string plist;
    std::string count;

    bool isCoin() const { return name == "coin"; }
};
using BoxItemInTips = RewardItem;

}  // namespace actlib
