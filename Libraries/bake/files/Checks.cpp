/*
 * Looks through a loaded model for the first thing that would send playback beyond one of its
 * lists. Slots are checked first, each down to its frames, and then the draw orders against the
 * slots' keys. The text of the first fault travels up unchanged, and an empty view means that none
 * was found.
 */
#include "bake/files/Checks.h"

#include "bake/models/VornAnimationBakeModel.h"

namespace bake {

namespace {

std::string_view findFault(const VornSlotBakeModel& slot, const BakeFrameInfo& frame) {
    if (frame.posIndex >= slot.getPosArray().size() || frame.uvIndex >= slot.getUvArray().size() ||
        frame.indicesIndex >= slot.getIndicesArray().size() || frame.blendIndex >= slot.getBlendFuncArray().size() ||
        frame.colorIndex >= slot.getColorArray().size() || frame.alphaIndex >= slot.getAlphaArray().size())
        return "a mask steps beyond a list";
    const size_t vertices = slot.getPosArray()[frame.posIndex].size();
    if (vertices > UINT16_MAX) return "a mesh is too large";
    if (slot.getUvArray()[frame.uvIndex].size() < vertices) return "a vertex has no coordinates";
    const auto& indices = slot.getIndicesArray()[frame.indicesIndex];
    // Indices go in threes, one triangle each: with 4 vertices, 0 to 3 are allowed.
    if (indices.size() % 3 || std::ranges::any_of(indices, [=](size_t index) { return index >= vertices; }))
        return "a triangle lacks a vertex";
    return {};
}

std::string_view findFault(const VornSlotBakeModel& slot, int32_t key, int32_t frames) {
    if (key != slot.getSlotIndex() || key < 0 || key >= VornAnimationBakeModel::MostSlots)
        return "a slot has a wrong index";
    if (slot.getFrameChangeArr().size() < size_t(frames)) return "a frame has no mask";
    // Frames count from 1 while the infos start at 0, so frame 1 is checked through the first
    // info. Skipped frames aren't looked at.
    for (int32_t frame = 1; size_t(frame) <= slot.getFrameInfos().size(); ++frame) {
        if (slot.getFrameSkip(frame)) continue;
        if (const auto fault = findFault(slot, slot.getFrameInfos()[size_t(frame - 1)]); !fault.empty()) return fault;
    }
    return {};
}

std::string_view findFaultOfOrders(const VornAnimationBakeModel& model) {
    VornAnimationBakeModel::DrawOrder keys;
    for (const auto& [key, slot] : model.getSlotArr()) keys.push_back(key);
    // Copied so that sorting leaves the model alone: with keys 0, 1, 2, the order 2, 0, 1 passes
    // and 0, 0, 2 fails.
    for (auto order : model.getDrawOrderArr()) {
        std::ranges::sort(order);
        if (order != keys) return "a draw order doesn't name each slot once";
    }
    if (!keys.empty() && model.getDrawOrderArrIndex().empty()) return "there is no draw order";
    // A negative orderindex becomes huge as size_t and is caught as well.
    for (const DrawOrderMD& change : model.getDrawOrderArrIndex())
        if (size_t(change.orderindex) >= model.getDrawOrderArr().size()) return "a draw order is missing";
    return {};
}

}  // namespace

std::string_view findFault(const VornAnimationBakeModel& model) {
    // Comes first because the slot check casts the number to size_t, where a negative one would be
    // huge.
    if (model.getTotalBakeFrame() < 0) return "the number of frames is negative";
    for (const auto& [key, slot] : model.getSlotArr())
        if (const auto fault = findFault(*slot, key, model.getTotalBakeFrame()); !fault.empty()) return fault;
    return findFaultOfOrders(model);
}

}  // namespace bake
