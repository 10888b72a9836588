// Script actions that change what labels, progress bars, sprites and skeletons show.
#include "drovik/script/ActionStep.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/pictures/TextureCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/ProgressTimer.h"
#include "skeleton/SkeletonNode.h"
#include "text/TakesText.h"

namespace vorn {

using skeleton::SkeletonAnimation;
using skeleton::SkeletonAnimation4;

// ---- Labels

template <class Write>
void VornBehaviacTree::writeLabel(Step& step, const NodeName& name, Write write) {
    // Shared by the label actions. The step belongs to the caller, so the lookup and the check of
    // the kind write to the same error.
    auto* node = step.node(name);
    // Leaves before the check below, so a missing node is not reported as one that is no label.
    if (!node) return;
    if (auto* label = dynamic_cast<TakesText*>(node)) return write(*label);
    step.error.set(QuiverErrorInfo::LookUp, "[%s] 名字对应的节点不是字体", name.key.c_str());
}

void VornBehaviacTree::setLabelTitle(Text block, Text node, Text text) {
    Step step(*this, block);
    // The text is handed over as it came; it is not the name of a variable, as the placeholders'
    // arguments are.
    writeLabel(step, node, [&](TakesText& label) { label.setLocalizationString(text); });
}

void VornBehaviacTree::setSceneLabelTitle(Text block, Text scene, Text node, Text text) {
    Step step(*this, block);
    writeLabel(step, {scene, node}, [&](TakesText& label) { label.setLocalizationString(text); });
}

// The four strings name variables of the tree, and the label gets their values. If `a` is "score"
// and that variable holds "12", the first placeholder is given "12".
void VornBehaviacTree::fillPlaceHolders(Text block, const NodeName& name,
                                        const std::array<const std::string*, 4>& names) {
    Step step(*this, block);
    std::array<std::string, 4> texts;
    // All four are read before the label is looked up, so a missing variable is met even when
    // there is no such label.
    for (size_t i = 0; i < texts.size(); ++i) texts[i] = getLocalTreeString(*names[i]);
    writeLabel(step, name,
               [&](TakesText& label) { label.updatePlaceHolderContent(texts[0], texts[1], texts[2], texts[3]); });
}

void VornBehaviacTree::updateLabelPlaceHolder(Text block, Text node, Text a, Text b, Text c, Text d) {
    // The pointers are used only until this call returns, so the strings need no copies here.
    fillPlaceHolders(block, node, {&a, &b, &c, &d});
}

void VornBehaviacTree::updateSceneLabelPlaceHolder(Text block, Text scene, Text node, Text a, Text b, Text c, Text d) {
    // The pair names a node inside a sub-scene; the action above passes the node's name alone. The
    // other pairs of actions below differ in the same way.
    fillPlaceHolders(block, {scene, node}, {&a, &b, &c, &d});
}

// ---- Progress bars

void VornBehaviacTree::setProgress(Text block, const NodeName& name, float percentage) {
    Step step(*this, block);
    // dynamic_cast passes null through, so a missing node and a node of another kind both end here
    // without a change. The percentage is not limited here.
    if (auto* bar = dynamic_cast<engine::ProgressTimer*>(step.node(name))) bar->setPercentage(percentage);
}

void VornBehaviacTree::vornProgressBar(Text block, Text node, float percentage) {
    setProgress(block, node, percentage);
}

void VornBehaviacTree::sceneProgressBar(Text block, Text scene, Text node, float percentage) {
    setProgress(block, {scene, node}, percentage);
}

// ---- Sprites

void VornBehaviacTree::showPicture(Text block, const NodeName& name, Text fileVariable) {
    // The last argument names a variable of the tree, and its value is the file to show.
    Step step(*this, block);
    const std::string file = getLocalTreeString(fileVariable);
    auto* sprite = dynamic_cast<engine::Sprite*>(step.node(name));
    // A node that is no sprite is passed over, and this function records nothing for it.
    if (!sprite) return;
    // The cache is asked before the sprite is touched. If it has no texture for the file, the
    // sprite keeps its picture and the error names the file.
    if (engine::TextureCache::get().addImage(file)) return sprite->setTexture(file);
    step.error.set(QuiverErrorInfo::LookUp, "[%s] 没有找到这个纹理", file.c_str());
}

void VornBehaviacTree::setSpriteImage(Text block, Text node, Text file) {
    showPicture(block, node, file);
}

void VornBehaviacTree::setSubvornSpriteImage(Text block, Text scene, Text node, Text file) {
    showPicture(block, {scene, node}, file);
}

void VornBehaviacTree::showFrame(Text block, const NodeName& name, Text sheetVariable, Text frameVariable) {
    Step step(*this, block);
    // Sheet and frame are both names of variables. From here on only their values count, also in
    // the text of the error.
    const std::string sheet = getLocalTreeString(sheetVariable), frameName = getLocalTreeString(frameVariable);
    auto* sprite = dynamic_cast<engine::Sprite*>(step.node(name));
    if (!sprite) return;
    // Must stay behind the check of the sprite: having found it under this name is what vouches
    // for the scene, which is used without a test for null. The frame comes from the animation
    // manager of the sprite's own scene, not from that of the scene whose script runs.
    auto* player = step.scene(name.scene)->getVORNAnimationManager();
    auto* frame = player ? player->getSpriteFrameByName(frameName, sheet, true) : nullptr;
    if (frame) return sprite->setSpriteFrame(frame);
    step.error.set(QuiverErrorInfo::LookUp, "[%s] [%s] 没有找到这个纹理", sheet.c_str(), frameName.c_str());
}

void VornBehaviacTree::setSpritePlist(Text block, Text node, Text sheet, Text frame) {
    showFrame(block, node, sheet, frame);
}

void VornBehaviacTree::setSubvornSpritePlist(Text block, Text scene, Text node, Text sheet, Text frame) {
    showFrame(block, {scene, node}, sheet, frame);
}

// ---- Skeletons

template <class Skeleton>
void VornBehaviacTree::setSkin(Text block, const NodeName& name, Text skin) {
    Step step(*this, block);
    // The template parameter picks the skeleton class to look for. The two classes are not
    // interchangeable here, so each has its own script action.
    auto* skeleton = step.nodeOfKind<Skeleton>(name);
    if (!skeleton) return;
    skeleton->setSkin(skin);
    // Has to follow setSkin: a new skin alone leaves attachments of the old one in the slots, and
    // the setup pose makes the slots take theirs from the new skin.
    skeleton->setSlotsToSetupPose();
}

// Plays on track 0, so a new animation takes the place of the one that this track was playing.
// Without `loop` it runs through once.
template <class Skeleton>
void VornBehaviacTree::playSkeleton(Text block, const NodeName& name, Text animation, bool loop) {
    Step step(*this, block);
    if (auto* skeleton = step.nodeOfKind<Skeleton>(name)) skeleton->setAnimation(0, animation, loop);
}

void VornBehaviacTree::setSpineSkeletonSkin(Text block, Text node, Text skin) {
    setSkin<SkeletonAnimation>(block, node, skin);
}

void VornBehaviacTree::setSpine4SkeletonSkin(Text block, Text node, Text skin) {
    setSkin<SkeletonAnimation4>(block, node, skin);
}

void VornBehaviacTree::setSubVornSpineSkeletonSkin(Text block, Text scene, Text node, Text skin) {
    setSkin<SkeletonAnimation>(block, {scene, node}, skin);
}

void VornBehaviacTree::setSubVornSpine4SkeletonSkin(Text block, Text scene, Text node, Text skin) {
    setSkin<SkeletonAnimation4>(block, {scene, node}, skin);
}

void VornBehaviacTree::setSpineSkelFrame(Text block, Text node, Text animation, bool loop) {
    playSkeleton<SkeletonAnimation>(block, node, animation, loop);
}

void VornBehaviacTree::setSpine4SkelFrame(Text block, Text node, Text animation, bool loop) {
    playSkeleton<SkeletonAnimation4>(block, node, animation, loop);
}

void VornBehaviacTree::setSubVornSpineSkelFrame(Text block, Text scene, Text node, Text animation, bool loop) {
    playSkeleton<SkeletonAnimation>(block, {scene, node}, animation, loop);
}

void VornBehaviacTree::setSubVornSpine4SkelFrame(Text block, Text scene, Text node, Text animation, bool loop) {
    playSkeleton<SkeletonAnimation4>(block, {scene, node}, animation, loop);
}

}  // namespace vorn
