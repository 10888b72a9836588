// What a baked node plays.
#include "bake/node/VornBakeNode.h"

#include "bake/files/VornSpineBakeManage.h"
#include "bake/models/VornMixAnimationBakeModel.h"
#include "base/Log.h"

using engine::RefPtr;

VornBakeNode* VornBakeNode::create() {
    return engine::create<VornBakeNode>();
}

VornBakeNode* VornBakeNode::create(const std::string& key) {
    VornBakeNode* node = create();
    node->_bakeFileKey = key;
    node->startAutoDraw();
    return node;
}

VornBakeNode::VornBakeNode() = default;
VornBakeNode::~VornBakeNode() = default;

// ---- The file

void VornBakeNode::setBakeDataFile(const std::string& path) {
    constexpr std::string_view Ending = VornSpineBakeManage::Ending;
    const size_t name = path.rfind('/') + 1;
    _bakeDataFile = path;
    _bakeFileKey = path.substr(name);
    if (path.empty()) return _stopSelfDraw();
    if (_bakeFileKey.find(Ending) != std::string::npos) _bakeFileKey.resize(_bakeFileKey.size() - Ending.size());
    VornSpineBakeManage::getInstance()->loadAnimationFile(_bakeFileKey, path.substr(0, name), false);
}

std::vector<std::string> VornBakeNode::getAnimations() const {
    std::vector<std::string> names;
    VornSpineBakeManage::getInstance()->fetchAnimations(_bakeFileKey, names);
    return names;
}

VornAnimationBakeModel* VornBakeNode::findAnimation(const std::string& name) const {
    return VornSpineBakeManage::getInstance()->getAnimateByName(_bakeFileKey, name);
}

float VornBakeNode::getAnimDuration(const std::string& name) const {
    const VornAnimationBakeModel* animation = findAnimation(name);
    if (!animation || animation->getCurrentFrameRate() <= 0) return 0;
    return float(animation->getTotalBakeFrame()) / float(animation->getCurrentFrameRate());
}

// ---- Starting

bool VornBakeNode::switchAnimation(const std::string& name, bool loop) {
    const RefPtr<VornBakeNode> alive(this);
    const RefPtr<VornAnimationBakeModel> animation = findAnimation(name);
    if (!animation && !VornSpineBakeManage::getInstance()->hasFailed(_bakeFileKey, name))
        base::log::error("bake", "\"%s\" has no animation \"%s\"", _bakeFileKey.c_str(), name.c_str());
    stopCurrentAnimation();
    begin(animation);
    if (animation) _loop = loop;
    return bool(animation);
}

void VornBakeNode::begin(RefPtr<VornAnimationBakeModel> animation) {
    _currentAnimation = std::move(animation);
    _finished = !_currentAnimation;
    _isHeld = false;
    resetPlayInfo();
}

bool VornBakeNode::playAnimation(const std::string& name, bool loop, float speed) {
    const RefPtr<VornBakeNode> alive(this);
    if (_bakeFileKey.empty()) _stopSelfDraw();
    if (_bakeFileKey.empty() || !switchAnimation(name, loop)) return false;
    startAutoDraw();
    _currentAnimation->setCurrentFrameRate(bake::toWhole(speed * FrameRate));
    handleEvent(_eventCallback);
    return true;
}

void VornBakeNode::handleEvent(const EventCallback& callback) {
    if (_currentAnimation) _currentAnimation->handleEventByFrame(this, callback);
}

void VornBakeNode::setBakeFrame(const VornBakeNodeFrame& frame) {
    const RefPtr<VornBakeNode> alive(this);
    const float time = frame.time;
    _bakeFrame = frame;
    if (frame.animationName.empty()) return _stopSelfDraw();
    if (!switchAnimation(frame.animationName, frame.loop)) return;
    stopAutoDraw();
    _startSelfDraw();
    updateSelfFunc(time, true);
    _needsFirstUpdate = false;
}

// ---- Fading

VornMixAnimationBakeModel* VornBakeNode::getFade() const {
    if (!_currentAnimation || !_currentAnimation->isMixAnimation()) return nullptr;
    return static_cast<VornMixAnimationBakeModel*>(_currentAnimation.get());
}

bool VornBakeNode::playMixAnimation(const std::string& name, bool loop, float duration, engine::Vec2 offset) {
    if (const auto* running = getFade(); running && !_finished) {
        if (!isAtEnd()) return false;
        begin(running->getNextAnimation());  // its listener is being told of the end
    }
    const auto fade = engine::make<VornMixAnimationBakeModel>();
    if (!_currentAnimation || getFade() ||
        !fade->setMixInfo(_shown.frame, duration, capturePose(), name, _currentAnimation->getAimationName(),
                          _bakeFileKey, offset, _shown.fraction))
        return playAnimation(name, loop, 1);
    begin(fade);
    _loop = loop;
    return true;
}

/// As it was baked, without offset, tint and opacity: those are put on top of the fade.
std::map<int32_t, BKAE_FRAME_PLAY> VornBakeNode::capturePose() const {
    std::map<int32_t, BKAE_FRAME_PLAY> plays;
    for (const auto& [index, slot] : _currentAnimation->getSlotArr()) {
        slot->initBKAE_FRAME_PLAY(plays[index]);
        if (!slot->getFrameSkip(_shown.frame)) slot->getTriangles(_shown.frame, plays[index], _shown.fraction);
    }
    return plays;
}

// ---- Stopping and pausing

void VornBakeNode::tell(VBN_STATE state) {
    const RefPtr<VornBakeNode> alive(this);
    if (const Listener listener = _listener) listener(_currentAnimation->getAimationName(), state);
}

bool VornBakeNode::hold(bool isHeld, VBN_STATE state) {
    if (_finished) return false;
    _isHeld = isHeld;
    _finished = state == VBN_STOP;
    tell(state);
    return true;
}

bool VornBakeNode::stopCurrentAnimation() {
    return hold(false, VBN_STOP);
}

bool VornBakeNode::pauseCurrentAnimation() {
    return hold(true, VBN_PAUSE);
}

bool VornBakeNode::resumeCurrentAnimation() {
    return hold(false, VBN_RESUME);
}

// ---- What it keeps for each slot

const VornAnimationBakeModel* VornBakeNode::getSlotOwner() const {
    const auto* fade = getFade();
    return fade ? fade->getNextAnimation() : _currentAnimation.get();
}

void VornBakeNode::resetPlayInfo() {
    _framePlayBySlot.clear();
    if (_currentAnimation) {
        _needsFirstUpdate = true;
        _totalFrames = _currentAnimation->getTotalBakeFrame();
        updateRealCurrentBakeFrame(0);
        _currentFrame = getFade() ? 0 : 1;
        _drawOrderCursor = _cursorFrame = 0;
        for (const auto& [index, slot] : getSlotOwner()->getSlotArr()) {
            _framePlayBySlot.resize(size_t(index) + 1);
            slot->initBKAE_FRAME_PLAY(_framePlayBySlot.back());
        }
    }
    _reloadVertMap();
}

void VornBakeNode::_reloadVertMap() {
    _vertArrays.clear();
    if (!_currentAnimation) return;
    for (const auto& [index, slot] : getSlotOwner()->getSlotArr()) {
        BKAE_FRAME_PLAY& play = _framePlayBySlot[size_t(index)];
        play.vertIndex = int32_t(_vertArrays.size());
        play.uvReady = false;
        _vertArrays.resize(_vertArrays.size() + slot->getMostVertices());
    }
    attachNodeBeUpdated();
}
