#include <algorithm>

#include "deruvo/data/Outside.h"
#include "deruvo/views/board/BoardAnimator.h"
#include "deruvo/views/board/BoardView.h"
#include "deruvo/views/board/GemAnimHelper.h"
#include "deruvo/views/board/GemFactory.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Ease.h"
#include "engine/pictures/SpriteFrameCache.h"

// Gems, one at a time, and how they answer to being picked.

namespace Vellora {

using engine::Node, engine::Rect, engine::Sprite, engine::Vec2;

namespace {

constexpr int PopIn = 1;  ///< Tag of the action that lets a new gem grow.

}  // namespace

// ---- Gems

bool BoardView::_shouldUseWrongGemAppearance(int index, int color) const {
    if (index < 0 || color < 0) return false;
    if (_parts.isSlot(index)) return true;
    const int wanted = size_t(index) < _cellColors.size() ? _cellColors[size_t(index)] : -1;
    return wanted >= 0 && wanted != color;
}

BoardGem BoardView::makeGem(int index, int color) const {
    const bool isWrong = _wrongGemPicture && _shouldUseWrongGemAppearance(index, color);
    BoardGem gem{GemFactory::createGem(color, isWrong ? _wrongGemPicture : _gemPicture), "", {}};
    if (!gem.node) return gem;
    gem.node->setTag(color);
    if (isWrong) gem.picture = _wrongGemPicture(color);
    if (gem.picture.empty() && _gemPicture) gem.picture = _gemPicture(color);
    return gem;
}

void BoardView::_createAndPlaceGem(int index, int color) {
    Node* home = _parts.getHome(index);
    BoardGem gem = makeGem(index, color);
    if (!home || !gem.node) return;
    gem.node->setPosition(_parts.getCalculatedPosition(index));
    if (_parts.isSlot(index) && _parts.slotSize > 0) gem.node->setScale(_parts.calculateTargetScale(*gem.node, index));
    home->addChild(gem.node.get(), 0);
    _parts.gems[index] = std::move(gem);
}

void BoardView::createGem(int index, int color) {
    if (!_parts.gridRoot || _parts.getGemNode(index)) return;
    _createAndPlaceGem(index, color);
    Node* node = _parts.getGemNode(index);
    if (!node) return;
    const float scale = node->getScale();
    node->setScale(0.1f);
    engine::Action* popIn = engine::Ease::create(engine::ScaleTo::create(0.4f, scale), engine::Curve::BackOut);
    popIn->setTag(PopIn);
    node->runAction(popIn);
}

void BoardView::removeGem(int index) {
    _gemAnimator->stopAll(_parts.getGemNode(index));
    _parts.remove(index);
}

void BoardView::setCellsOpen(const std::vector<int>& indices, bool open) {
    constexpr uint8_t faint = 80;
    for (const int index : indices) {
        const auto base = _bases.find(index);
        if (base == _bases.end()) continue;
        for (Node* part : {base->second, _parts.getGemNode(index)}) {
            if (!part) continue;
            if (open)
                part->runAction(engine::FadeTo::create(0.4f, 255));
            else
                part->setOpacity(faint);
        }
    }
}

void BoardView::updateGemImage(int index, const std::string& picture) {
    auto* sprite = dynamic_cast<Sprite*>(_parts.getGemNode(index));
    if (!sprite || picture.empty()) return;
    BoardGem& gem = _parts.gems[index];
    if (gem.picture == picture && sprite->getTexture()) return;
    gem.picture = picture;
    if (engine::SpriteFrame* frame = engine::SpriteFrameCache::get().getFrame(picture)) {
        sprite->setSpriteFrame(frame);
        const float scale = _parts.calculateTargetScale(*sprite, index);
        if (gem.lifted)
            gem.lifted->scale = scale;
        else
            sprite->setScale(scale);
    } else {
        sprite->setTexture(picture);
    }
}

void BoardView::ensureGemVisible(int index) {
    const auto gem = _parts.gems.find(index);
    if (gem != _parts.gems.end() && !gem->second.lifted) gem->second.node->setVisible(true);
}

void BoardView::putGemsToRest() {
    for (const int index : getLiftedGems()) _removeFeedbackOverlay(index);
    for (const auto& [index, gem] : _parts.gems) {
        _parts.putToRest(*gem.node, index);
        gem.node->setVisible(true);
    }
}

Rect BoardView::getCellWorldPosAndSize(int index) const {
    const Node* node = _parts.getGemNode(index);
    if (!node) return {};
    const Vec2 place = node->getParent() ? node->getParent()->convertToWorldSpace(node->getPosition()) : Vec2();
    return {place, {BoardLayout::CellSize, BoardLayout::CellSize}};
}

// ---- Selection: a picked gem is lifted

void BoardView::updateSelection(int index, bool selected) {
    const auto gem = _parts.gems.find(index);
    if (gem == _parts.gems.end() || (!selected && _selectionEffectsSuppressed)) return;
    if (selected) {
        if (gem->second.lifted) return;
        _activateOverlay(index);
    } else {
        _removeFeedbackOverlay(index);
        ensureGemVisible(index);
        _pickupSoundPlayed = false;
    }
    _animator->updateSelection(index, selected);
}

void BoardView::_activateOverlay(int index) {
    // One sound for each selection, however many gems it lifts.
    const bool isFirst =
        std::ranges::none_of(_parts.gems, [](const auto& gem) { return gem.second.lifted.has_value(); });
    if (isFirst || !_pickupSoundPlayed) Outside::get().playSound("Gem_pickup");
    _pickupSoundPlayed = true;
    BoardGem& gem = _parts.gems[index];
    if (auto* popIn = static_cast<engine::IntervalAction*>(gem.node->getActionByTag(PopIn))) {
        popIn->update(1);
        gem.node->stopAction(popIn);
    }
    gem.lifted = {gem.node->getScale(), gem.node->getPosition()};
    _gemAnimator->playLift(gem.node.get(), nullptr);
}

void BoardView::_deactivateOverlay(int index, bool animate) {
    const auto gem = _parts.gems.find(index);
    if (gem == _parts.gems.end() || !gem->second.lifted) return;
    const engine::RefPtr<Node> node = gem->second.node;
    const BoardGem::Rest rest = *std::exchange(gem->second.lifted, std::nullopt);
    if (animate && !_selectionEffectsSuppressed)
        _gemAnimator->playDrop(node.get(), rest.scale, nullptr);
    else
        _gemAnimator->resetGem(node.get(), rest.scale, rest.position);
    if (!_selectionEffectsSuppressed) node->setVisible(true);
}

std::vector<int> BoardView::getLiftedGems() const {
    std::vector<int> lifted;
    for (const auto& [index, gem] : _parts.gems)
        if (gem.lifted) lifted.push_back(index);
    return lifted;
}

void BoardView::setSuppressSelectionEffects(bool suppress) {
    if (std::exchange(_selectionEffectsSuppressed, suppress) == suppress) return;
    _pickupSoundPlayed = false;
    if (!suppress)
        for (const int index : getLiftedGems()) _removeFeedbackOverlay(index);
}

void BoardView::unsuppressKeepingSelection(const std::set<int>& indices) {
    if (!std::exchange(_selectionEffectsSuppressed, false)) return;
    for (const int index : getLiftedGems())
        if (!indices.contains(index)) _removeFeedbackOverlay(index);
}

}  // namespace Vellora
