#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

#include <atomic>

#include "base/Md5.h"
#include "engine/events/EventDispatcher.h"
#include "engine/nodes/Node.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/tools/Codecs.h"

namespace {

constexpr float DesignHeight = 1136;
constexpr int ScarceMegabytes = 300;

std::atomic<bool> isLogging = false;

}  // namespace

HollixTool* HollixTool::getInstance() {
    static auto* tool = new HollixTool;
    return tool;
}

void HollixTool::SetLogMode(bool on) {
    isLogging = on;
}

bool HollixTool::IsLogMode() {
    return isLogging;
}

// ---- Codes

std::string HollixTool::compress(const std::string& text) {
    return hollix::compress(text);
}

std::string HollixTool::decompress(const std::string& code) {
    return hollix::decompress(code);
}

std::string HollixTool::encrypt(const std::string& text) {
    return hollix::scramble(text, "abcdefghijklmnopqrstuvwxyz0123456789");
}

std::string HollixTool::decrypt(const std::string& code) {
    return hollix::unscramble(code);
}

std::string HollixTool::getMD5(const std::string& text) {
    return text.empty() ? "" : base::md5(text);
}

// ---- The screen and the phone

void HollixTool::smartScaleHeightNoContentSize(engine::Node* node) {
    const float factor = engine::Director::get().getVisibleSize().height / DesignHeight;
    if (node && factor < 1) node->setScale(node->getScaleX() - (1 - factor));
}

void HollixTool::swallowTouches(engine::Node* node) {
    if (!node) return;
    auto* listener = engine::TouchListener::create();
    listener->onTouchBegan = [](auto*, auto*) { return true; };
    listener->setSwallowTouches(true);
    engine::EventDispatcher::get().addListener(listener, node);
}

void HollixTool::openHollixCpiUrl() {
    const std::string address = HollixAppConfig::getInstance()->getHostAddress("web_site");
    if (!address.empty()) engine::Application::openURL(address);
}

std::string HollixTool::getCurrentLanguageCode() {
    return engine::Application::getCurrentLanguageCode().substr(0, 2);
}

bool HollixTool::isMemorySafe() {
    const int available = HollixPlatform::getAvailableMemory();
    return available < 1 || available > ScarceMegabytes;
}
