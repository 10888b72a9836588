#include "ActivityLib/Lava/LavaCtlRuntime.h"

#include "ActivityLib/Base/ALBaseEntry.h"
#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Bots/Opponents.h"
#include "ActivityLib/Lava/LavaCtlDetailPage.h"
#include "ActivityLib/Lava/LavaPace.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/Sprite.h"
#include "vorn_utils/QCore/Draws.h"

namespace actlib {

namespace {

constexpr int ShortestRestOfCycle = 3600;
constexpr float OwnFaceSize = 226;
/// Of the page that finds the players, which stays behind the race until that covers it.
constexpr float ClosingTime = 0.3f, RaceComes = 0.2f;

void showFace(engine::Sprite& sprite, ALBaseDelegate& game, int pictureId) {
    engine::SpriteFrameCache::get().addSheet(game.getPicturesPlist(0));
    sprite.setSpriteFrame(game.getPictureName(pictureId));
}

}  // namespace

void LavaCtlRuntime::doAfterInit() {
    ALBaseRuntime::doAfterInit();
    if (userData->isFailed() && !closeCycle()) active = true;
}

void LavaCtlRuntime::endRound(int64_t time) {
    ALBaseRuntime::endRound(time);
    if (!closeCycle()) {
        const int64_t sinceEnd = time != 0 ? getTimeNow() - time : 0;
        if (getSecondsLeftInCycle() + sinceEnd >= ShortestRestOfCycle) return;
        endCycle(userData->getTSEndedLastTime());
    }
    system->removeEntry();
}

// ---- The field

int LavaCtlRuntime::countBotsFrom(int stage) const {
    return int(std::ranges::count_if(opponentsOf(*this), [=](const ALBotData& bot) { return bot.score >= stage; }));
}

void LavaCtlRuntime::updateBots2NextStage() {
    const int stage = race().getCurrentStage(), now = int(getTimeNow());
    const int since = stage == 1 ? race().getTSActivated() : race().getTS4LastProgress();
    race().setTS4LastProgress(now);
    if (!bots) return;

    const int followers = drawFollowers(
        {stage, now - since, countBotsFrom(stage - 1), stage == conf->getStagesCnt(), delegate->getMaxLvId()});
    const auto field = opponentsOf(*this);
    for (ALBotData& bot : field.first(std::min(size_t(followers), field.size()))) bot.score = stage;
    bots->saveBots();
}

// ---- Pages

void LavaCtlRuntime::showStartupPage(Continuation done) {
    if (userData->isFailed() && isInRoundCooldown()) return showCooldown4Failure(std::move(done));
    ALBaseRuntime::showStartupPage(std::move(done));
}

void LavaCtlRuntime::showCooldown4Failure(Continuation done) {
    const auto bind = [this](const QuiverNotifyData& told) {
        if (told.name == "绑定倒计时")
            showCountdown(told.node, this, [this] { return std::max(0, int(endOfCooldown() - getTimeNow())); });
    };
    Page* page = openClosable(conf->getPageResName("failurePage"), 0, std::move(done), guarded(this, bind));
    if (page) page->runBehaviacWhitFunName("初始化");
    playSound("Common_popup");
}

void LavaCtlRuntime::showDetailPage(Continuation done) {
    if (race().isFindingPageShowed()) return open(LavaCtlDetailPage::create(), std::move(done));
    showUserFindingPage(guarded(this, [this, done] { open(LavaCtlDetailPage::create(), done); }));
    race().setFindingPageShowed();
    if (entry) entry->refresh();
}

void LavaCtlRuntime::showUserFindingPage(Continuation done) {
    const auto bind = [this](const QuiverNotifyData& told) {
        auto* face = dynamic_cast<engine::Sprite*>(told.node);
        const auto field = opponentsOf(*this);
        if (face && told.name == "绑定当前玩家") {
            showFace(*face, *delegate, delegate->getUserPictureId());
            face->setScale(face->getScaleX() * OwnFaceSize / float(std::max(1, delegate->getUserPictureSize())));
        } else if (face && told.name == "绑定玩家" && !field.empty()) {
            showFace(*face, *delegate, field[size_t(vornutils::randomInt(0, int(field.size()) - 1))].pictureId);
        }
    };
    Page* page = openPage(conf->getPageResName("findingPage"), nullptr);
    if (!page) return run(done);
    page->registerOnNotify(guarded(this, [=](const QuiverNotifyData& told) {
        if (told.name != "点击关闭") return bind(told);
        page->registerOnNotify(nullptr);
        after(ClosingTime, page, done);
        after(ClosingTime + RaceComes, page, [page] { page->removeFromParent(); });
    }));
    page->runBehaviacWhitFunName("初始化");
}

}  // namespace actlib
