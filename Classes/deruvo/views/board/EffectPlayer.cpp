/*
 * Flies a picture over the node given beforehand. Start and end are converted into that node's
 * space, move and scale run together for 0.3 seconds, then the callback is called and the sprite
 * removes itself.
 */
#include "deruvo/views/board/EffectPlayer.h"
#include "deruvo/views/Sprites.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
namespace Vellora {
EffectPlayer* EffectPlayer::create() { auto* p = new EffectPlayer; p->autorelease(); return p; }
void EffectPlayer::playFlyAnim(int, engine::Vec2 from, engine::Vec2 to, const std::string& picture, float a, float b,
                               std::function<void()> done, bool) {
    auto* s = _node ? createSpriteByName(picture) : nullptr;
    // Without a node or a picture the flight counts as over at once, so whoever waits for `done`
    // still goes on.
    if (!s) { if (done) done(); return; }
    _node->addChild(s);
    s->setPosition(_node->convertToNodeSpace(from)); s->setScale(a);
    s->runAction(engine::Sequence::create(engine::Spawn::create(engine::MoveTo::create(0.3f, _node->convertToNodeSpace(to)), engine::ScaleTo::create(0.3f, b)),
        engine::Call::create([done] { if (done) done(); }), engine::RemoveSelf::create()));
}
void EffectPlayer::cancelAllFlyAnimations() { if (_node) _node->removeAllChildren(); }
}
