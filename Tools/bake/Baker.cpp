#include "bake/Baker.h"

#include <filesystem>
#include <stdexcept>

#include "bake/files/VornSpineBakeManage.h"
#include "bake/node/VornBakeNode.h"
#include "base/Log.h"
#include "engine/drawing/Renderer.h"
#include "skeleton/SkeletonNode.h"

namespace baking {

namespace {

using skeleton::SkeletonNode;

constexpr float Rate = VornBakeNode::FrameRate;

/// Where each corner of a live quad goes: skins count on bottom right, bottom left, top left, top right.
constexpr uint16_t QuadPlaces[] = {2, 1, 3, 0};

float roundToFit(float value) {
    const float rounded = std::round(value);
    if (!(rounded >= INT16_MIN && rounded <= INT16_MAX)) throw std::range_error("a position doesn't fit 16 bits");
    return rounded;
}

void recordSlot(VornSlotBakeModel& slot, const SkeletonNode::ShownSlot& shown) {
    const skeleton::Attachment& attachment = shown.attachment;
    const auto placeOf = [&](size_t corner) { return attachment.isMesh ? uint16_t(corner) : QuadPlaces[corner]; };
    std::vector<engine::Vertex> vertices(shown.vertices.size());
    for (size_t i = 0; i < vertices.size(); ++i) {
        engine::Vertex& vertex = vertices[placeOf(i)] = shown.vertices[i];
        vertex.position = {roundToFit(vertex.position.x), roundToFit(vertex.position.y), 0};
    }
    std::vector<uint16_t> indices;
    for (const uint16_t corner : attachment.triangles) indices.push_back(placeOf(corner));
    const std::string textureName = std::filesystem::path(shown.texture->getPath()).filename();
    slot.bakeFrameInfo(attachment.name, textureName, shown.texture, engine::Paint().blend,
                       {vertices.data(), indices.data(), uint32_t(vertices.size()), uint32_t(indices.size())});
}

void recordPose(VornAnimationBakeModel& model, SkeletonNode& live) {
    const skeleton::SkeletonData& data = *live.getSkeletonData();
    model.drawOneFrame();
    model.updateDrawOrder(live.getDrawOrder());
    std::vector<bool> isShown(data.slots.size());
    live.forEachShownSlot([&](const SkeletonNode::ShownSlot& shown) {
        isShown[size_t(shown.slot)] = true;
        recordSlot(*model.getSlotFromKey(shown.slot), shown);
    });
    for (const auto& [index, slot] : model.getSlotArr())
        if (!isShown[size_t(index)]) slot->bakeFrameSkip();
    for (size_t i = 0; i < data.bones.size(); ++i) model.bakeAModePoint(data.bones[i].name, live.getBonePosition(i));
}

/// An event is stamped with the number of frames recorded so far, and so comes that many frames after the start.
void recordEvents(VornAnimationBakeModel& model, const skeleton::Animation& animation) {
    for (const auto& event : animation.events)
        if (std::lround(event.time * Rate) == model.getTotalBakeFrame()) model.addEventData(event.data->name);
}

void record(const engine::RefPtr<skeleton::SkeletonData>& data, const skeleton::Animation& animation,
            const std::string& skin, const std::string& key) {
    const auto live = engine::make<SkeletonNode>();
    live->setSkeletonData(data);
    live->setSkin(skin);
    skeleton::TrackEntry* track = live->setAnimation(0, animation.name, false);

    const auto model = engine::make<VornAnimationBakeModel>(key, animation.name);
    model->setCurrentFrameRate(VornBakeNode::FrameRate);
    for (size_t i = 0; i < data->slots.size(); ++i)
        model->addSlotByName(std::make_unique<VornSlotBakeModel>(data->slots[i].name, int32_t(i)));
    for (const skeleton::Bone& bone : data->bones) model->addboneAttachNames(bone.name);

    const int last = int(std::ceil(animation.duration * Rate - 0.001f));
    for (int k = 0; k <= last; ++k) {
        track->setTrackTime(k < last ? float(k) / Rate : animation.duration);
        live->update(0);
        recordEvents(*model, animation);
        recordPose(*model, *live);
    }
    model->setBakeFinish(1);  // with 0, every loop would be a frame short
}

void checkPictures(const skeleton::SkeletonData& data) {
    for (const skeleton::Skin& skin : data.skins)
        for (const auto& [place, attachment] : skin.attachments)
            if (!attachment.frame) throw std::runtime_error("the sheet has no picture \"" + attachment.picture + "\"");
}

bool fail(const std::string& file, const std::string& reason) {
    base::log::error("bake", "%s: %s", file.c_str(), reason.c_str());
    return false;
}

}  // namespace

bool bake(const Request& request) {
    const std::filesystem::path out(request.out);
    if (out.extension() != VornSpineBakeManage::Ending) return fail(request.out, "must end in \".vb\"");
    const auto atlas = skeleton::Atlas::read(request.sheet);
    const auto data = atlas ? skeleton::SkeletonData::read(request.skeleton, atlas.get()) : nullptr;
    if (!data) return false;
    if (data->animations.empty()) return fail(request.skeleton, "there is no animation");
    if (!request.skin.empty() && !data->findSkin(request.skin))
        return fail(request.skeleton, "there is no skin \"" + request.skin + "\"");

    const std::string key = out.stem();
    auto* manager = VornSpineBakeManage::getInstance();
    manager->setInDrovikToolMode();
    manager->releaseAimationFile(key);
    manager->startBake(key);
    bool isSaved = false;
    try {
        checkPictures(*data);
        for (const skeleton::Animation& animation : data->animations) record(data, animation, request.skin, key);
        isSaved = manager->endBakeSaveToFile(out.parent_path()) || fail(request.out, "can't be written");
    } catch (const std::runtime_error& error) {
        fail(request.skeleton, error.what());
    }
    manager->releaseAimationFile(key);
    return isSaved;
}

}  // namespace baking
