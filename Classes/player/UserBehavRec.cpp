#include "player/UserBehavRec.h"

#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace WL {

void UserBehavRec::recordAction(int id, const std::string& detail) {
    if (_startTime <= 0) _startTime = HollixTool::getInstance()->getCurTimeSec();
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

int UserBehavRec::getDuration() const {
    return _startTime <= 0 ? 0 : HollixTool::getInstance()->getCurTimeSec() - _startTime;
}

void UserBehavRec::clear() {
    _actions.clear();
    _startTime = 0;
}

}  // namespace WL
