// What a finished day sends flying: two stars to the counter, and a snapshot into the bar.

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Daily/DailyHandler.h"
#include "ActivityLib/Daily/UI/IG_CatProgress.h"
#include "ActivityLib/Daily/UI/StarTrails.h"
#include "ActivityLib/Rewards/Flights.h"
#include "ActivityLib/Rewards/Subsidence.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "vorn_utils/QCore/scenes/AdaptedScenes.h"

namespace actlib {

using namespace engine;
using vornutils::QCoreLayer;

namespace {

constexpr char StarJob[] = "SCH_STAR_COLLECT";

/// In the form for this screen's shape, where it has one.
QCoreLayer* readFitted(const std::string& scene) {
    return expectScene(vornutils::readLayer(scene, true), scene);
}

/// A scene in one of the places of a new overlay, which isn't shown yet. Both are null when one is missing.
std::pair<QCoreLayer*, QCoreLayer*> inOverlay(const std::string& scene, const char* place) {
    // Both pointers are null together, so callers need only test the overlay through `show` before
    // they use the content.
    QCoreLayer* overlay = readFitted("lyMap_weiZhi");
    QCoreLayer* content = overlay && overlay->getByName(place) ? readFitted(scene) : nullptr;
    if (!content) return {};
    overlay->getByName(place)->addChild(content);
    return {overlay, content};
}

/// `done` comes in any case, when its trail has faded.
void flyStar(DailyDelegate* delegate, Node* place, float delay, const Continuation& done) {
    playSound("sound_xingXing_chuXian_1");
    const Node* counter = delegate->getStarNode();
    QCoreLayer* star = place && counter ? readFitted("IG_IyWinxing_zuHe_home") : nullptr;
    // Without a star to fly, the landing is still reported and `done` still runs, so the counter
    // and the queue don't wait for it.
    if (!star) {
        delegate->starReached();
        return run(done);
    }
    addStarTrails(star, HomeTrails);
    place->addChild(star);

    // The star is a child of `place`, so its goal has to be in that node's coordinates.
    const Vec2 goal = counter->getPositionIn(place);
    const Subsidence flight{
        {-0.35f, 0.1f, 0.8f}, flightSeconds(counter->getPosition(), goal, 0.06f), Curve::RateIn, 2, 0.4f};
    const Continuation land = [=] {
        delegate->starReached();
        putOutStar(star);
    };
    // The star lands first, then stays 0.8 seconds while its trails fade, and only then does
    // `done` run.
    star->runAction(Sequence::create(Delay::create(delay), flight.between(star->getPosition(), goal),
                                     Call::create(land), Delay::create(0.8f), Call::create([done] { run(done); }),
                                     RemoveSelf::create()));
}

}  // namespace

// ---- Stars

bool DailyHandler::startStars() {
    if (_delegate) collectStar(2);
    return _delegate != nullptr;
}

void DailyHandler::collectStar(int) {
    if (!_delegate) return;
    _delegate->willFlyStars();
    // Credited before anything flies, so leaving the map in mid-flight costs no stars.
    takeDayStars();
    const auto [overlay, pair] = inOverlay("IG_IyWinxing_zuHe_home_2", "xingXing");
    if (!show(overlay)) {
        // Two landings are reported here, as two flights would have done.
        for (int star = 0; star < 2; ++star) _delegate->starReached();
        return starCollected();
    }
    const Continuation end = [this, overlay = overlay] {
        removeSoon(overlay);
        starCollected();
    };
    // Only the second star carries `end`. It is started 0.3 seconds after the first and waits 0.4,
    // so it departs at 0.7 against 0.5, which is 0.2 seconds behind.
    const auto second = [=, this, pair = pair](float) { flyStar(_delegate, pair->getByName("xingXing_2"), 0.4f, end); };
    const auto first = [=, this, pair = pair](float) {
        flyStar(_delegate, pair->getByName("xingXing_1"), 0.5f, nullptr);
        pair->scheduleOnce(second, StarJob, 0.3f);
    };
    pair->scheduleOnce(first, StarJob, pair->getCustomeProperty("yanShi").asFloat());
}

void DailyHandler::starCollected() {
    // The mark must be off before the queue runs again, or the star step would be due once more.
    dailyData().setShowStar(false);
    doWhileEntryMap();
}

// ---- A snapshot

bool DailyHandler::startSnapshot() {
    // The day is cleared before the call, because `collectSnapshot` may run the queue again at
    // once and would find the same step due. It resumes the queue itself in each case, so the
    // answer is true even when nothing flies.
    collectSnapshot(dailyConfig().getSnapshots(std::exchange(_dayOfSnapshot, 0)));
    return true;
}

void DailyHandler::collectSnapshot(const SnapshotInfo* snapshot) {
    if (!snapshot) return void(doWhileEntryMap());
    if (!_bar || !_container || getDailyBar()->isIn()) return flySnapshot(*snapshot);
    slideBar(true);
    // A bar that is out gets 0.4 seconds to slide in, so the flight has a target in place. The
    // timer keeps its own copy of the snapshot.
    _container->scheduleOnce([this, copy = *snapshot](float) { flySnapshot(copy); }, "SCH_COLL_SNAPSHOT_DELAY", 0.4f);
}

void DailyHandler::flySnapshot(const SnapshotInfo& snapshot) {
    // Marked before the scene is known to load, so `gameLaunched` won't bring the first snapshot
    // back even if its flight is passed over.
    if (dailyData().getSnapshotsCollected(0) == 1) dailyData().setVar4Day("STO_SNAPSHOT_1_COLLECTED", 1, true);
    const auto [overlay, card] = inOverlay(snapshot.res, "kuaiZhao");
    if (!_bar || !show(overlay)) return void(doWhileEntryMap());
    card->setCBSpriteName("chaTu", snapshot.snap_small);

    const Continuation land = [this, card = card] {
        // Asked again on landing, since the bar may have gone while the card was in the air.
        if (_bar) getDailyBar()->tapped();
        card->setVisible(false);
    };
    const Continuation end = [this, overlay = overlay] {
        overlay->removeFromParent();
        doWhileEntryMap();
    };
    // The goal is measured now, before the "in" animation, and in the coordinates of the card's
    // parent. A bar that moves afterwards isn't followed.
    const auto fly = [=, card = card, goal = _bar->getPositionIn(card->getParent())](float) {
        const Subsidence flight{{0.25f, 0.1f, 0.8f}, 0.24f, Curve::RateInOut, 2, 0.4f};
        card->runAction(
            Sequence::create(flight.between({}, goal), Call::create(land), Delay::create(0.3f), Call::create(end)));
    };
    card->playAnim("in", fly, "SCH_SNAP_COLLECTING");
}

}  // namespace actlib
