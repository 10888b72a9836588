#include "player/UserBehavRec.h"

namespace WL {

void UserBehavRec::recordAction(int id, const std::string& detail) {
    if (!_start) _start = base::clock::Moment::now();
    _actions.push_back({id, getDuration(), detail});
}

void UserBehavRec::pushBackAction(int id, const std::vector<int>& values) {
    std::string detail;
    for (const int value : values) detail += (detail.empty() ? "" : "|") + std::to_string(value);
    recordAction(id, detail);
}

std::string UserBehavRec::serializeActions() const {
    std::string text = "v4:game,";
    for (const Action& action : _actions)
        text += std::to_string(action.elapsedSec) + ":" + std::to_string(action.actionId) + ":" + action.detail + ",";
    return text;
}

void UserBehavRec::clear() {
    _actions.clear();
    _start.reset();
}

}  // namespace WL
