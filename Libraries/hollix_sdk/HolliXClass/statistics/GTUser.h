#pragma once

#include <map>

namespace gtuser2 {

/// Stand-in: what the game knows of its player, for the maker's own statistics.
class GTUser {
public:
    static GTUser* getInstance();

    void setup(int userGroup) {}
    void onPause() {}
    void onResume() {}

    /// The player gained or spent something; where, of which kind, how much, and in which level.
    void updatePropNum(int source, int kind, int amount, int level, const std::map<int, int>& items, int a, int b);
    void updateCustomIntDic(int id, int value, bool flag);
    void customInt(int position, int value);
    void userGotGem(int amount);
};

}  // namespace gtuser2
