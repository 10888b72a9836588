#include "ActivityLib/TilePass/TPConf.h"

#include <algorithm>

#include "vorn_utils/QCore/texts/Texts.h"

namespace actlib {

TPConf::TPConf(vornutils::BaseConf* file) : ALBaseConf(file) {
    if (const std::string& costs = text("steps", "res_cnts"); !costs.empty())
        _resCnts = vornutils::parseAsIntList(costs);
    _steelSafe = {number("steps", "steelsafe:capacity"), number("steps", "steelsafe:keys_each_step"),
                  number("steps", "steelsafe:coins_each_step")};
}

std::string TPConf::findFault() const {
    const int steps = int(_resCnts.size());
    if (steps < 2 || steps > MostSteps) return "res_cnts";
    if (getTotalSteps() != steps) return "total";
    if (_steelSafe.capacity < 1) return "capacity";
    return _steelSafe.keysEachStep < 1 ? "keys_each_step" : "";
}

StepParams4TP TPConf::getStepParamsAt(int step, bool isFree) const {
    const std::string group = (isFree ? "free:step_" : "pass:step_") + std::to_string(step);
    const ALRewardItem item = readReward("steps", group, BoxBy::Style);
    return {item.name, item.style, item.count, item.content};
}

const std::string& TPConf::getTip(bool isFree, bool isLocked, bool) const {
    if (isFree) return text("tips", isLocked ? "free:locked" : "free:claimed");
    return text("tips", isLocked ? "pass.activated:locked" : "pass.activated:unlocked");
}

int TPConf::costOf(int step) const {
    if (step < 1) return 0;
    return isSafeRound(step) ? _steelSafe.keysEachStep : _resCnts[size_t(step - 1)];
}

PassPosition TPConf::walk(int keys) const {
    int step = 1;
    for (; !isSafeRound(step) && keys >= costOf(step); ++step) keys -= costOf(step);
    if (!isSafeRound(step) || costOf(step) < 1) return {step - 1, step, keys};
    return {step - 1, step + keys / costOf(step), keys % costOf(step)};
}

int TPConf::coinsBetween(int from, int to) const {
    return std::max(to - std::max(from, int(_resCnts.size())), 0) * _steelSafe.coinsEachStep;
}

}  // namespace actlib
