/*
 * Takes a spin from payment to payout: the state goes from Rolling to Stopped, Busy and Idle. The
 * result is drawn before the reels move, so the animation only reveals it. Once they stop,
 * afterSpin chooses between free spins, coins and bones, and each way leads to endSpin, which may
 * start the next automatic spin. Won bones are stored at once, while the bar catches up later and
 * goes through completeStep for each step it fills.
 */
#include "ActivityLib/MocoFortune/MocoCtlDetailPage.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/sprites/Sprite.h"
#include "vorn_utils/QCore/Draws.h"

namespace actlib {

using namespace engine;
using vornutils::randomInt;

namespace {

constexpr size_t MiddleReel = 1, WinningSprite = 2;
constexpr int FreeSpins = 3;
constexpr float FeedbackSeconds = 2.33f;
constexpr int StatBonesFlown = 9, StatStepDone = 101;

}  // namespace

// ---- The start

bool MocoCtlDetailPage::startSpin(const std::string& kind) {
    // The steps are checked first, so nothing is paid once all are done. A kind other than "free"
    // pays the stake.
    if (game().areAllStepsDone() || !(kind == "free" ? payFreeSpin() : payStake())) {
        stopAutoSpin();
        return false;
    }
    _state = State::Rolling;
    generateSort();
    rollReels();
    return true;
}

bool MocoCtlDetailPage::payFreeSpin() {
    if (data().getFreeCnt() < 1) return false;
    // The setter adds, so this takes one free spin away.
    data().setFreeCnt(-1);
    rollButton().play("刷新免费次数");
    // Stops the automatic run with the last free spin, or endSpin would go on with paid ones.
    if (data().getFreeCnt() < 1) stopAutoSpin();
    return true;
}

bool MocoCtlDetailPage::payStake() {
    // Goes down from the chosen stage to the first one the tokens cover. With stakes of 1, 2 and 5
    // and 3 tokens left, stage 3 becomes stage 2. If even stage 1 is too dear, the chosen stage
    // stays as it was.
    int stage = _stage;
    while (stage >= 1 && conf().getRewardTimes(stage) > game().tokens()) --stage;
    if (stage < 1) {
        showTip("代币不足");
        return false;
    }
    if (stage != std::exchange(_stage, stage)) {
        timesButton().play("刷新");
        data().setRewardTimesStage(stage);
    }
    data().someResourcesGot(-conf().getRewardTimes(stage));
    showTokens();
    return true;
}

int MocoCtlDetailPage::generateSort() {
    // The guide's first spin is fixed to three different symbols. It skips drawSpin, so it doesn't
    // count towards the forced big win.
    _spin = isGuideAt(0) ? Spin{{1, 2, 3}, 1} : drawSpin(conf(), data());
    return _spin.sameCnt;
}

void MocoCtlDetailPage::rollReels() {
    for (size_t reel = 0; reel < _reelSprites.size(); ++reel)
        later("changeJackPot" + std::to_string(reel), 0.1f * float(reel), [this, reel] { fillReel(reel); });
    bool lastRolls = false;
    for (const SceneHandle& reel : _rollManagers)
        lastRolls = reel.set("P-前两个相同", _spin.reels[0] == _spin.reels[1]).play("播放spin");
    // `lastRolls` holds the result of the last handle alone. If that animation didn't start, the
    // stop is called from here, as the spin would otherwise stay in Rolling.
    if (!lastRolls) later(0, [this] { reelsStopped(); });
}

void MocoCtlDetailPage::fillReel(size_t reel) {
    // Sprite 2 of a reel carries the result. Sprites 1 and 3 are drawn again until they differ
    // from the third reel's symbol, so there must be more than one symbol to draw from; the others
    // may be anything.
    const auto symbolAt = [&](size_t index) {
        if (index == WinningSprite) return _spin.reels[reel];
        const bool isBesideTheLine = index == WinningSprite - 1 || index == WinningSprite + 1;
        for (;;) {
            const int symbol = randomInt(1, conf().getJackPotTotalType());
            if (!isBesideTheLine || symbol != _spin.reels[2]) return symbol;
        }
    };
    for (size_t index = 0; index < _reelSprites[reel].size(); ++index) {
        const std::string& frame = conf().getJackPotParam(symbolAt(index), "sp_normal");
        if (frame.empty())
            base::log::debug("events", "[moco]%zu %zupngName null", reel, index);
        else if (auto* sprite = dynamic_cast<Sprite*>(_reelSprites[reel][index].get()))
            sprite->setSpriteFrame(frame);
    }
}

// ---- The outcome

void MocoCtlDetailPage::reelsStopped() {
    // A stop that is told twice or too late changes nothing.
    if (_state != State::Rolling) return;
    _state = State::Stopped;
    // In the guide the spin stays in Stopped and unpaid; the guide calls afterSpin itself after a
    // tap.
    isGuideAt(0) ? updateGuideStep() : afterSpin();
}

void MocoCtlDetailPage::afterSpin() {
    // Leaving Stopped right away keeps a second call from paying the same spin again.
    if (_state != State::Stopped) return;
    _state = State::Busy;
    _boneFlyDelay = 0.5f;
    // Two alike pay no more than three different ones: each reel counts for itself.
    if (_spin.sameCnt != 3) return winBones();

    const int symbol = _spin.reels[0];
    const std::string& type = conf().getJackPotParam(symbol, "type");
    if (type == "free") return winFreeSpins();
    if (type != "coin" && type != "normal") return endSpin();
    type == "coin" ? winCoins(symbol) : winManyBones(symbol);
    _bigRewardFeedback.set("P-typeId", symbol).play("播放反馈动画");
}

void MocoCtlDetailPage::winFreeSpins() {
    // Read before the new spins are added, since the button changes its look only when there were
    // none.
    const bool hadNone = data().getFreeCnt() < 1;
    data().setFreeCnt(FreeSpins);
    _freeSwitching = true;
    _freeFeedback.play("获得动画");
    const auto landed = [this, hadNone] {
        // Ends a paid automatic run when the first free spins arrive, so endSpin doesn't start one
        // at once.
        if (hadNone) _autoSpin = false;
        // The flag stays up past this line only if there were no free spins before and the
        // button's change has started.
        if (!rollButton().play(hadNone ? "转为免费按钮" : "只刷新免费次数") || !hadNone) _freeSwitching = false;
        endSpin();
    };
    later("SCH_freeReward", 1, [this, landed] {
        _flights.flyFreeSpins(placeOf(_freeFeedbackNode.get()), placeOf(_spinBtn.get()));
        later(0.5f, landed);
    });
}

void MocoCtlDetailPage::winCoins(int symbol) {
    const int amount = conf().getJackPotNumber(symbol, "cnt") * conf().getRewardTimes(_stage);
    // Stored before the animation, so the coins are kept even if the delayed part doesn't run.
    data().addPendingReward("coin", std::to_string(amount));
    later("SCH_bigRewardCoin", FeedbackSeconds, [this, amount] {
        _flights.showCoins(amount, placeOf(nodeAt(_collectibleNodes, MiddleReel)),
                           guarded(this, [this] { endSpin(); }));
    });
}

void MocoCtlDetailPage::winManyBones(int symbol) {
    const int bones = std::max(conf().getJackPotNumber(symbol, "bigReward"), 0) * conf().getRewardTimes(_stage);
    // The bar isn't told here: it counts on from its own number when collectSoon fires.
    data().setCurBoneCnt(base::addClamped(data().getCurBoneCnt(), bones));
    later("SCH_bigRewardNormal", FeedbackSeconds, [this, bones] {
        showBones(bones, MiddleReel);
        collectSoon(bones);
    });
}

void MocoCtlDetailPage::winBones() {
    // Each reel pays its own `cnt` times the stake, and only for a "normal" symbol. At a stake of
    // 5, reels worth 2 and 3 beside a coin give 10, 15 and 0, so 25 in total.
    std::array<int, 3> bones{};
    for (size_t reel = 0; reel < bones.size(); ++reel)
        if (const int symbol = _spin.reels[reel]; conf().getJackPotParam(symbol, "type") == "normal")
            bones[reel] = std::max(conf().getJackPotNumber(symbol, "cnt"), 0) * conf().getRewardTimes(_stage);
    const int total = bones[0] + bones[1] + bones[2];
    if (total == 0) return endSpin();

    data().setCurBoneCnt(base::addClamped(data().getCurBoneCnt(), total));
    for (size_t reel = 0; reel < bones.size(); ++reel) showBones(bones[reel], reel);
    base::log::debug("events", "[moco]开始收集奖励");
    collectSoon(total);
}

void MocoCtlDetailPage::showBones(int count, size_t reel) {
    if (count < 1) return;
    if (reel < _collectCountManagers.size())
        _collectCountManagers[reel].set("P-数量", count).play("播放收集物数量动画");
    flyBone(count, nodeAt(_collectibleNodes, reel), _bonePosNode.get(), int(reel));
}

void MocoCtlDetailPage::flyBone(int count, Node* from, Node* to, int reel) {
    runtime->report(StatBonesFlown, count);
    // At most ten pictures fly, though the report has the full count. 3 bones make the bar take
    // 0.8 s and 12 make it take 1.5 s; with several reels the longest time holds.
    const int pictures = std::min(count, 10);
    _boneFlyDelay = std::max(_boneFlyDelay, 0.5f + 0.1f * float(pictures));
    const auto fly = [this, start = placeOf(from), end = placeOf(to)](float) {
        _flights.flyBone(start, end, guarded(this, [this] { _bar.play("获得骨头"); }));
    };
    // The first picture and `pictures - 1` repeats. The count must be at least 1, or the unsigned
    // number would wrap; showBones sees to that. The reel in the job's name keeps the three
    // flights apart.
    layer->schedule(guarded(this, fly), "SCH_BONES_FLY" + std::to_string(reel), {0.1f, unsigned(pictures - 1), 0.1f});
}

// ---- The bar, and the steps

void MocoCtlDetailPage::collectSoon(int bones) {
    later("collectBonesAndUpdateProgress", 0.5f, [this, bones] { collectBonesAndUpdateProgress(bones, false); });
}

void MocoCtlDetailPage::collectBonesAndUpdateProgress(int count, bool reset) {
    if (game().areAllStepsDone()) return endSpin();
    // Must come before the surplus, which starts from what the bar shows.
    if (reset) _bar.empty();
    // With 8 shown, 5 won and 10 needed, the surplus is 3: the bar fills and 3 go on to the next
    // step. A surplus of 0 also completes the step, and the next round then grows by nothing and
    // ends the spin.
    const int surplus = _bar.shown() + count - _bar.need();
    if (surplus >= 0) return _bar.fill(guarded(this, [this, surplus] { completeStep(surplus); }));
    _bar.grow(count, _boneFlyDelay, guarded(this, [this] { endSpin(); }));
}

void MocoCtlDetailPage::completeStep(int bonesLeft) {
    // Moves to the next step first, so the bones left are measured against that step's need. After
    // the last step they lead straight to endSpin.
    claimReward();
    later(0.1f, [this, bonesLeft] { collectBonesAndUpdateProgress(bonesLeft, true); });
}

void MocoCtlDetailPage::claimReward() {
    const int step = currentStep();
    // need() follows the step index, so the bones are taken off before the index moves on.
    data().setCurBoneCnt(std::max(base::addClamped(data().getCurBoneCnt(), -_bar.need()), 0));
    data().updateStepIndex(step + 1);
    const ALRewardItem reward = conf().paraseRewardItemAt(step);
    for (const auto& [name, count] : reward.contents()) {
        // Rewards from a `content` list are scattered a little, so their pictures don't lie
        // exactly on each other.
        const Vec2 offset = reward.content.empty() ? Vec2() : Vec2(float(randomInt(-10, 10)), float(randomInt(0, 20)));
        giveStepReward(name, count, _bar.gainPlace() + offset);
    }
    runtime->report(StatStepDone + step);
    goToNextStep();
}

void MocoCtlDetailPage::giveStepReward(const std::string& name, const std::string& count, Vec2 place) {
    if (name != "dogCoin") {
        // Everything but tokens waits until the page pays it out; tokens can be spent at once.
        data().addPendingReward(name, count);
        return _flights.showItem(name, count, place);
    }
    const int tokens = std::atoi(count.c_str());
    data().someResourcesGot(tokens);
    if (tokens > 0) runtime->report(stat::Collected, tokens);
    const MocoFlights::Way way{_bar.rewardPlace(), placeOf(nodeAt(_collectibleNodes, MiddleReel)),
                               placeOf(_coinAnimEnd.get())};
    // The tokens are already stored. Only the displayed number waits for them to land.
    _flights.flyTokens(tokens, way, guarded(this, [this] {
                           _coinBar.play("获得代币");
                           showTokens();
                       }));
}

void MocoCtlDetailPage::goToNextStep() {
    if (game().areAllStepsDone())
        scene().play("浮层结算界面");
    else
        _bar.showNextStep();
}

void MocoCtlDetailPage::endSpin() {
    // Comes before the next start, which sets Rolling again.
    _state = State::Idle;
    if (isGuideAt(1)) updateGuideStep();
    // Free spins are used up before any tokens are spent.
    if (_autoSpin && !isClosing()) startSpin(data().getFreeCnt() > 0 ? "free" : "normal");
}

}  // namespace actlib
