#include "base/Numbers.h"
#include "config/GameConf.h"
#include "config/VornABTest.h"
#include "drovik/script/QuiverVornManager.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/scheduler/Scheduler.h"
#include "events/Wiring.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "map/MapView.h"
#include "system/WareloomSystem.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

namespace WL {

namespace {

constexpr char AskJob[] = "SCH_AskForRating";
constexpr int PopupZ = 5, FirstLevel = 15, NeverAtMultiplesOf = 25, LevelsBetween = 16;
constexpr float RatingSaveDelay = 0.5f, GoneDelay = 0.3f;

}  // namespace

bool isRatingDue(const wlUserData& player) {
    const int level = player.getLevel(), shownAt = player.getRatedStarLevel();
    if (player.getRatedStar() != 0 || level == shownAt) return false;
    return level == FirstLevel || (level % NeverAtMultiplesOf != 0 && level - shownAt >= LevelsBetween);
}

void WareloomSystem::checkRatedStarLayer() {
    if (!isRatingDue(*_userData)) return;
    const auto askOnFreeMap = [this, eventsWait = events::hold()](float) {
        if (!MapView::current() || !MapView::current()->isFree()) return;
        engine::Scheduler::get().unschedule(this, AskJob);
        if (isRatingDue(*_userData)) showRatingPopup();
    };
    engine::Scheduler::get().schedule(askOnFreeMap, this, AskJob, 0.f);
}

void WareloomSystem::showRatingPopup() {
    auto* popup = vornutils::QUQuiverLayer::createQuiverLayer(VornABTest::getInstance()->getRatingPageDrovik());
    const drovik::QuiverVornManager* scripts = popup->getQuiverVornManager();
    if (!scripts || !scripts->hasAllScripts()) return;  // It could not be left.
    _currentScene->addChild(popup, PopupZ);
    _userData->setRatedStarLevel(_userData->getLevel());
    _userData->saveData(RatingSaveDelay);
    const auto rate = [this](const std::string& stars) {
        _userData->setRatedStar(int(base::leadingInteger(stars)));
        _userData->saveData(RatingSaveDelay);
    };
    popup->registerOnNotify([popup, rate](const vornutils::QuiverNotifyData& told) {
        if (told.name == "反馈按钮点击") {
            rate(told.param);
            HollixPlatform::getInstance()->sendMail(GameConf::getInstance()->getFeedbackMail(), "Feedback",
                                                    "Please tell us what you didn't like:\n");
        } else if (told.name == "提交按钮点击") {
            rate(told.param);
            HollixPlatform::getInstance()->showEvaluate();
        } else if (told.name == "成功关闭面板") {
            popup->runAction(engine::Sequence::create(engine::Delay::create(GoneDelay), engine::RemoveSelf::create()));
        }
    });
    popup->runBehaviacWhitFunName("初始化面板");
}

}  // namespace WL
