#include "ActivityLib/Base/pages/Pages.h"

#include "ActivityLib/Base/values/EventFile.h"
#include "base/Log.h"
#include "drovik/reader/LostScene.h"
#include "drovik/timeline/DrovikAnim.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "engine/stage/Vibrator.h"
#include "engine/text/Label.h"
#include "sound/VornWise.h"
#include "text/TakesText.h"
#include "vorn_utils/QCore/CtlAudioMgr.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"
#include "vorn_utils/QCore/time/Countdown.h"

namespace actlib {

using engine::Node, engine::Vec2;

namespace {

std::vector<engine::WeakPtr<Node>> pages;

bool hasAllParts(const drovik::QuiverVornManager& scripts) {
    const auto hasItsScene = [&](const auto& button) {
        const size_t end = button.first.rfind("::");
        QuiverErrorInfo ignored;
        return end == std::string::npos || scripts.getQuiverVornManagerByPath(button.first.substr(0, end), ignored);
    };
    const auto buttons = scripts.getTreeTypeNameMap().find("btn");
    const bool hasButtons =
        buttons == scripts.getTreeTypeNameMap().end() || std::ranges::all_of(buttons->second, hasItsScene);
    return hasButtons && scripts.hasAllScripts();
}

/// A script, a button or an inner scene that a page has lost may be its only way out.
bool isWhole(Page& page) {
    bool whole = page.getQuiverVornManager()->getRootNode()->getChildrenCount() > 0;
    vornutils::iterateNode(&page, [&](Node* node) {
        if (const auto* scripts = node->getAttachment<drovik::QuiverVornManager>())
            whole = whole && hasAllParts(*scripts);
    });
    return whole;
}

/// It hears nothing more.
void closeAfter(float seconds, Page* page, Continuation done) {
    page->registerOnNotify(nullptr);
    after(seconds, page, [page, done] {
        run(done);
        page->removeFromParent();
    });
}

}  // namespace

Page* addPart(const std::string& file, Node* parent, Page::NotifyCallback handler, drovik::NodeLoaderLibrary* library) {
    if (!parent) return nullptr;
    Page* part = Page::createQuiverLayer(file, library);
    if (!part->getQuiverVornManager()) {
        // The reader has named a scene that it couldn't read.
        if (part->getChildrenCount() > 0)
            base::log::warning("events", "The scene \"%s\" has no scripts.", file.c_str());
        return nullptr;
    }
    parent->addChild(part);
    part->registerOnNotify(std::move(handler));
    return part;
}

Page* addFlier(const std::string& file, Node* parent, Vec2 place, int z, const std::string& end, Continuation ended) {
    Page* flier = addPart(file, parent);
    if (!flier) return nullptr;
    flier->setPosition(place);
    flier->setLocalZOrder(z);
    flier->registerOnNotify([flier, end, ended](const QuiverNotifyData& told) {
        if (told.name != end) return;
        flier->registerOnNotify(nullptr);
        removeSoon(flier);
        run(ended);
    });
    return flier;
}

Page* openPage(const std::string& file, Page::NotifyCallback handler, Node* parent,
               drovik::NodeLoaderLibrary* library) {
    Page* page =
        addPart(file, parent ? parent : engine::Director::get().getRunningScene(), std::move(handler), library);
    if (!page) return nullptr;
    if (!isWhole(*page)) {
        base::log::warning("events", "The page \"%s\" has lost a part.", file.c_str());
        page->removeFromParent();
        return nullptr;
    }
    std::erase_if(pages, [](const auto& earlier) { return !earlier; });
    pages.emplace_back(page);
    return page;
}

Page* openClosable(const std::string& file, float closingTime, Continuation done, Page::NotifyCallback handler) {
    Page* page = openPage(file, nullptr);
    if (!page) {
        run(done);
        return nullptr;
    }
    page->registerOnNotify([=](const QuiverNotifyData& told) {
        if (told.name == "点击关闭")
            closeAfter(closingTime, page, done);
        else if (handler)
            handler(told);
    });
    return page;
}

Page* loadIcon(const EventFile& file, Page::NotifyCallback handler, Continuation shown) {
    Page* icon = Page::createQuiverLayer(file.getEntryResName());
    icon->setContentSize({});
    icon->setName(file.getKey4UserData());
    icon->registerOnNotify(std::move(handler));
    icon->registerOnEnter([icon, shown] {
        icon->registerOnEnter(nullptr);
        shown();
    });
    return icon;
}

bool hasLostScene(Node* page) {
    bool lost = false;
    vornutils::iterateNode(page, [&](Node* node) { lost = lost || node->getAttachment<drovik::LostScene>(); });
    return lost;
}

bool isAnyPageOpen() {
    return std::ranges::any_of(pages, [](const auto& page) { return page && page->isRunning(); });
}

void readAhead(const std::string& file) {
    if (file.ends_with(".bnk")) {
        if (VornWise* sounds = VornWise::getInstance()) sounds->retainBank(file.substr(0, file.rfind('.')), nullptr);
        return;
    }
    if (file.ends_with(".vornanim")) return void(drovik::DrovikAnim::createFromAnimFile(file));
    if (Page* scene = Page::createQuiverLayer(file); scene->getQuiverVornManager()) isWhole(*scene);
}

vornutils::QCoreLayer* readScene(const std::string& file) {
    return expectScene(vornutils::QCoreLayer::Layer(file), file);
}

vornutils::QCoreLayer* expectScene(vornutils::QCoreLayer* scene, const std::string& file) {
    if (!scene && !file.empty()) base::log::warning("events", "The scene \"%s\" can't be read.", file.c_str());
    return scene;
}

vornutils::QCoreLayer* playEffectScene(const std::string& file, const std::string& timeline, Node* parent) {
    auto* effect = parent ? readScene(file) : nullptr;
    if (!effect) return nullptr;
    parent->addChild(effect);
    effect->playAnimAndRemoveSelf(timeline);
    return effect;
}

void after(float seconds, Node* node, Continuation work) {
    node->runAction(engine::Sequence::create(engine::Delay::create(seconds), engine::Call::create(std::move(work))));
}

void playSound(const std::string& event) {
    vornutils::CtlAudioMgr::getInstance()->playEffect(event);
}

void vibrateClick() {
    engine::Vibrator::get().vibrate("click");
}

void vibrateLanding() {
    engine::Vibrator::get().vibrate(2, 160);
}

void showText(Node* node, const std::string& text) {
    if (auto* label = dynamic_cast<TakesText*>(node)) label->setString(text);
}

void showFraction(Node* label, int part, int whole) {
    showText(label, std::to_string(part) + "/" + std::to_string(whole));
}

void showCountdown(Node* node, engine::Ref* owner, std::function<int()> secondsLeft) {
    auto* label = dynamic_cast<engine::Label*>(node);
    if (!label) return;
    const auto source = [label, secondsLeft, weak = engine::WeakPtr<engine::Ref>(owner)] {
        if (!weak) return -1;
        const int seconds = secondsLeft();
        if (seconds < 0) label->setString(seconds == NotStarted ? "START" : "Finished");
        return seconds;
    };
    vornutils::showTimingInLable(label, source, true, true);
    source();  // the word stands there from the first frame on
}

}  // namespace actlib
