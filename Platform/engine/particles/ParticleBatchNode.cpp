/*
 * Collects the quads of its member particle systems into one list at each draw and hands them to
 * the renderer in a single call. Membership is the batch pointer in the system itself: join sets
 * it after a child was added, letGo clears it before one is removed, and draw passes over children
 * without it.
 */
#include "engine/particles/ParticleBatchNode.h"

#include "engine/drawing/Renderer.h"
#include "engine/particles/ParticleNode.h"

namespace engine {

ParticleBatchNode* ParticleBatchNode::createWithTexture(Texture* texture) {
    return engine::create<ParticleBatchNode>(&ParticleBatchNode::initWithTexture, texture);
}

bool ParticleBatchNode::initWithTexture(Texture* texture) {
    _texture = texture;
    return texture && init();
}

void ParticleBatchNode::addChild(Node* child, int localZ, int tag) {
    Node::addChild(child, localZ, tag);
    join(child);
}

void ParticleBatchNode::addChild(Node* child, int localZ, std::string_view name) {
    Node::addChild(child, localZ, name);
    join(child);
}

void ParticleBatchNode::removeChild(Node* child, bool cleanup) {
    // Comes first, since the removal may drop the last reference to the child.
    letGo(child);
    Node::removeChild(child, cleanup);
}

void ParticleBatchNode::removeAllChildrenWithCleanup(bool cleanup) {
    for (const RefPtr<Node>& child : _children) letGo(child.get());
    Node::removeAllChildrenWithCleanup(cleanup);
}

void ParticleBatchNode::join(Node* child) {
    auto* system = dynamic_cast<ParticleNode*>(child);
    // Checks the parent too, so a child that did not end up here is left alone.
    if (!system || system->getParent() != this) return;
    if (system->getTexture() && system->getTexture() != getTexture()) return;
    // Every child counts here, not just systems, so the blend is taken over only from an only
    // child.
    if (_children.size() == 1) _blend = system->getBlendFunc();
    system->setBatchNode(this);
}

void ParticleBatchNode::letGo(Node* child) {
    auto* system = dynamic_cast<ParticleNode*>(child);
    if (system && system->getBatchNode() == this) system->setBatchNode(nullptr);
}

void ParticleBatchNode::draw(Renderer& renderer, const Mat4& transform, uint32_t) {
    _quads.clear();
    for (const RefPtr<Node>& child : _children) {
        auto* system = dynamic_cast<ParticleNode*>(child.get());
        if (!system || system->getBatchNode() != this || !system->isVisible()) continue;
        // Set before the quads are built: after a first system with 100 quads, the second one
        // begins at 100.
        system->setAtlasIndex(_quads.size());
        system->updateParticleQuads();
        _quads.insert(_quads.end(), system->getQuads().begin(), system->getQuads().end());
    }
    renderer.addQuads(getGlobalZOrder(), transform, {getTexture(), _blend}, _quads);
}

}  // namespace engine
