// What starts the trees of a scene by itself: clicks on its buttons and messages.
#include "drovik/script/QuiverVornManager.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "engine/widgets/Control.h"

namespace drovik {
namespace {

constexpr const char* MessageEvent = "__qsm_quiverVornManager__event__sys";

}  // namespace

void QuiverVornManager::onResolveVORNControlQuiver(engine::Ref*, Text, Text key, engine::Node* node) {
    auto* control = dynamic_cast<engine::Control*>(node);
    if (!control) return;
    // onButtonClick finds the entry again by the sender's address. The root is not held strongly,
    // because it holds this manager and the two would keep each other alive.
    _buttons[control] = {control, control == getRootNode() ? nullptr : control, key};
    // The callback captures a bare this, so releaseButtons has to take it off before the manager
    // is gone.
    control->addTarget(
        this, [this](engine::Ref* sender, int events) { onButtonClick(sender, events); }, engine::TouchUpInside);
}

void QuiverVornManager::releaseButtons() {
    constexpr int AnyTouch = 255;
    // The weak link is tested here, since the root has no strong one and may already have died.
    for (const auto& [sender, button] : _buttons)
        if (button.control) button.control->removeTarget(this, AnyTouch);
    _buttons.clear();
}

void QuiverVornManager::onButtonClick(engine::Ref* sender, int events) {
    const auto button = _buttons.find(sender);
    if (button == _buttons.end()) return;
    // The started tree may take this scene away, and the loop below still reads _rootList.
    const engine::RefPtr<QuiverVornManager> alive(this);
    // Copied, because a tree that changes _buttons could leave the iterator dangling.
    const std::string key = button->second.key;
    runBehaviacWhitButtonClick(key);
    // A tree may change the list, or take enclosing scenes away.
    for (size_t i = 0; i < _rootList.size(); ++i) {
        // The strong reference keeps the enclosing scene's manager alive while its tree runs; one
        // that has already died is skipped.
        const engine::RefPtr<QuiverVornManager> manager(_rootList[i].manager.get());
        if (manager) manager->onClickSubVornButton(sender, events, _rootList[i].path, key);
    }
}

void QuiverVornManager::onClickSubVornButton(engine::Ref*, int, Text path, Text key) {
    // With path "a::b" and key "ok" the enclosing scene looks up "a::b::ok" among its "btn" trees.
    runBehaviacWhitButtonClick(path + "::" + key);
}

void QuiverVornManager::runBehaviacWhitButtonClick(const std::string& key) {
    if (const std::string* tree = findTree("btn", key)) runBehaviacTree(*tree);
}

void QuiverVornManager::listenToMessages() {
    _messageListener = engine::CustomListener::create(MessageEvent, [this](engine::CustomEvent* event) {
        // The user data points to the local record in messageSend, so it is good only during the
        // dispatch and the pointer must not be kept.
        const auto record = *static_cast<const engine::Value::Map*>(event->getUserData());
        runBehaviacWhitMsg(record);
    });
    // The callback captures a bare this too; the destructor removes the listener.
    engine::Director::get().getEventDispatcher().addListener(_messageListener.get(), getRootNode());
}

void QuiverVornManager::messageSend(const std::string& key, const std::string& value) {
    engine::Value::Map record{{"messageKey", key}, {"messageValue", value}};
    engine::Director::get().getEventDispatcher().dispatchCustomEvent(MessageEvent, &record);
}

void QuiverVornManager::runBehaviacWhitMsg(const engine::Value::Map& record) {
    const auto key = record.find("messageKey"), value = record.find("messageValue");
    if (key == record.end() || value == record.end()) return;
    // The value reaches the tree as a text variable: messageSend("open", "3") starts the "msg"
    // tree named "open" with 消息参数 set to "3".
    if (const std::string* tree = findTree("msg", key->second.asString()))
        runBehaviacTree(*tree, {}, {{"消息参数", value->second.asString()}});
}

}  // namespace drovik
