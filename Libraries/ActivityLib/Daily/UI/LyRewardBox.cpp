#include "ActivityLib/Daily/UI/LyRewardBox.h"

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Daily/DailyHandler.h"
#include "ActivityLib/Daily/UI/IG_CatProgress.h"
#include "ActivityLib/Daily/UI/StarTrails.h"
#include "ActivityLib/Rewards/Subsidence.h"

namespace actlib {

using namespace engine;

namespace {

DailyHandler& handler() {
    return *DailyHandler::getInstance();
}

/// Without a goal it stays where it is.
void send(Node* flier, const Node* goal, const Subsidence& flight) {
    if (goal) flier->runAction(flight.between(flier->getPosition(), goal->getPositionIn(flier->getParent())));
}

}  // namespace

void LyRewardBox::onNodeLoaded(Node*, drovik::NodeLoader*) {
    _star = need<QCoreLayer>("xingXing");
    _crown = need<QCoreLayer>("huangGuan");
    bindButton("tapToOpen", &LyRewardBox::onOpen);
    needButton("tapToContinue", &LyRewardBox::onContinue);
}

void LyRewardBox::onEnter() {
    DailyLayer::onEnter();
    playAnim("in");
}

void LyRewardBox::onContinue(QCoreBtn* button, int) {
    if (!handler().getDelegate()) return button->ResetButton();
    handler().takeBoxStar();
    playAnim("out_2");
    flyStar();
    scheduleOnce([this](float) { flyCrown(); }, "SCH_DELAY_FLYCROWN", 0.3f);
}

void LyRewardBox::flyStar() {
    const Subsidence flight{{-0.6f, 0.1f, 0.9f}, 0.576f, Curve::RateInOut, 2, 0.3f};
    addStarTrails(_star, BoxTrails);
    _star->playAnim("fei");
    send(_star->getParent(), handler().getDelegate()->getStarNode(), flight);
    after(flight.seconds, this, [this] {
        _star->getParent()->setVisible(false);
        handler().getDelegate()->starReached();
    });
}

void LyRewardBox::flyCrown() {
    const Subsidence flight{{0.3f, 0.4f, 0.2f}, 0.288f, Curve::RateInOut, 2, 0.2f};
    const IG_CatProgress* bar = handler().getDailyBar();
    send(_crown->getParent(), bar ? bar->getHCrownNode() : nullptr, flight);
    after(flight.seconds, this, [this] {
        if (handler().getDailyBar()) handler().getDailyBar()->playWhileCrownGot();
        _crown->setVisible(false);
    });
    after(flight.seconds + 0.5f, this, [this] {
        removeFromParent();
        handler().hAwardBoxClose();
    });
}

}  // namespace actlib
