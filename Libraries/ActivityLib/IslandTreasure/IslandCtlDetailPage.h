#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/IslandTreasure/IslandCtlRewardPanel.h"

namespace actlib {

/// The island's page: six places with a step each. After a claim all slide on, and a new one comes at the end.
class IslandCtlDetailPage : public ALBaseDetailPage {
public:
    static IslandCtlDetailPage* create() { return new IslandCtlDetailPage; }
    ~IslandCtlDetailPage() override { hideScreenTip(); }

    void initQuiverVars() override {}
    void doAfterDisplayed() override {}
    void onNotifyDevelopment(const QuiverNotifyData& told) override;

    /// From a claim to the end of its slide, and while the page closes, no tap counts.
    bool getIsMoving() const { return _moving || isClosing(); }
    void setIsMoving(bool moving) { _moving = moving; }
    /// Starts the slide.
    void changdeCurrentStep();
    /// Ends it.
    void generateNewPanel();

    /// Tells that this step is locked.
    void showScreenTip(int step);
    void hideBoxTip();

private:
    void addPlace(engine::Node* place);
    engine::RefPtr<IslandCtlRewardPanel> makePanel(size_t place) const;
    void hideScreenTip();

    std::vector<engine::Node*> _places;
    std::vector<engine::RefPtr<IslandCtlRewardPanel>> _panels;
    engine::WeakPtr<engine::Node> _screenTip;
    int _firstStep = 0;  ///< During a slide the stored step is one further.
    bool _moving = false;
};

}  // namespace actlib
