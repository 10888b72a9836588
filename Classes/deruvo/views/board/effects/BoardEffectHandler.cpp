/*
 * Runs the magnet and broom scenes and calls back after fixed times, not when a scene reports its
 * end. Magnet and empty-broom hint are read from file for each use by playOnce, which removes them
 * again after two seconds. The sweeping broom instead uses a scene that the caller owns, so that
 * one is hidden rather than removed. Weak pointers to broom and hint let cancelBroom reach them
 * while they exist.
 */
#include "deruvo/views/board/effects/BoardEffectHandler.h"

#include <cmath>

#include "base/Texts.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNReader.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace Vellora {

using engine::Call, engine::Delay, engine::Node, engine::Sequence, engine::Vec2;

namespace {

constexpr float SceneSeconds = 2;
constexpr float BroomSeconds = 1.5f;
constexpr int EffectZ = 200;

/// Reads a scene that plays by itself, and lets it go after its time. Null when there is none.
Node* playOnce(const std::string& file, Node& parent, BoardEffectHandler::Done done) {
    const auto reader = engine::make<drovik::VORNReader>(drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary());
    Node* scene = reader->readNodeGraphFromFile(file);
    if (!scene) {
        if (done) done();
        return nullptr;
    }
    parent.addChild(scene, EffectZ);
    scene->setPosition(0, 0);
    drovik::VORNAnimationManager& player = *reader->getAnimationManager();
    // A negative id means that no sequence is set to start by itself; sequence 0 is played then.
    player.runAnimations(std::max(player.getAutoPlaySequenceId(), 0), 0);
    const auto end = [scene, done = std::move(done)] {
        scene->removeFromParent();
        if (done) done();
    };
    scene->runAction(Sequence::create(Delay::create(SceneSeconds), Call::create(end)));
    return scene;
}

// The point (10, 20) becomes "{10.000000,20.000000}".
std::string toText(Vec2 point) {
    return base::format("{%f,%f}", double(point.x), double(point.y));
}

}  // namespace

void BoardEffectHandler::playMagnetEffect(Node& board, Done done) {
    Node* scene = playOnce("Lirasto_道具模块_使用磁铁.drovik", board, std::move(done));
    const float scale = board.getScale();
    // Undoes the board's scale: on a board at 0.5 the scene gets 2. A scale near 0 is left out
    // because its inverse would be huge.
    if (scene && scale > 0.01f && std::abs(scale - 1) > 0.001f) scene->setScale(1 / scale);
}

void BoardEffectHandler::playBroomEmptyInputEffect(Node& board, Done done) {
    const char* file = "Lirasto_道具模块_使用扫帚_缓存区无元素提示.drovik";
    Node* stage = engine::Director::get().getRunningScene();
    _hint = playOnce(file, stage ? *stage : board, std::move(done));
    // Without a running scene the hint is a child of the board, so the world's origin has to be
    // converted into board space.
    if (_hint && !stage) _hint->setPosition(board.convertToNodeSpace(Vec2()));
}

void BoardEffectHandler::cancelBroom() {
    if (_broom) _broom->setVisible(false);
    if (_hint) _hint->removeFromParent();
}

void BoardEffectHandler::playBroomEffect(Node& host, drovik::QuiverVornManager* scene, bool isStrip, Vec2 start,
                                         Vec2 end, Done done) {
    if (!scene) {
        if (done) done();
        return;
    }
    const std::map<std::string, std::string> way{{"StartPos", toText(start)}, {"EndPos", toText(end)}};
    for (const auto& [name, value] : way) scene->setCoderDataVar(name, value);
    // Scripts can't take a point apart.
    scene->setCoderDataVar("P-起点X", std::to_string(start.x));
    scene->setCoderDataVar("P-起点Y", std::to_string(start.y));
    // The root may still be hidden from an earlier sweep or from cancelBroom, so it is made
    // visible again before the script starts.
    if (Node* root = scene->getRootNode()) {
        root->setOpacity(255);
        root->setScale(1);
        root->setVisible(true);
    }
    scene->runBehaviacWhitFunName(isStrip ? "使用扫帚" : "更新", {}, way);

    // A strip's own scene must stay visible, so it isn't remembered, and neither `hide` nor
    // cancelBroom touches it.
    _broom = isStrip ? nullptr : scene->getRootNode();
    const auto hide = [own = _broom] {
        if (own) own->setVisible(false);
    };
    host.runAction(Sequence::create(Delay::create(BroomSeconds), Call::create(hide), Call::create(std::move(done))));
}

}  // namespace Vellora
