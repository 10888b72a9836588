#include "hollix_sdk/HolliXClass/statistics/GTUser.h"

#include "base/Log.h"

namespace gtuser2 {

GTUser* GTUser::getInstance() {
    static GTUser user;
    return &user;
}

void GTUser::updatePropNum(int source, int kind, int amount, int level, const std::map<int, int>&, int, int) {
    base::log::info("sdk", "item %d: %d from %d in level %d", kind, amount, source, level);
}

void GTUser::updateCustomIntDic(int id, int value, bool) {
    base::log::info("sdk", "number %d of the player: %d", id, value);
}

void GTUser::customInt(int position, int value) {
    base::log::info("sdk", "number %d of the player: %d", position, value);
}

void GTUser::userGotGem(int amount) {
    base::log::info("sdk", "%d coins", amount);
}

}  // namespace gtuser2
