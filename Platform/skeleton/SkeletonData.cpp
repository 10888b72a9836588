#include "skeleton/SkeletonData.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/files/Files.h"
#include "skeleton/Document.h"
#include "skeleton/SkeletonReader.h"

namespace skeleton {
namespace {

template <class Named>
const Named* find(const std::vector<Named>& list, std::string_view name) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const Named& one) { return one.name == name; });
    return found == list.end() ? nullptr : &*found;
}

}  // namespace

void Animation::apply(Pose& pose, float time) const {
    for (const auto& timeline : attachments) timeline.apply(pose, time);
    for (const auto& timeline : curves) timeline.apply(pose, time);
    for (const auto& timeline : orders) timeline.apply(pose, time);
}

engine::RefPtr<SkeletonData> SkeletonData::read(std::string_view file, const Atlas* atlas, float scale) {
    if (const auto bytes = engine::Files::get().readBytes(file)) return parse(*bytes, file, atlas, scale);
    base::log::error("skeleton", "%s: can't be read", std::string(file).c_str());
    return nullptr;
}

engine::RefPtr<SkeletonData> SkeletonData::parse(std::string_view bytes, std::string_view name, const Atlas* atlas,
                                                 float scale) {
    std::string error;
    const json::Value document = readDocument(bytes, error);
    try {
        if (!error.empty()) throw SkeletonProblem{error};
        return readSkeleton(document, atlas, scale);
    } catch (const SkeletonProblem& problem) {
        base::log::error("skeleton", "%s: %s", std::string(name).c_str(), problem.reason.c_str());
        return nullptr;
    }
}

const Animation* SkeletonData::findAnimation(std::string_view name) const {
    return find(animations, name);
}

const Skin* SkeletonData::findSkin(std::string_view name) const {
    return find(skins, name);
}

}  // namespace skeleton
