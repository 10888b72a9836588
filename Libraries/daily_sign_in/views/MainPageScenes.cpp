// What the scenes of the calendar page tell, and what they are told.

#include "base/Numbers.h"
#include "daily_sign_in/views/ActivityMainPage.h"

namespace dsi_activity {

using std::to_string;
using vornutils::runFunction, vornutils::setVariables;

bool ActivityMainPage::load(Scene& scene, const std::string& file, engine::Node* parent) {
    // The old scene goes even if the new one can't be loaded, so after false nothing is shown
    // here.
    scene.close();
    const auto fill = [this](const std::string& name, Scripts* inner) { fillSubScene(name, inner); };
    if (!parent || !scene.load(
                       file, [this](const Told& told) { hear(told); }, fill))
        return false;
    parent->addChild(scene.getLayer());
    return true;
}

void ActivityMainPage::hear(const Told& told) {
    // True if the notification has one of the names given.
    const auto is = [&](auto... names) { return ((told.name == names) || ...); };
    // A name that isn't listed is ignored. Some branches answer the scene that asks, through
    // told.manager, and must do so within this call; others report a click to the owner.
    if (is("更新日期状态")) {
        answerCell(told.manager);
    } else if (is("绑定节点")) {
        bind(told.param, told.node);
    } else if (is("设置年月")) {
        setYearAndMonth(told.manager);
    } else if (is("设置进度值")) {
        setProgress(told.manager);
    } else if (is("更新奖杯进度")) {
        setTrophyProgress(told.manager);
    } else if (is("点击日期选中按钮")) {
        _shown.selectedDay = int(base::leadingInteger(told.param));
        // Repaints the whole month, as the day selected before needs its own state back.
        _refreshCalendar(_shown);
    } else if (is("切换到上月按钮被点击")) {
        // Clicks during a switch are dropped. The owner is given the month being left, not the one
        // to go to.
        if (!_isSwitching && hasPreviousMonth()) call(_switchToPrevious, _shown.year, _shown.month);
    } else if (is("切换到下月按钮被点击")) {
        if (!_isSwitching && hasNextMonth()) call(_switchToNext, _shown.year, _shown.month);
    } else if (is("切换到上月动画播完", "切换到下月动画播完")) {
        finishSwitch();
    } else if (is("点击开始挑战按钮", "进入挑战按钮被点击")) {
        call(_challenge, _shown.year, _shown.month, _shown.selectedDay, false);
    } else if (is("点击奖杯页面按钮", "点击奖杯按钮", "进入奖杯页按钮被点击")) {
        call(_popupTrophyPage);
    } else if (is("点击关闭页面按钮", "挑战页退出动画播完")) {
        call(_close);
    }
}

void ActivityMainPage::bind(const std::string& name, engine::Node* node) {
    if (name == "日历当前页") {
        _current.calendarNode = node;
        // The current places are filled as soon as their nodes are known. Those for switching are
        // only remembered here.
        createCalendar(_current);
    } else if (name == "奖杯当前月") {
        _current.trophyNode = node;
        createTrophy(_current);
    } else if (name == "日历切换页") {
        _sliding.calendarNode = node;
    } else if (name == "奖杯切换月") {
        _sliding.trophyNode = node;
    } else if (name == "浮层定位层") {
        _popupAnchor = node;
    }
}

void ActivityMainPage::fillSubScene(const std::string& name, Scripts* scene) {
    if (name == "任务进度条") {
        _progressBar = scene;
        // The values go in before the scene's own function runs, so that it finds them. The same
        // holds for the button below.
        setProgress(scene);
        runFunction(scene, "初始化");
    } else if (name == "切换月份按钮") {
        // Kept first, because showMonthButtons() works through this pointer.
        _monthButtons = scene;
        showMonthButtons();
    } else if (name == "进入挑战按钮") {
        _challengeButton = scene;
        // Hidden while selectedDay is -1, before a day has been chosen, and also at 0, when there
        // is none to choose.
        setVariables(scene, {{"P-是否显示", yesOrNo(_shown.selectedDay > 0 && !_shown.noDaySelectable)}});
        runFunction(scene, "初始化");
        runFunction(scene, "更新");
    }
}

void ActivityMainPage::setYearAndMonth(Scripts* scene) const {
    setVariables(scene, {{"P-年", to_string(_shown.year)}, {"P-月", DateUtils::getMonthName(_shown.month)}});
}

void ActivityMainPage::setProgress(Scripts* scene) const {
    // Won days are counted by the length of the list, so a day entered twice would count twice.
    // Twelve won days in June show as 12 of 30.
    setVariables(scene,
                 {{"P-签到天数", to_string(_shown.signInDays.size())}, {"P-总天数", to_string(_shown.daysInMonth)}});
}

void ActivityMainPage::showMonthButtons() {
    vornutils::refresh(_monthButtons.get(),
                       {{"P-是否有上月", yesOrNo(hasPreviousMonth())}, {"P-是否有下月", yesOrNo(hasNextMonth())}});
}

// ---- The month's trophy

void ActivityMainPage::setTrophyProgress(Scripts* scene) const {
    setVariables(scene, {{"P-奖杯当前进度", to_string(_shown.signInDays.size())},
                         {"P-奖杯总进度", to_string(_shown.daysInMonth)}});
}

void ActivityMainPage::createTrophy(Place& place) {
    Scene& trophy = *place.trophy;
    // Without its node or scene the trophy is left out, and the rest of the page goes on.
    if (!load(trophy, ActivityConfig::signInTrophyDrovikFile, place.trophyNode.get())) return;
    setTrophyProgress(trophy.getScene());
    setTrophyLook(trophy.getScene(), _shown.getTrophyDataByYearMonth());
    // The values above come first, as these functions work on them. The height is fitted last,
    // after the picture has been updated.
    for (const char* function : {"初始化", "更新图片", "更新奖杯进度", "适配奖杯高度"}) trophy.run(function);
}

void ActivityMainPage::showTrophyLook() {
    // Changes the look of a trophy that is already set up, without initialising it again or
    // touching its progress. As in createTrophy(), the height is fitted after the picture.
    setTrophyLook(_current.trophy->getScene(), _shown.getTrophyDataByYearMonth());
    _current.trophy->run("更新图片");
    _current.trophy->run("适配奖杯高度");
}

}  // namespace dsi_activity
