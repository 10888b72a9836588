#include "vorn_utils/QCore/scenes/QCoreSpine.h"

#include <unordered_map>

#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "sound/VornWise.h"
#include "vorn_utils/QCore/Draws.h"

namespace vornutils {

namespace {

// Kept for the life of the program, what is missing too.
auto& _mAtlasMap = *new std::unordered_map<std::string, engine::RefPtr<skeleton::Atlas>>;
auto& _mSkeletonDataMap = *new std::unordered_map<std::string, engine::RefPtr<skeleton::SkeletonData>>;

template <class Map, class Read>
auto readOnce(Map& map, const std::string& file, Read read) {
    const auto [place, isNew] = map.try_emplace(file);
    if (isNew) place->second = read();
    return place->second;
}

}  // namespace

// ---- Making one

QCoreSpine* QCoreSpine::createWithJsonFile(const std::string& skeleton, const std::string& atlas, float scale) {
    return createWithJsonFile(skeleton, skeleton::Atlas::read(atlas).get(), scale);
}

QCoreSpine* QCoreSpine::createWithJsonFile(const std::string& skeleton, const skeleton::Atlas* atlas, float scale) {
    QCoreSpine* node = createWithData(atlas ? skeleton::SkeletonData::read(skeleton, atlas, scale) : nullptr);
    if (node) node->setDataName(skeleton);
    return node;
}

QCoreSpine* QCoreSpine::createWithData(const engine::RefPtr<skeleton::SkeletonData>& data) {
    auto* node = data ? engine::create<QCoreSpine>() : nullptr;
    if (node) node->setSkeletonData(data);
    return node;
}

QCoreSpine* QCoreSpine::createWithBinaryFileAndCache(const std::string& skeleton, const std::string& atlas,
                                                     float scale) {
    QCoreSpine* node = createWithData(getSkeletonDataByName(skeleton, getAtlasByName(atlas).get()));
    if (node) node->setScale(scale);
    return node;
}

engine::RefPtr<skeleton::Atlas> QCoreSpine::getAtlasByName(const std::string& file) {
    return readOnce(_mAtlasMap, file, [&] { return skeleton::Atlas::read(file); });
}

engine::RefPtr<skeleton::SkeletonData> QCoreSpine::getSkeletonDataByName(const std::string& file,
                                                                         const skeleton::Atlas* atlas) {
    return readOnce(_mSkeletonDataMap, file, [&] { return skeleton::SkeletonData::read(file, atlas); });
}

bool QCoreSpine::init() {
    setContent();
    return SkeletonNode::init();
}

/// Scripts of the skeleton's maker name a recording as they like; the event is called like the skeleton's own, without
/// a file's ending.
void QCoreSpine::setContent() {
    setEventListener([this](skeleton::TrackEntry* entry, const skeleton::EventData& event) {
        if (event.audioPath.empty()) {
            if (const auto callback = _eventCallback) callback(entry, event.name);
        } else if (VornWise* sounds = VornWise::getInstance(); sounds && sounds->isSFXEnable()) {
            sounds->postEvent(event.name.substr(0, event.name.rfind('.')), true);
        }
    });
    setCompleteListener([this](skeleton::TrackEntry*) {
        if (const auto callback = _completionCallback) callback();
    });
}

bool QCoreSpine::changeSkeleton(const std::string& skeleton, const std::string& atlas, float scale) {
    setDataName(skeleton);
    return SkeletonNode::changeSkeleton(skeleton, atlas, scale);
}

void QCoreSpine::setDataName(const std::string& file) {
    _exitName = file.substr(0, file.find('.'));
}

// ---- Playing

float QCoreSpine::getAnimTime(const std::string& name) const {
    const skeleton::Animation* animation = getSkeletonData() ? getSkeletonData()->findAnimation(name) : nullptr;
    return animation ? animation->duration : 0;
}

std::string QCoreSpine::getRunningSequenceName() const {
    const skeleton::TrackEntry* entry = getCurrent();
    return entry && entry->getAnimation() ? entry->getAnimation()->name : "";
}

void QCoreSpine::resetVar() {
    // It may have reached its end in this very frame, and tells nothing of that any more.
    if (skeleton::TrackEntry* entry = getCurrent()) entry->setCompleteListener({});
    clearTracks();
    _eventCallback = nullptr;
    _completionCallback = nullptr;
    _randomNames.clear();
    _randomWeights.clear();
}

skeleton::TrackEntry* QCoreSpine::start(const std::string& animation, const std::function<void()>& callback, bool loop,
                                        bool removeWhenDone, bool callOnce) {
    skeleton::TrackEntry* entry = setAnimation(0, animation, loop);
    if (!entry) return nullptr;
    entry->setCompleteListener([=, this](skeleton::TrackEntry* ended) {
        if (callOnce) ended->setCompleteListener({});
        if (callback) callback();
        if (removeWhenDone) runAction(engine::RemoveSelf::create());
    });
    return entry;
}

void QCoreSpine::playAnim(const std::string& animation, std::function<void()> callback, bool removeWhenDone, bool loop,
                          float delay, bool callOnce) {
    if (delay > 0) {
        engine::Node* carrier = engine::Node::create();  // goes with this node, and the delay with it
        addChild(carrier);
        const auto play = [=, this] { playAnim(animation, callback, removeWhenDone, loop, 0, callOnce); };
        carrier->runAction(engine::Sequence::create(engine::Delay::create(delay), engine::Call::create(play),
                                                    engine::RemoveSelf::create()));
        return;
    }
    resetVar();
    start(animation, callback, loop, removeWhenDone, callOnce);
}

void QCoreSpine::playAnimN(const std::string& animation, std::function<void(engine::Node*)> callback,
                           bool removeWhenDone, bool loop) {
    resetVar();
    const auto tell = [this, callback] {
        if (callback) callback(this);
    };
    start(animation, tell, loop, removeWhenDone, false);
}

void QCoreSpine::playBackAnim(const std::string& animation, std::function<void()> callback, bool removeWhenDone,
                              bool loop) {
    skeleton::TrackEntry* entry = start(animation, callback, loop, removeWhenDone, false);
    if (!entry) return;
    entry->setTrackTime(getAnimTime(animation));
    setTimeScale(-1);
}

void QCoreSpine::playAnimInRangeWithArray(const std::vector<std::string>& animations, const std::vector<int>& weights) {
    resetVar();
    _randomNames = animations;
    _randomWeights = weights;
    playRandomAnim();
}

void QCoreSpine::playAnimInRange(const std::string& prefix) {
    std::vector<std::string> names;
    if (getSkeletonData()) {
        for (const skeleton::Animation& animation : getSkeletonData()->getAnimations())
            if (animation.name.starts_with(prefix)) names.push_back(animation.name);
    }
    playAnimInRangeWithArray(names, std::vector<int>(names.size(), 1));
}

void QCoreSpine::playRandomAnim() {
    const size_t drawn = size_t(randomIndexByRatio(_randomWeights));
    if (_randomWeights.empty() || drawn >= _randomNames.size()) return;
    setAnimation(0, _randomNames[drawn], false);
    _completionCallback = [this] { playRandomAnim(); };
}

// ---- The loader

engine::Node* QCoreSpineLoader::createNode(engine::Node*, drovik::VORNReader*) {
    _skeletonFile.clear();
    _atlasFile.clear();
    _animation.clear();
    _scale = 1;
    _loop = false;
    return engine::create<QCoreSpine>();
}

void QCoreSpineLoader::onHandlePropTypeString(const drovik::PropertyPlace& place, const std::string& text) {
    std::string& meant = place.name == "jsonName" ? _skeletonFile : place.name == "atlasName" ? _atlasFile : _animation;
    meant = text;
    checkRefreshSpine(place.node);
}

void QCoreSpineLoader::onHandlePropTypeFloat(const drovik::PropertyPlace& place, float number) {
    if (place.name != "spineScale") return NodeLoader::onHandlePropTypeFloatScale(place, number);
    _scale = number;
    checkRefreshSpine(place.node);
}

void QCoreSpineLoader::onHandlePropTypeCheck(const drovik::PropertyPlace& place, bool on) {
    if (getProperties().find(drovik::VORNNodeProperty::Check, place.name))  // "visible" and its like
        return NodeLoader::onHandlePropTypeCheck(place, on);
    _loop = on;
    checkRefreshSpine(place.node);
}

void QCoreSpineLoader::checkRefreshSpine(engine::Node* node) const {
    auto* spine = dynamic_cast<QCoreSpine*>(node);
    if (!spine || _skeletonFile.empty() || _atlasFile.empty() || _scale <= 0) return;
    spine->changeSkeleton(_skeletonFile, _atlasFile, _scale);
    if (!_animation.empty()) spine->setAnimation(0, _animation, _loop);
}

}  // namespace vornutils
