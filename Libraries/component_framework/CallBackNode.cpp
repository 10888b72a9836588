#include "component_framework/CallBackNode.h"

#include "base/Log.h"
#include "component_framework/ObjectPool.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"

namespace ririr {

namespace {

constexpr char Key[] = "update";

engine::Scheduler& scheduler() {
    return engine::Director::get().getScheduler();
}

}  // namespace

CallBackNode* addCallBack(std::function<void()> callback, float delay) {
    auto& pool = ObjectPoolManager::getInstance().getObjectPool<CallBackNode>();
    const auto node = engine::RefPtr<CallBackNode>::adopt(pool.acquireObject());
    node->_callback = std::move(callback);
    scheduler().scheduleOnce([node](float) { node->update(); }, node.get(), Key, delay);
    return node.get();
}

CallBackNode* CallBackNode::setDebugLog(const std::string& text) {
    _debugText = text;
    return this;
}

void CallBackNode::update() {
    const auto callback = std::exchange(_callback, nullptr);
    if (callback) {
        base::log::debug("CallBackNode", "[CallBackNode] %s", _debugText.c_str());
        _debugText.clear();
        callback();
    }
    putBack();
}

void CallBackNode::stopCallBack() {
    if (!scheduler().isScheduled(this, Key)) return;
    _callback = nullptr;
    _debugText.clear();
    putBack();
    scheduler().unschedule(this, Key);
}

/// The pool's count is another than that of the scheduled job, which ends with it.
void CallBackNode::putBack() {
    retain();
    wlCom_release2Cache(this);
}

}  // namespace ririr
