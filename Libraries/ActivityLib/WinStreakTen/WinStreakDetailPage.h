#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"

namespace engine {
class Label;
}

namespace actlib {

/// The win streak's page: a mark for each win, and how many are still to come.
class WinStreakDetailPage : public ALBaseDetailPage {
public:
    void initQuiverVars() override;
    void doAfterDisplayed() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void quitPage();

private:
    int wins() const;
    void play();

    std::vector<engine::Node*> _marks;
    engine::Label* _hint = nullptr;
};

}  // namespace actlib
