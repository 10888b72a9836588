#include "deruvo/views/board/BoardAnimator.h"

#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"

namespace Vellora {

using engine::Node, engine::RefPtr, engine::Vec2;

namespace {

constexpr float SlideSeconds = 0.2f;
constexpr float LongestFlight = 3;
constexpr const char* SafetyKey = "fly_safety_visible";

float getWorldScale(const Node& node) {
    return node.getNodeToWorldTransform()[0][0];
}

}  // namespace

void BoardAnimator::updateSelection(int index, bool selected) {
    Node* node = _parts.getGemNode(index);
    if (!node) return;
    if (node->isVisible()) node->setOpacity(255);
    node->setLocalZOrder(selected ? 100 : _parts.isSlot(index) ? 10 : 0);
    if (!selected && node->getParent() == _parts.getHome(index)) node->setPosition(getCalculatedPosition(index));
}

void BoardAnimator::playMoveAnim(int from, int to, Done done, bool flies, Node* given, bool keepMapping) {
    const RefPtr<Node> node = given ? given : _parts.getGemNode(from);
    if (!node) {
        if (done) done();
        return;
    }
    if (!keepMapping && _parts.getGemNode(to) != node) {
        if (_parts.getGemNode(from) != node) {
            _parts.remove(from);
            _parts.gems[from].node = node;
        }
        _parts.rekey(from, to);
    }
    moveToPlace(*node, to, std::move(done), flies);
}

void BoardAnimator::moveToPlace(Node& node, int to, Done done, bool flies) {
    const Vec2 start = node.getParent() ? node.getParent()->convertToWorldSpace(node.getPosition()) : Vec2();
    const float startScale = getWorldScale(node);
    node.stopAllActions();
    node.setOpacity(255);  // Its cell may just have opened.
    node.unschedule(SafetyKey);
    handleReparenting(node, to);
    node.setLocalZOrder(_parts.isSlot(to) ? 10 : 0);
    if (_onFlyEffectRequest)
        _executeFlyAnimation(node, to, start, startScale, std::move(done), flies);
    else
        _executeLocalMoveAnimation(node, to, std::move(done));
}

void BoardAnimator::_executeLocalMoveAnimation(Node& node, int to, Done done) {
    node.setScale(calculateTargetScale(node, to));
    engine::IntervalAction* move = engine::MoveTo::create(SlideSeconds, getCalculatedPosition(to));
    if (done) move = engine::Sequence::create(move, engine::Call::create(std::move(done)));
    node.runAction(move);
}

void BoardAnimator::_executeFlyAnimation(Node& node, int to, Vec2 start, float startScale, Done done, bool flies) {
    _parts.putToRest(node, to);
    node.setVisible(false);

    const RefPtr<Node> held = &node;
    const engine::WeakPtr<BoardAnimator> self = this;
    const auto arrived = [self, held, to, done = std::move(done)] {
        if (self) self->arrive(*held, to);
        if (done) done();
    };
    // Should the flight never end, the gem is shown all the same.
    node.scheduleOnce([this, &node, to](float) { arrive(node, to); }, SafetyKey, LongestFlight);
    const Node* home = node.getParent();
    const Vec2 end = home ? home->convertToWorldSpace(node.getPosition()) : start;
    const std::string picture = _parts.gems[to].picture;
    _onFlyEffectRequest(node.getTag(), start, end, picture, startScale, getWorldScale(node), arrived, flies);
}

void BoardAnimator::arrive(Node& node, int to) {
    node.unschedule(SafetyKey);
    if (_parts.getGemNode(to) != &node || node.isVisible()) return;  // it went on meanwhile
    if (_canShowNode && !_canShowNode(&node)) return;
    node.setVisible(true);
    if (!_parts.gems[to].lifted) node.setScale(calculateTargetScale(node, to));
}

void BoardAnimator::playSwapAnim(int a, int b, Done done, bool flies) {
    const RefPtr<Node> nodes[] = {_parts.getGemNode(a), _parts.getGemNode(b)};
    auto gemA = _parts.gems.extract(a), gemB = _parts.gems.extract(b);
    if (gemA) gemA.key() = b, _parts.gems.insert(std::move(gemA));
    if (gemB) gemB.key() = a, _parts.gems.insert(std::move(gemB));

    const auto underWay = std::make_shared<int>(bool(nodes[0]) + bool(nodes[1]));
    if (*underWay == 0 && done) done();
    const auto landed = [underWay, done = std::move(done)] {
        if (--*underWay == 0 && done) done();
    };
    if (nodes[0]) moveToPlace(*nodes[0], b, landed, flies);
    if (nodes[1]) moveToPlace(*nodes[1], a, landed, flies);
}

}  // namespace Vellora
