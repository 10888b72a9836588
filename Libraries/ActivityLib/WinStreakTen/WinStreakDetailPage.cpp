/*
 * Runs a page whose nodes arrive by name through onNotifyDevelopment() and are filled in once the
 * page is displayed. The count is read from the system at each use, so the page stores none. Both
 * ways out go on only if beginClosing() agrees.
 */
#include "ActivityLib/WinStreakTen/WinStreakDetailPage.h"

#include "ActivityLib/WinStreakTen/WinStreakTenDelegate.h"
#include "ActivityLib/WinStreakTen/WinStreakTenSystem.h"
#include "engine/text/Label.h"

namespace actlib {

constexpr int Goal = WinStreakTenSystem::Goal;

int WinStreakDetailPage::wins() const {
    return static_cast<WinStreakTenSystem*>(runtime->system)->getWinStreakTenCnt();
}

void WinStreakDetailPage::initQuiverVars() {
    layer->setCoderDataVar("P-是否已激活", yesOrNo(wins() == Goal));
}

void WinStreakDetailPage::doAfterDisplayed() {
    // Marks show in the order they were bound: with 3 wins, the first three are visible and the
    // "10" in the hint becomes "7".
    for (size_t i = 0; i < _marks.size(); ++i) _marks[i]->setVisible(int(i) < wins());
    std::string hint = _hint ? _hint->getString() : "";
    if (const size_t goal = hint.find("10"); goal != hint.npos)
        _hint->setString(hint.replace(goal, 2, std::to_string(Goal - wins())));
}

void WinStreakDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "点击play")
        play();
    else if (told.name == "点击关闭")
        quitPage();
    else if (told.name.starts_with("绑定进度") && told.node)
        _marks.push_back(told.node);
    else if (told.name == "绑定提示文字")
        _hint = dynamic_cast<engine::Label*>(told.node);
    else
        ALBaseDetailPage::onNotifyDevelopment(told);
}

/// The page goes first: behind a level it would wait.
void WinStreakDetailPage::play() {
    if (!beginClosing()) return;
    auto* delegate = dynamic_cast<WinStreakTenDelegate*>(runtime->delegate);
    // The delegate is fetched before this, so nothing of the page is read after it has closed.
    closed();
    if (delegate) delegate->onClickPlayBtn();
}

void WinStreakDetailPage::quitPage() {
    if (beginClosing()) after(0, layer.get(), guarded(this, [this] { closed(); }));
}

}  // namespace actlib
