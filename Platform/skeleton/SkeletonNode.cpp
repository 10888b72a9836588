#include "skeleton/SkeletonNode.h"

#include "engine/drawing/Renderer.h"

namespace skeleton {

using engine::Vec2;

SkeletonNode::SkeletonNode() = default;
SkeletonNode::~SkeletonNode() = default;

// ---- Skeleton

void SkeletonNode::setDataFile(std::string_view file) {
    _dataFile = file;
    if (!_atlasFile.empty()) changeSkeleton(_dataFile, _atlasFile);
}

void SkeletonNode::setAtlasFile(std::string_view file) {
    _atlasFile = file;
    if (!_dataFile.empty()) changeSkeleton(_dataFile, _atlasFile);
}

bool SkeletonNode::changeSkeleton(std::string_view dataFile, std::string_view atlasFile, float scale) {
    const auto atlas = Atlas::read(atlasFile);
    setSkeletonData(atlas ? SkeletonData::read(dataFile, atlas.get(), scale) : nullptr);
    return _data != nullptr;
}

void SkeletonNode::setSkeletonData(engine::RefPtr<SkeletonData> data) {
    _skin = nullptr;
    _state = data ? std::make_unique<AnimationState>(data) : nullptr;
    _data = std::move(data);
    _pose = _data ? _data->setupPose : Pose();
    placeBones();
    if (_data) initialize();
}

// ---- Pose

void SkeletonNode::setSkin(std::string_view name) {
    const Skin* skin = _data ? _data->findSkin(name) : nullptr;
    if (skin) _skin = skin;
}

void SkeletonNode::setToSetupPose() {
    if (!_data) return;
    _pose = _data->setupPose;
    placeBones();
}

void SkeletonNode::setSlotsToSetupPose() {
    if (!_data) return;
    _pose.slots = _data->setupPose.slots;
    _pose.order = _data->setupPose.order;
}

void SkeletonNode::placeBones() {
    _places.resize(_pose.bones.size());
    for (size_t i = 0; i < _places.size(); ++i) {
        const BonePose& bone = _pose.bones[i];
        const int parent = _data->bones[i].parent;
        const Place around = parent < 0 ? Place() : _places[size_t(parent)];
        const Vec2 x = Vec2(bone.scale.x, 0).rotated(-engine::toRadians(bone.rotation));
        const Vec2 y = Vec2(0, bone.scale.y).rotated(-engine::toRadians(bone.rotation));
        _places[i] = {around.x * x.x + around.y * x.y, around.x * y.x + around.y * y.y, around.at(bone.position)};
    }
}

// ---- Animation

TrackEntry* SkeletonNode::setAnimation(size_t track, std::string_view name, bool loop) {
    return _state ? _state->setAnimation(track, name, loop) : nullptr;
}

TrackEntry* SkeletonNode::getCurrent(size_t track) const {
    return _state ? _state->getCurrent(track) : nullptr;
}

void SkeletonNode::setEmptyAnimations(float mixSeconds) {
    if (_state) _state->setEmptyAnimations(mixSeconds);
}

void SkeletonNode::clearTrack(size_t track) {
    if (_state) _state->clearTrack(track);
}

void SkeletonNode::clearTracks() {
    if (_state) _state->clearTracks();
}

void SkeletonNode::onEnter() {
    Node::onEnter();
    scheduleUpdate();
}

void SkeletonNode::update(float seconds) {
    if (!_state || (!_movesHidden && !isVisibleWithParents())) return;
    const engine::RefPtr<SkeletonNode> alive(this);
    auto signals = std::move(_signals);
    _state->advance(seconds * _timeScale, signals);
    _state->apply(_pose);
    placeBones();

    for (const auto& signal : signals) {
        if (signal.event) {
            const auto listener = _eventListener;
            if (listener) listener(signal.entry.get(), *signal.event);
        } else {
            AnimationState::complete(*signal.entry);
            const auto listener = _completeListener;
            if (listener) listener(signal.entry.get());
        }
    }
    signals.clear();
    _signals = std::move(signals);
}

// ---- Drawing

const Attachment* SkeletonNode::findAttachment(int slot) const {
    const std::pair key(slot, _pose.slots[size_t(slot)].attachment);
    if (key.second < 0 || _data->skins.empty()) return nullptr;
    for (const Skin* skin : {_skin, &std::as_const(_data->skins)[0]}) {
        if (!skin) continue;
        const auto found = skin->attachments.find(key);
        if (found != skin->attachments.end()) return found->second.frame ? &found->second : nullptr;
    }
    return nullptr;
}

/// With premultiplied alpha, a colour whose alpha is 0 adds its light, so that all slots share one way of blending.
engine::Color4B SkeletonNode::colorOf(int slot) const {
    const engine::Color4F own = _pose.slots[size_t(slot)].color;
    const float alpha = own.a * float(_displayedOpacity);
    const auto part = [&](float value, uint8_t node) { return uint8_t(value * alpha * float(node) / 255); };
    return {part(own.r, _displayedColor.r), part(own.g, _displayedColor.g), part(own.b, _displayedColor.b),
            _data->slots[size_t(slot)].isAdditive ? uint8_t(0) : uint8_t(alpha)};
}

void SkeletonNode::forEachShownSlot(const std::function<void(const ShownSlot&)>& visitor) {
    for (const int slot : _pose.order) {
        const Attachment* attachment = findAttachment(slot);
        if (!attachment) continue;
        const Place& place = _places[size_t(_data->slots[size_t(slot)].bone)];
        const auto& bend = _pose.slots[size_t(slot)].bend;
        const engine::Color4B color = colorOf(slot);
        _vertices.clear();
        for (size_t i = 0; i < attachment->vertices.size(); ++i) {
            const Vec2 point = place.at(attachment->vertices[i] + (i < bend.size() ? bend[i] : Vec2()));
            const Vec2 picture = attachment->coordinates[i];
            _vertices.push_back({{point.x, point.y, 0}, color, picture.x, picture.y});
        }
        visitor({slot, *attachment, attachment->frame->getTexture(), _vertices});
    }
}

void SkeletonNode::draw(engine::Renderer& renderer, const engine::Mat4& transform, uint32_t) {
    const auto drawSlot = [&](const ShownSlot& shown) {
        renderer.addTriangles(getGlobalZOrder(), transform, {shown.texture}, shown.vertices,
                              shown.attachment.triangles);
    };
    forEachShownSlot(std::ref(drawSlot));
}

}  // namespace skeleton
