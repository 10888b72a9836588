#include "main_view/CoinBursts.h"

#include "base/Log.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/nodes/Scene.h"
#include "map/Feedback.h"
#include "vorn_utils/QCore/Draws.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"
#include "vorn_utils/QCore/scenes/QCoreNode.h"

using namespace engine;
using vornutils::randomInt;

namespace {

constexpr char CoinScene[] = "Tessaly_ig_金币.drovik";
constexpr int CoinsOfBurst = 5, FrontZ = 100;

}  // namespace

CoinBursts::~CoinBursts() {
    for (Burst& burst : _bursts)
        if (burst.done) Scheduler::get().runOnMainThread(std::move(burst.done));
    while (_raised > 0) restoreBar();
}

int CoinBursts::getCoinsInFlight() const {
    int amount = 0;
    for (const Burst& burst : _bursts) amount += burst.amount;
    return amount;
}

// ---- Flights

void CoinBursts::fly(Vec2 from, int amount, std::function<void()> done) {
    std::vector<vornutils::QCoreNode*> coins;
    while (_bar && _bar->isVisible() && coins.size() < CoinsOfBurst) {
        auto* coin = vornutils::QCoreNode::Layer(CoinScene, false);
        if (!coin) {
            base::log::warning("shell", "The scene \"%s\" can't be read.", CoinScene);
            break;
        }
        coins.push_back(coin);
    }
    if (coins.empty()) {
        _landed();
        if (done) done();
        return;
    }
    raiseBar();
    const Handle burst = _bursts.insert(_bursts.end(), {amount, int(coins.size()), std::move(done)});
    for (size_t i = 0; i < coins.size(); ++i) {
        coins[i]->playAnim("in");
        launch(coins[i], int(i), _front->convertToNodeSpace(from), burst);
    }
    feedback::sound("Coin_collect_showup");
}

void CoinBursts::launch(Node* coin, int index, Vec2 centre, Handle burst) {
    coin->setPosition(centre + Vec2{float(randomInt(-50, 49)), float(randomInt(-50, 49))});
    _front->addChild(coin);
    const auto flyOff = [=, this](float) {
        const Vec2 goal = _front->convertToNodeSpace(_bar->convertToWorldSpace(Vec2()));
        coin->runAction(Sequence::create(MoveTo::create(centre.distance(goal) / 100 * 0.08f, goal),
                                         Call::create([=, this] { land(coin, burst); })));
    };
    coin->scheduleOnce(flyOff, "SCH_CoinOut_" + std::to_string(index), 0.5f + float(randomInt(0, 19)) * 0.01f);
}

void CoinBursts::land(Node* coin, Handle burst) {
    coin->removeFromParent();
    feedback::sound("Coin_collect_settle");
    burst->amount -= burst->amount / burst->coins--;
    _landed();
    if (burst->coins > 0) return;
    const auto done = std::move(burst->done);
    _bursts.erase(burst);
    restoreBar();
    if (done) done();
}

// ---- The counter

void CoinBursts::raiseBar() {
    if (!_bar || _raised++ > 0) return;
    _front = Node::create();
    if (Scene* scene = _bar->getScene()) scene->addChild(_front.get(), FrontZ);
    _barParent = _bar->getParent();
    vornutils::changeNodeParent(_bar, _front.get());
}

void CoinBursts::restoreBar() {
    if (_raised == 0 || --_raised > 0) return;
    vornutils::changeNodeParent(_bar, _barParent);
    std::exchange(_front, nullptr)->removeFromParent();
}
