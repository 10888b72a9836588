// Script actions that change what labels, progress bars, sprites and skeletons show.
#include "drovik/script/actions/ActionStep.h"
#include "skeleton/SkeletonNode.h"

namespace vorn {
namespace {

// Passes script requests for new texts, bar values, images, skins and animations on to a scene.
// Each action opens a Step for its block, takes the scene from it and gives step.error to the
// scene call to fill in. The actions come in pairs: one names just a node, the other also names
// the scene that holds it. Skeleton actions look their node up first and hand the pointer to one
// of the two templates here. These are templates because the two kinds of skeleton are separate
// types that share the method names used.
template <class Skeleton>
void setSkin(Skeleton* skeleton, const std::string& skin) {
    // Callers pass the result of their lookup straight in without testing it, so null has to be
    // caught here before the first use.
    if (!skeleton) return;
    skeleton->setSkin(skin);
    // Has to follow setSkin: slots can keep the attachments they already show until the setup pose
    // picks them again, now from the new skin. It also resets slot changes made by a running
    // animation, until that animation applies them again.
    skeleton->setSlotsToSetupPose();
}

template <class Skeleton>
void play(Skeleton* skeleton, const std::string& animation, bool loop) {
    // Everything plays on track 0, so a new animation takes the place of the one started before it
    // instead of running on top of it.
    if (skeleton) skeleton->setAnimation(0, animation, loop);
}

}  // namespace

// ---- Labels

void VornBehaviacTree::setLabelTitle(Text block, Text node, Text text) {
    Step step(*this, block);
    step.scene().setLabelTitle(node, text, step.error);
}

void VornBehaviacTree::setSceneLabelTitle(Text block, Text scene, Text node, Text text) {
    Step step(*this, block);
    step.scene().setSubvornLabelTitle(scene, node, text, step.error);
}

void VornBehaviacTree::updateLabelPlaceHolder(Text block, Text node, Text a, Text b, Text c, Text d) {
    Step step(*this, block);
    // The names a to d are looked up as temporary variables, and the texts are used in the same
    // order: texts[0] belongs to a, texts[3] to d.
    const auto texts = getLocalTreeStrings(a, b, c, d);
    step.scene().updatePlaceHolder(node, texts[0], texts[1], texts[2], texts[3], step.error);
}

void VornBehaviacTree::updateSceneLabelPlaceHolder(Text block, Text scene, Text node, Text a, Text b, Text c, Text d) {
    Step step(*this, block);
    const auto texts = getLocalTreeStrings(a, b, c, d);
    step.scene().updateSubvornPlaceHolder(scene, node, texts[0], texts[1], texts[2], texts[3], step.error);
}

// ---- Progress bars

void VornBehaviacTree::vornProgressBar(Text block, Text node, float percentage) {
    Step step(*this, block);
    // The percentage goes on as the script gave it; no range is enforced at this level.
    step.scene().vornProgressBar(node, percentage, step.error);
}

void VornBehaviacTree::sceneProgressBar(Text block, Text scene, Text node, float percentage) {
    Step step(*this, block);
    step.scene().subvornProgressBar(scene, node, percentage, step.error);
}

// ---- Sprites

void VornBehaviacTree::setSpriteImage(Text block, Text node, Text file) {
    Step step(*this, block);
    // Only file is looked up as a temporary variable; node is used as written.
    step.scene().setSpriteImage(node, getLocalTreeString(file), step.error);
}

void VornBehaviacTree::setSubvornSpriteImage(Text block, Text scene, Text node, Text file) {
    Step step(*this, block);
    step.scene().setSubvornSpriteImage(scene, node, getLocalTreeString(file), step.error);
}

void VornBehaviacTree::setSpritePlist(Text block, Text node, Text sheet, Text frame) {
    Step step(*this, block);
    const auto [sheetName, frameName] = getLocalTreeStrings(sheet, frame);
    step.scene().setSpritePlist(node, sheetName, frameName, step.error);
}

void VornBehaviacTree::setSubvornSpritePlist(Text block, Text scene, Text node, Text sheet, Text frame) {
    Step step(*this, block);
    const auto [sheetName, frameName] = getLocalTreeStrings(sheet, frame);
    step.scene().setSubvornSpritePlist(scene, node, sheetName, frameName, step.error);
}

// ---- Skeletons

void VornBehaviacTree::setSpineSkeletonSkin(Text block, Text node, Text skin) {
    Step step(*this, block);
    // The skin name is used as written, unlike the image names above, which are looked up first.
    setSkin(step.scene().getSpineByKey(node, step.error), skin);
}

void VornBehaviacTree::setSpine4SkeletonSkin(Text block, Text node, Text skin) {
    Step step(*this, block);
    setSkin(step.scene().getSpine4ByKey(node, step.error), skin);
}

void VornBehaviacTree::setSubVornSpineSkeletonSkin(Text block, Text scene, Text node, Text skin) {
    Step step(*this, block);
    setSkin(step.scene().getSubvornSpineByKey(scene, node, step.error), skin);
}

void VornBehaviacTree::setSubVornSpine4SkeletonSkin(Text block, Text scene, Text node, Text skin) {
    Step step(*this, block);
    setSkin(step.scene().getSubvornSpine4ByKey(scene, node, step.error), skin);
}

void VornBehaviacTree::setSpineSkelFrame(Text block, Text node, Text animation, bool loop) {
    Step step(*this, block);
    // Starts a whole animation by its name, looping if asked; no single frame is picked.
    play(step.scene().getSpineByKey(node, step.error), animation, loop);
}

void VornBehaviacTree::setSpine4SkelFrame(Text block, Text node, Text animation, bool loop) {
    Step step(*this, block);
    play(step.scene().getSpine4ByKey(node, step.error), animation, loop);
}

void VornBehaviacTree::setSubVornSpineSkelFrame(Text block, Text scene, Text node, Text animation, bool loop) {
    Step step(*this, block);
    play(step.scene().getSubvornSpineByKey(scene, node, step.error), animation, loop);
}

void VornBehaviacTree::setSubVornSpine4SkelFrame(Text block, Text scene, Text node, Text animation, bool loop) {
    Step step(*this, block);
    play(step.scene().getSubvornSpine4ByKey(scene, node, step.error), animation, loop);
}

}  // namespace vorn
