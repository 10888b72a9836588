#include "drovik/nodes/EditorSkeletonAnimation.h"

namespace drovik {

template <int Generation>
auto EditorSkeletonAnimationOf<Generation>::createWithData(const engine::RefPtr<skeleton::SkeletonData>& data)
    -> EditorSkeletonAnimationOf* {
    auto* node = data ? create() : nullptr;
    if (node) node->setSkeletonData(data);
    return node;
}

template <int Generation>
void EditorSkeletonAnimationOf<Generation>::initialize() {
    Skeleton::initialize();
    _autoPlay = false;
    _animationNames.clear();
    _skinNames.clear();
    for (const skeleton::Animation& animation : this->getSkeletonData()->getAnimations())
        _animationNames.push_back(animation.name);
    for (const skeleton::Skin& skin : this->getSkeletonData()->getSkins()) _skinNames.push_back(skin.name);
}

template <int Generation>
void EditorSkeletonAnimationOf<Generation>::setAnimationScale(float scale) {
    _scale = scale;
    if (!_dataFile.empty() && !_atlasFile.empty()) this->changeSkeleton(_dataFile, _atlasFile, scale);
}

template <int Generation>
float EditorSkeletonAnimationOf<Generation>::getDuration(const std::string& name) const {
    const skeleton::SkeletonData* data = this->getSkeletonData();
    const skeleton::Animation* animation = data ? data->findAnimation(name) : nullptr;
    return animation ? animation->duration : 0;
}

template <int Generation>
void EditorSkeletonAnimationOf<Generation>::setFrame(const SkeletonFrame& frame) {
    _frame = frame;
    const skeleton::SkeletonData* data = this->getSkeletonData();
    if (!data) return;
    if (!data->findAnimation(frame.animation)) {
        this->setToSetupPose();
        this->setEmptyAnimations(0);
        this->update(0);
        return;
    }
    const float end = getDuration(frame.animation);
    const float progress = std::max(frame.progress, 0.f);
    this->setAnimation(0, frame.animation, frame.loop);
    this->update(frame.loop ? progress : std::min(progress, end));
}

template <int Generation>
void EditorSkeletonAnimationOf<Generation>::setAutoPlay(bool plays) {
    _autoPlay = plays;
    if (!this->getSkeletonData()) return;
    this->clearTracks();
    this->setToSetupPose();
    if (plays)
        this->scheduleUpdate();
    else
        this->unscheduleUpdate();
    setFrame(SkeletonFrame(_frame));
}

template <int Generation>
void EditorSkeletonAnimationOf<Generation>::onEnter() {
    Skeleton::onEnter();
    if (!_autoPlay) this->unscheduleUpdate();
}

template class EditorSkeletonAnimationOf<3>;
template class EditorSkeletonAnimationOf<4>;

}  // namespace drovik
