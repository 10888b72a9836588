/*
 * Draws light over gems in batches that are children of the grid, so they move and scale with it.
 * The flash covers given cells for a set time; the sweep runs diagonally over the board while the
 * camera glides back to its resting place and zooming is locked. Each is timed by a tagged action
 * on the board, which allows a new one to replace the old. Flash and sweep keep their light node
 * in a member that a clear method empties. Single gems get a separate overlay, obtained from the
 * feedback object and given back after its timeline.
 */
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/Outside.h"
#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/board/GemAnimHelper.h"
#include "deruvo/views/board/effects/DiagonalSweepBatchView.h"
#include "deruvo/views/board/effects/SharkAllBatchView.h"
#include "deruvo/views/board/effects/SpriteFeedbackNew.h"
#include "deruvo/views/board/touch/BoardTouchHandler.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Instants.h"
#include "engine/pictures/TextureCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"

// Light on finished gems: the flash of a colour, and the sweep over the whole board.

namespace Vellora {

using engine::Call, engine::Delay, engine::Node, engine::Rect, engine::RefPtr, engine::Sequence, engine::Size,
    engine::Sprite, engine::Texture, engine::Vec2;

namespace {

constexpr const char* LightPicture = "xlz_all.png";
constexpr int LightFrames = 10;
constexpr int LightZ = 350;

constexpr int SweepTag = 0x574C4B44;      // "WLKD"
constexpr int GridResetTag = 0x47535253;  // "GSRS"
constexpr int FlashTag = 0x5348414B;      // "SHAK"

constexpr float FlashSeconds = 0.6f;
constexpr float SweepSeconds = 0.6f;  // on each diagonal
constexpr float SweepGlow = 0.25f;

/// The part of its texture that a sprite shows, from 0 to 1.
Rect getTexturePart(const Sprite& sprite) {
    // A part at (100, 200) of size 50 by 100 on a sheet of 1000 by 1000 becomes (0.1, 0.2) with
    // size 0.05 by 0.1.
    const Size sheet = sprite.getTexture()->getContentSize();
    const Rect& part = sprite.getTextureRect();
    return {part.minX() / sheet.width, part.minY() / sheet.height, part.size.width / sheet.width,
            part.size.height / sheet.height};
}

}  // namespace

/// Has picture and shaders ready before the first light, which would stop the game for a moment else.
void BoardView::prepareLights() {
    if (!engine::Director::get().getView()) return;
    const auto compile = [](engine::Texture*) {
        for (const char* shaders : {SharkAllBatchView::Shaders, DiagonalSweepBatchView::Shaders})
            QuadBatchNode::findProgram(shaders);
    };
    // The shaders are looked up from the callback, once the picture has been dealt with.
    engine::TextureCache::get().addImageAsync(LightPicture, compile);
}

// ---- Flash

float BoardView::playPartialCompleteEffect(const std::vector<int>& indices, bool success, Done done, float duration) {
    Outside::get().playSound(success ? "Gem_success" : "Gem_othregion_place");
    // The earlier flash's callback is taken out now but called last, when the new flash is fully
    // set up. It may therefore start another flash itself without being overwritten.
    const Done replaced = _clearSharkAllBatchNode();
    if (duration <= 0) duration = FlashSeconds;

    std::vector<QuadBatchNode::CellQuad> quads;
    for (const int index : indices) {
        const Node* gem = _parts.getGemNode(index);
        if (!gem || !gem->getParent()) continue;
        // As large as the cell around the gem.
        const float side = gem->getContentSize().width * gem->getScaleX() * BoardLayout::CellSize / BoardParts::GemSize;
        if (side > 0) quads.push_back({gem->getPositionIn(_parts.gridRoot.get()), {side / 2, side / 2}});
    }
    if (_parts.gridRoot) _flashLight = SharkAllBatchView::create(LightPicture, quads, duration, LightFrames);
    if (_flashLight) _parts.gridRoot->addChild(_flashLight.get(), LightZ, "BoardSharkAllBatchPartialFlash");

    _flashDone = std::move(done);
    // The timer runs even when no light could be made, so `done` is called after the duration in
    // that case too.
    const auto end = [this] {
        if (const Done ended = _clearSharkAllBatchNode()) ended();
    };
    runAction(Sequence::create(Delay::create(duration), Call::create(end)))->setTag(FlashTag);
    if (replaced) replaced();
    return duration;
}

IBoardView::Done BoardView::_clearSharkAllBatchNode() {
    // Hands the pending callback to the caller instead of calling it, so the caller chooses the
    // moment. The exchange leaves the member empty, which keeps the callback from being called
    // twice.
    stopAllActionsByTag(FlashTag);
    if (_flashLight) _flashLight->removeFromParent();
    _flashLight.reset();
    return std::exchange(_flashDone, nullptr);
}

// ---- Sweep

struct BoardView::SweepPlan {
    std::vector<QuadBatchNode::CellQuad> quads;
    RefPtr<Texture> gems;  ///< All that take part are on one sheet.
    float lastDiagonal = 0;
};

BoardView::SweepPlan BoardView::planSweep(const std::vector<int>& indices, int rows, int cols) const {
    SweepPlan plan;
    for (const int index : indices) {
        const auto* gem = dynamic_cast<Sprite*>(_parts.getGemNode(index));
        if (!gem || !gem->getTexture() || !gem->getParent()) continue;
        // The first gem with a texture decides the sheet. Gems on another sheet are skipped,
        // because the batch gets a single gem texture.
        if (!plan.gems) plan.gems = gem->getTexture();
        const Vec2 half =
            Vec2(gem->getContentSize().width * gem->getScaleX(), gem->getContentSize().height * gem->getScaleY()) / 2;
        if (plan.gems != gem->getTexture() || half.x <= 0 || half.y <= 0) continue;
        // Counts from the first cell of the last row. On 8 by 8, index 56 is on diagonal 0, index
        // 0 on 7 and index 7 on 14.
        const float diagonal = float(rows - 1 - index / cols + index % cols);
        plan.quads.push_back({gem->getPositionIn(_parts.gridRoot.get()), half, getTexturePart(*gem), diagonal});
        plan.lastDiagonal = std::max(plan.lastDiagonal, diagonal);
    }
    return plan;
}

float BoardView::playDiagonalSweepEffect(const std::vector<int>& indices, int rows, int cols, float stagger,
                                         Done done) {
    const bool isAsked = rows > 0 && cols > 0 && !indices.empty();
    if (isAsked) Outside::get().playSound("Gem_success");
    const SweepPlan plan = isAsked && _parts.gridRoot ? planSweep(indices, rows, cols) : SweepPlan();
    // Nothing to light: the callback comes at once and the returned time is 0.
    if (plan.quads.empty()) {
        if (done) done();
        return 0;
    }
    // The last diagonal has to start and then shine to its end: 14 diagonals at a stagger of 0.05
    // make 0.7 + 0.6 = 1.3 seconds.
    const float total = plan.lastDiagonal * stagger + SweepSeconds;
    // The plan is copied into the closure, as this function has returned by the time the sweep
    // begins; its RefPtr keeps the sheet alive.
    const auto begin = [this, plan, stagger, total] { beginSweep(plan, stagger, total); };
    const auto end = [this, done = std::move(done)] {
        _clearBatchSweepNode();
        _endWinSweepGridTransformLock();
        if (done) done();
    };
    // Start and end share one tagged sequence, so stopping it here drops an earlier sweep together
    // with its callback. The light that sweep left is cleared in beginSweep.
    stopAllActionsByTag(SweepTag);
    runAction(Sequence::create(Delay::create(0), Call::create(begin), Delay::create(total), Call::create(end)))
        ->setTag(SweepTag);
    return total;
}

void BoardView::beginSweep(const SweepPlan& plan, float stagger, float total) {
    // A lock left from an earlier sweep is lifted before listeners are told, and set again once
    // the seen position is restored.
    _endWinSweepGridTransformLock();
    // Who hears of it may work out a new resting place. The board glides there from where it is seen now.
    Node& grid = *_parts.gridRoot;
    const float scale = grid.getScale();
    const Vec2 position = grid.getPosition();
    if (onBeforeWinSweep) onBeforeWinSweep();
    grid.setScale(scale);
    grid.setPosition(position);
    _beginWinSweepGridTransformLock();
    // Takes half the sweep, so the board rests before the last diagonals light up.
    _runWinSweepGridReset(total / 2);
    _clearBatchSweepNode();
    _sweepLight =
        DiagonalSweepBatchView::create(plan.gems.get(), LightPicture, plan.quads, stagger, SweepSeconds, SweepGlow);
    if (_sweepLight) _parts.gridRoot->addChild(_sweepLight.get(), LightZ, "BoardWinDiagonalSweepBatch");
}

void BoardView::_clearBatchSweepNode() {
    if (_sweepLight) _sweepLight->removeFromParent();
    _sweepLight.reset();
}

// ---- Meanwhile the camera goes back to the whole board, and fingers don't move it.

void BoardView::_beginWinSweepGridTransformLock() {
    // The board's flag and the zoom's lock change together, here and in the method that ends the
    // lock.
    _winSweepTransformLock = true;
    _touchHandler->zoom.setTransformLocked(true);
}

void BoardView::_endWinSweepGridTransformLock() {
    _winSweepTransformLock = false;
    _touchHandler->zoom.setTransformLocked(false);
}

void BoardView::_runWinSweepGridReset(float duration) {
    Node& grid = *_parts.gridRoot;
    grid.stopAllActionsByTag(GridResetTag);
    const float scale = getMinScale();
    // Without a top-aligned position the grid stays where it is and only its scale changes.
    const Vec2 position = _touchHandler->zoom.getTopAlignedPosition().value_or(grid.getPosition());
    // Already there, within half a unit: no glide is started.
    if (std::abs(grid.getScale() - scale) < 0.0001f && grid.getPosition().distance(position) < 0.5f) return;
    const auto smoothly = [](engine::IntervalAction* action) {
        return engine::Ease::create(action, engine::Curve::CubicInOut);
    };
    grid.runAction(engine::Spawn::create(smoothly(engine::ScaleTo::create(duration, scale)),
                                         smoothly(engine::MoveTo::create(duration, position))))
        ->setTag(GridResetTag);
}

void BoardView::_stopWinSweepGridResetAnimation() {
    // Stopping the sequence also keeps its end from running, which would have lifted the lock. So
    // the lock is lifted here by hand.
    stopAllActionsByTag(SweepTag);
    if (_parts.gridRoot) _parts.gridRoot->stopAllActionsByTag(GridResetTag);
    _endWinSweepGridTransformLock();
}

// ---- A single gem

void BoardView::playSingleGemSweep(int index) {
    sweepGem(index, "动画_完成扫光_小");
}

void BoardView::_createSweepOverlayDirect(int index) {
    sweepGem(index, "动画_完成扫光_大");
}

void BoardView::_playCompleteOnGem(int index) {
    const RefPtr<Node> gem = _parts.getGemNode(index);
    if (!gem) return;
    _gemAnimator->playPartialComplete(gem.get(), nullptr);
    _createSweepOverlayDirect(index);
    if (!_parts.gems[index].lifted) return;
    const auto setDown = [this, gem, index] {
        // By then the cell may hold another gem, which must not be set down. The captured RefPtr
        // keeps the old gem alive, so its address can't belong to a new one.
        if (_parts.getGemNode(index) == gem) _deactivateOverlay(index, true);
    };
    runAction(Sequence::create(Delay::create(FlashSeconds), Call::create(setDown)));
}

void BoardView::sweepGem(int index, const std::string& timeline) {
    const Node* gem = _parts.getGemNode(index);
    if (!GlobalConfig::enableSweepEffect || !_sweepRoot || !gem || !gem->getParent()) return;
    const SpriteFeedbackNew::Layer sweep = _feedback->obtainSweep();
    if (!sweep) return;
    const float width = gem->getContentSize().width * gem->getScaleX();
    // Fits the overlay to the gem's shown width: 80 for an overlay 160 wide gives 0.5.
    if (width > 0) sweep->setScale(width / sweep->getContentSize().width);
    sweep->setPosition(gem->getPositionIn(_sweepRoot.get()));
    _sweepRoot->addChild(sweep.get());
    sweep->playAnim(timeline, [this, layer = sweep.get()](float) { _feedback->recycleSweep(layer); });
}

void BoardView::_recycleSweeps() {
    if (!_sweepRoot) return;
    // Walks a copy, since giving a layer back may change the list of children.
    const auto sweeps = _sweepRoot->getChildren();
    for (const auto& sweep : sweeps) _feedback->recycleSweep(dynamic_cast<vornutils::QCoreLayer*>(sweep.get()));
}

}  // namespace Vellora
