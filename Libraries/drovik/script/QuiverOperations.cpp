// What scripts and the game do to a scene through its manager.
#include "drovik/script/PathAction.h"
#include "drovik/script/QuiverVornManager.h"
#include "drovik/script/ScriptNumbers.h"
#include "drovik/services/VornAd.h"
#include "drovik/services/VornAudio.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/pictures/TextureCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/ProgressTimer.h"
#include "text/TakesText.h"

namespace drovik {
namespace {

using engine::Vec2;

TakesText* findLabel(const QuiverVornManager& scene, const std::string& key, QuiverErrorInfo& error) {
    engine::Node* node = scene.getNodeByKey(key, error);
    auto* label = dynamic_cast<TakesText*>(node);
    // Only for a node that exists, so that the record which getNodeByKey made of a missing one is
    // not overwritten.
    if (node && !label) error.set(QuiverErrorInfo::LookUp, "[%s] 名字对应的节点不是字体", key.c_str());
    return label;
}

}  // namespace

// ---- Nodes

void QuiverVornManager::showNode(Text key, QuiverErrorInfo& error) {
    if (engine::Node* node = getNodeByKey(key, error)) node->setVisible(true);
}

void QuiverVornManager::setLabelTitle(Text key, Text text, QuiverErrorInfo& error) {
    if (TakesText* label = findLabel(*this, key, error)) label->setLocalizationString(text);
}

void QuiverVornManager::updatePlaceHolder(Text key, Text a, Text b, Text c, Text d, QuiverErrorInfo& error) {
    // The four texts are shown as they are given. The script action of the tree reads them from
    // variables first.
    if (TakesText* label = findLabel(*this, key, error)) label->updatePlaceHolderContent(a, b, c, d);
}

void QuiverVornManager::vornProgressBar(Text key, float percentage, QuiverErrorInfo& error) {
    // A node that is no progress bar is left alone without a record; only a missing one sets the
    // error.
    if (auto* bar = dynamic_cast<engine::ProgressTimer*>(getNodeByKey(key, error))) bar->setPercentage(percentage);
}

void QuiverVornManager::setSpriteImage(Text key, Text file, QuiverErrorInfo& error) {
    auto* sprite = dynamic_cast<engine::Sprite*>(getNodeByKey(key, error));
    if (!sprite) return;
    // The sprite is changed only once the cache has the texture; otherwise it keeps what it shows
    // and the error names the file.
    if (engine::TextureCache::get().addImage(file)) return sprite->setTexture(file);
    error.set(QuiverErrorInfo::LookUp, "[%s] 没有找到这个纹理", file.c_str());
}

void QuiverVornManager::setSpritePlist(Text key, Text sheet, Text frame, QuiverErrorInfo& error) {
    auto* sprite = dynamic_cast<engine::Sprite*>(getNodeByKey(key, error));
    if (!sprite) return;
    // Without the stand-in for missing pictures, which would hide the error.
    auto* found = _animationManager ? _animationManager->getSpriteFrameByName(frame, sheet, false) : nullptr;
    // Without an animation manager `found` is null as well, so that case ends in the same error as
    // an unknown frame.
    if (found) return sprite->setSpriteFrame(found);
    error.set(QuiverErrorInfo::LookUp, "[%s] [%s] 没有找到这个纹理", sheet.c_str(), frame.c_str());
}

Vec2 QuiverVornManager::getWorldPosition(Text key, QuiverErrorInfo& error) const {
    const engine::Node* node = getNodeByKey(key, error);
    // A failure returns a default Vec2, which could pass for a real position. Callers have to look
    // at `error` to tell them apart.
    if (!node) return {};
    // The position is given in the parent's space, so the parent converts it. With the parent's
    // origin at (100, 50), neither scaled nor turned, a node at (10, 5) is at (110, 55) in the
    // world.
    if (const engine::Node* parent = node->getParent()) return parent->convertToWorldSpace(node->getPosition());
    error.set(QuiverErrorInfo::LookUp, "没有找到父节点无法转化为世界坐标");
    return {};
}

// ---- Timelines and animation files

void QuiverVornManager::playTimeLine(Text id, QuiverErrorInfo&) {
    // The counter is raised before it is used, so each play gets a new tag: after 4 comes 5.
    playOneTimeLine(id, ++_timelineTag);
}

void QuiverVornManager::playOneTimeLine(Text id, int tag) {
    const int number = textToTimelineId(id);
    // An id without a sequence, or a scene without an animation manager, starts nothing and leaves
    // no record, since this method has no error to write to.
    if (_animationManager && _animationManager->getSequence(number))
        _animationManager->runAnimationsWithTag(number, tag);
}

void QuiverVornManager::stopTimeLine(QuiverErrorInfo&) {
    // Takes no id: the request goes to the animation manager as a whole and not to one timeline.
    if (_animationManager) _animationManager->stopAllNodeAction();
}

// Common path for running an animation file on a node. `done` is called behind the movement; if
// there is no node or no path, nothing is run and `done` is not called.
void QuiverVornManager::runAnimFile(engine::Node* node, Text file, Vec2 start, Vec2 end, bool rotate,
                                    std::function<void()> done, QuiverErrorInfo& error) {
    // A null node is let through to here because the lookup that produced it has already had its
    // chance to record the error.
    engine::IntervalAction* way = node ? makePathAction(*node, file, start, end, rotate, error) : nullptr;
    // A sequence is built only when there is something to call at the end, so an empty function
    // never becomes an engine::Call.
    if (way) node->runAction(done ? engine::Sequence::create(way, engine::Call::create(std::move(done))) : way);
}

void QuiverVornManager::nodeSetAnimAction(Text key, Text file, Vec2 start, Vec2 end, bool rotate,
                                          QuiverErrorInfo& error) {
    // The empty braces stand for no callback, so the movement runs by itself and nobody is told of
    // its end.
    runAnimFile(getNodeByKey(key, error), file, start, end, rotate, {}, error);
}

// ---- Services

void QuiverVornManager::playWiseSound(Text bank, Text event, QuiverErrorInfo&) {
    vornprotocol::VornAudio::getInstance()->playAudio(bank, event);
}

bool QuiverVornManager::rewardVideoIsLoad(Text placement) const {
    return vornprotocol::VornAd::getInstance()->hasVideo(placement);
}

// ---- In sub-scenes

void QuiverVornManager::setSubvornLabelTitle(Text path, Text key, Text text, QuiverErrorInfo& error) {
    // The methods for sub-scenes find the scene by its path and then call its own method of the
    // same purpose. The key therefore belongs to the sub-scene, and both steps share one `error`.
    // An unknown path is recorded and changes nothing.
    if (auto* scene = getQuiverVornManagerByPath(path, error)) scene->setLabelTitle(key, text, error);
}

void QuiverVornManager::updateSubvornPlaceHolder(Text path, Text key, Text a, Text b, Text c, Text d,
                                                 QuiverErrorInfo& error) {
    if (auto* scene = getQuiverVornManagerByPath(path, error)) scene->updatePlaceHolder(key, a, b, c, d, error);
}

void QuiverVornManager::subvornProgressBar(Text path, Text key, float percentage, QuiverErrorInfo& error) {
    if (auto* scene = getQuiverVornManagerByPath(path, error)) scene->vornProgressBar(key, percentage, error);
}

void QuiverVornManager::setSubvornSpriteImage(Text path, Text key, Text file, QuiverErrorInfo& error) {
    // The file name is passed on unchanged; only the sprite's key is tied to the sub-scene.
    if (auto* scene = getQuiverVornManagerByPath(path, error)) scene->setSpriteImage(key, file, error);
}

void QuiverVornManager::setSubvornSpritePlist(Text path, Text key, Text sheet, Text frame, QuiverErrorInfo& error) {
    // Sheet and frame are looked up through the sub-scene's animation manager, not through this
    // scene's.
    if (auto* scene = getQuiverVornManagerByPath(path, error)) scene->setSpritePlist(key, sheet, frame, error);
}

float QuiverVornManager::getSubvornNodeGlobalPostionX(Text path, Text key, QuiverErrorInfo& error) const {
    const auto* scene = getQuiverVornManagerByPath(path, error);
    // 0 for an unknown path is also a valid coordinate, so only `error` shows the difference.
    return scene ? scene->getNodeGlobalPostionX(key, error) : 0;
}

float QuiverVornManager::getSubvornNodeGlobalPostionY(Text path, Text key, QuiverErrorInfo& error) const {
    const auto* scene = getQuiverVornManagerByPath(path, error);
    return scene ? scene->getNodeGlobalPostionY(key, error) : 0;
}

void QuiverVornManager::playSubvornTimeLine(Text path, Text id, QuiverErrorInfo& error) {
    // The id is looked up among the sub-scene's sequences. An unknown path sets the error, but an
    // unknown id does not.
    if (auto* scene = getQuiverVornManagerByPath(path, error)) scene->playTimeLine(id, error);
}

void QuiverVornManager::stopSubvornTimeLine(Text path, QuiverErrorInfo& error) {
    // Reaches only the scene at this path; the timelines of this manager are not asked to stop.
    if (auto* scene = getQuiverVornManagerByPath(path, error)) scene->stopTimeLine(error);
}

}  // namespace drovik
