#include "ActivityLib/StepGames/StepsDetailPage.h"

#include "ActivityLib/StepGames/StepRewardListPage.h"
#include "base/Log.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "vorn_utils/QCore/texts/Texts.h"

namespace actlib {

void StepsDetailPage::showAt(engine::Node* parent) {
    for (const std::string& file : vornutils::parseAsStringList(runtime->conf->text("resources", "readAhead"), ","))
        if (!file.empty()) readAhead(file);
    ALBaseDetailPage::showAt(parent);
    if (hasLostScene(layer.get())) closeFor("inner scene to play with");  // the guide could never be finished
}

void StepsDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseDetailPage::onNotifyDevelopment(told);
    if (told.name == "开始退出" && userCanInput()) askToLeave();
    if (told.name == "退出完成") closed();
    if (told.name == "显示奖励物列表" && !isClosing()) StepRewardListPage::create(runtime);
}

Page* StepsDetailPage::addScene(std::string_view key, int z, Page::NotifyCallback handler) {
    if (handler) handler = guarded(this, std::move(handler));
    Page* part = addPart(runtime->conf->getPageResName(key), layer.get(), std::move(handler));
    if (part) part->setLocalZOrder(z);
    return part;
}

// ---- The ways out

void StepsDetailPage::askToLeave() {
    if (game().areAllStepsDone()) return exitBy(game().owesSettlement() ? Exit::WithSettlement : Exit::RoundEnds);
    if (!runtime->isRoundTimeout()) return exitBy(Exit::RoundGoesOn);
    if (game().tokens() > 0) return showRetentionPage();
    exitBy(Exit::RoundEnds);
}

void StepsDetailPage::exitBy(Exit exit) {
    if (!beginClosing()) return;
    leave(exit);
    if (!scene().play("退出")) closed();
}

void StepsDetailPage::showRetentionPage() {
    if (_retentionLayer) return;
    _retentionLayer = addScene("retentionPage", 1001, [this](const QuiverNotifyData& told) {
        if (told.name != "点击退出" && told.name != "点击保留") return;
        _retentionLayer->registerOnNotify(nullptr);
        std::exchange(_retentionLayer, nullptr)->removeFromParent();
        if (told.name == "点击退出") exitBy(Exit::RoundEnds);
    });
    // Nothing is forfeited unasked.
    if (!_retentionLayer) return exitBy(Exit::RoundGoesOn);
    SceneHandle(_retentionLayer.get()).set("P-resGot", game().tokens()).play("初始化");
}

void StepsDetailPage::closeFor(const char* lack) {
    base::log::warning("events", "The scene \"%s\" has no %s.", runtime->getDetailPageResName().c_str(), lack);
    if (beginClosing()) later(0, [this] { closed(); });
}

// ---- The guide

bool StepsDetailPage::openGuide(Page::NotifyCallback handler) {
    if (_guideLayer) return false;
    _guideLayer = addScene("newUserPage", 1000, std::move(handler));
    if (!_guideLayer) endGuide();
    return bool(_guideLayer);
}

void StepsDetailPage::endGuide() {
    game().progress().setIsNewUser(false);
    const engine::WeakPtr<Page> layer = std::exchange(_guideLayer, nullptr);
    if (!layer) return;
    layer->registerOnNotify(nullptr);
    if (!SceneHandle(layer.get()).play("结束")) return layer->removeFromParent();
    layer->runAction(engine::Sequence::create(engine::Delay::create(0.2f), engine::RemoveSelf::create()));
}

}  // namespace actlib
