#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/board/BoardAnimator.h"
#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/board/GemAnimHelper.h"
#include "deruvo/views/board/effects/BoardEffectHandler.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"

// Gems that change places, and the requests that go on to the buffer strip.

namespace Vellora {

using engine::Node;

void BoardView::setOnFlyEffectRequest(FlyEffect callback) {
    _animator->setOnFlyEffectRequest(std::move(callback));
}

void BoardView::_takeOff(int index) {
    const auto gem = _parts.gems.find(index);
    if (gem == _parts.gems.end() || !gem->second.lifted) return;
    gem->second.lifted.reset();
    _gemAnimator->stopAll(gem->second.node.get());
}

void BoardView::playMoveAnim(int from, int to, Done done, bool flies) {
    _takeOff(from);
    _removeFeedbackOverlay(to);
    _animator->playMoveAnim(from, to, std::move(done), flies);
}

void BoardView::playSwapAnim(int a, int b, Done done, bool flies) {
    _takeOff(a);
    _takeOff(b);
    _animator->playSwapAnim(a, b, std::move(done), flies);
}

void BoardView::playBatchTeleportAnim(const std::vector<std::pair<int, int>>& moves,
                                      std::function<void(int index)> arrived) {
    for (const auto& [from, to] : moves) {
        _takeOff(from);
        _removeFeedbackOverlay(to);
    }
    // All are taken up before the first is put down, since they go to one another's places.
    std::vector<std::pair<int, BoardGem>> gems;
    for (const auto& [from, to] : moves)
        if (auto gem = _parts.gems.extract(from)) gems.emplace_back(to, std::move(gem.mapped()));
    for (const auto& [to, gem] : gems) {
        _parts.remove(to);
        _parts.gems[to] = gem;
    }
    for (const auto& [to, gem] : gems) {
        const auto landed = [arrived, to = to] {
            if (arrived) arrived(to);
        };
        _animator->playMoveAnim(to, to, landed, false, gem.node.get(), true);
    }
}

void BoardView::preRelocateGemNode(int from, int to) {
    if (from == to) return;
    _removeFeedbackOverlay(to);
    _parts.rekey(from, to);
}

void BoardView::cancelAllAnimations() {
    _stopWinSweepGridResetAnimation();
    _clearBatchSweepNode();
    _clearSharkAllBatchNode();
    for (const int index : getLiftedGems()) _removeFeedbackOverlay(index);
    for (const auto& [index, gem] : _parts.gems) gem.node->stopAllActions();
    _effectHandler->cancelBroom();
    _pickupSoundPlayed = false;
}

// ---- Growth of the strip

void BoardView::onSlotUnlockRequest() {
    if (_onSlotUnlockRequest) _onSlotUnlockRequest();
}

void BoardView::playSlotUnlockAnim(int row, Done done) {
    if (_onSlotUnlockAnim) _onSlotUnlockAnim(row);
    if (done) runAction(engine::Sequence::create(engine::Delay::create(1.5f), engine::Call::create(std::move(done))));
}

void BoardView::playColorMatchCellUnlock(int first, int count, int anchor) {
    if (GlobalConfig::colorMatchUnlockStyle == "fly" && anchor >= 0 && _onColorMatchUnlock)
        _onColorMatchUnlock(count, first, getCellWorldPosAndSize(anchor).origin);
    else if (_onSlotUnlockAnim)
        _onSlotUnlockAnim(-(first + 100 * count));
}

}  // namespace Vellora
