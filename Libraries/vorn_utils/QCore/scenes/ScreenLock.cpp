/*
 * Puts a touch-blocking layer on the running scene, which goes by its own timed action or by the
 * caller's tag. No lock is remembered here, and without a running scene nothing is locked.
 */
#include "vorn_utils/QCore/scenes/ScreenLock.h"

#include "drovik/nodes/CCBlockTouchLayer.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "vorn_utils/QCore/Platform.h"

namespace vornutils {

namespace {

constexpr int InFront = 100000;

engine::Scene* runningScene() {
    return engine::Director::get().getRunningScene();
}

}  // namespace

void LockScreenForSec(float seconds) {
    Platform::getInstance()->reportLog("LockScreenForSec start");
    if (engine::Scene* scene = runningScene()) {
        engine::Node* lock = drovik::CCBlockTouchLayer::create();
        scene->addChild(lock);
        // The wait and the removal run on the lock itself, so no tag is needed to end it.
        lock->runAction(engine::Sequence::create(engine::Delay::create(seconds), engine::RemoveSelf::create()));
    }
    Platform::getInstance()->reportLog("LockScreenForSec end");
}

void LockScreenByTag(int tag) {
    if (engine::Scene* scene = runningScene()) scene->addChild(drovik::CCBlockTouchLayer::create(), InFront, tag);
}

// Searches the scene that runs now, so a lock on an earlier scene stays there.
void unLockScreenByTag(int tag) {
    if (engine::Scene* scene = runningScene()) scene->removeChildByTag(tag);
}

}  // namespace vornutils
