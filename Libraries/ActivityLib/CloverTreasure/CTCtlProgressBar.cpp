#include "ActivityLib/CloverTreasure/CTCtlProgressBar.h"

#include "ActivityLib/Base/values/Counting.h"
#include "engine/actions/Changes.h"

namespace actlib {

using namespace engine;
using drovik::QuiverVornManager;

namespace {

constexpr char CountJob[] = "updateNumbers1";
constexpr float CountSeconds = 0.48f, FillSeconds = 0.5f, RunSeconds = 0.51f;

}  // namespace

CTCtlProgressBar* CTCtlProgressBar::create(QuiverVornManager* manager, CTTreasureConf* conf, CTUserData* userData) {
    auto* bar = new CTCtlProgressBar;
    bar->init(manager, conf, userData);
    return bar;
}

bool CTCtlProgressBar::init(QuiverVornManager* manager, CTTreasureConf* conf, CTUserData* userData) {
    _manager = manager;
    _conf = conf;
    _userData = userData;
    return true;
}

void CTCtlProgressBar::setProgressData(float topbarStart, float topbarLength, float uiStart, float uiLength) {
    _topBar.start = topbarStart;
    _topBar.length = topbarLength;
    _page.start = uiStart;
    _page.length = uiLength;
}

// ---- The scene

void CTCtlProgressBar::doOwnInit(bool topBarLayout, int step, int progress) {
    _topBarLayout = topBarLayout;
    listen();
    setTaskPicture(_manager.get());
    play("本地初始化");
    _reward =
        RefPtr<CTCtlRewardItem>::adopt(CTCtlRewardItem::create(_rewardManager.get(), _conf.get(), _userData.get()));
    _reward->setStepIdx(std::min(step, _conf->getTotalSteps()));
    _reward->doOwnInit();
    updateProgress(step, progress, false, nullptr);
}

void CTCtlProgressBar::setTaskPicture(QuiverVornManager* manager) const {
    if (!manager) return;
    manager->setCoderDataVar("P-spTaskResName", _conf->getPageResName("collectResPng"));
    manager->setCoderDataVar("P-spTaskResPlistName", _conf->getPageResName("collectResPlist"));
}

void CTCtlProgressBar::hear(const QuiverNotifyData& told) {
    if (told.name == "绑定任务") {
        _taskNode = told.node;
        setTaskPicture(told.manager);
        told.manager->runBehaviacWhitFunName("刷新图片");
    }
    if (told.name == "绑定奖励") _rewardManager = told.manager;
    if (told.name == "绑定nd4LabelAction") _labelNode = told.node;

    Layout* meant = told.param == "topbar" ? &_topBar : told.param == "ui" ? &_page : nullptr;
    if (!meant) return;
    if (told.name == "绑定progressPngUp") meant->upper = told.node;
    if (told.name == "绑定progressPngDown") meant->lower = told.node;
    if (told.name == "绑定progressNd4Action") meant->action = told.node;
}

Vec2 CTCtlProgressBar::getPos4TaskNode() const {
    return _taskNode ? _taskNode->getPositionIn(nullptr) : Vec2();
}

// ---- The fill

void CTCtlProgressBar::updateProgress(int step, int count, bool animated, Continuation done) {
    const int total = _conf->getTotalSteps(), needed = _conf->getCount(std::min(step, total));
    if (step > total) count = needed;
    const float x = layout().start + layout().length * std::min(percentOf(count, needed), 100.f) / 100;
    const bool moves = animated && layout().action;
    for (Node* picture : {layout().upper.get(), layout().lower.get()}) {
        if (picture && moves) picture->runAction(MoveTo::create(FillSeconds, {x, picture->getPosition().y}));
        if (picture && !moves) picture->setPositionX(x);
    }
    if (!moves) showCount(count, needed);
    if (!animated) return;

    const Continuation end = guarded(this, [=, this] {
        if (count >= needed) return passStep(step, done);
        play("进度条变暗");
        run(done);
    });
    if (!moves) return end();
    play("进度条增长");
    countUp(_labelNode.get(), CountJob, _shownCount, count, CountSeconds,
            guarded(this, [this, needed](int now) { showCount(now, needed); }));
    after(RunSeconds, layout().action.get(), end);
}

void CTCtlProgressBar::showCount(int count, int needed) {
    _shownCount = count;
    set("P-tCntTotal", needed);
    set("P-tCntFinished", count);
    play("更新进度");
}

void CTCtlProgressBar::passStep(int step, const Continuation& done) {
    if (!_reward) return run(done);
    _reward->goOut(guarded(this, [=, this] {
        if (step < _conf->getTotalSteps()) {
            _reward->setStepIdx(step + 1);
            _reward->goIn();
            if (_labelNode) _labelNode->unschedule(CountJob);
            updateProgress(step + 1, 0, false, nullptr);
            play("进度条变暗");
        }
        run(done);
    }));
}

void CTCtlProgressBar::stop() {
    for (Node* node : {layout().upper.get(), layout().lower.get(), layout().action.get()})
        if (node) node->stopAllActions();
    if (_labelNode) _labelNode->unschedule(CountJob);
    if (_reward) _reward->stop();
}

void CTCtlProgressBar::jumpTo(int step, int count) {
    if (!_reward) return;
    stop();
    _reward->setStepIdx(std::min(step, _conf->getTotalSteps()));
    _reward->refresh();
    updateProgress(step, count, false, nullptr);
    play("进度条变暗");
}

}  // namespace actlib
