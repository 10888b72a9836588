#pragma once

#include <functional>
#include <map>
#include <string>

#include "bake/models/VornAnimationBakeModel.h"

namespace VornSpineBakeProto {
class VornAnimationBakeModel;
class VornSlotBakeModel;
}  // namespace VornSpineBakeProto

/// Turns models into the records of a bake file and back. Numbers that don't fit a model keep their low bits.
class VornBakeSpineIO {
public:
    using AnimationMessage = VornSpineBakeProto::VornAnimationBakeModel;
    using SlotMessage = VornSpineBakeProto::VornSlotBakeModel;
    using Animations = std::map<std::string, engine::RefPtr<VornAnimationBakeModel>>;

    static VornBakeSpineIO* getInstance();

    /// The same models give the same bytes. Null entries are left out, and without a model nothing is written.
    /// False when it failed; the old file then stays.
    bool write(const std::string& path, const Animations& animations) const;

    /// Fills a fresh model, without checking it. Textures and the animation's bounds aren't read.
    void readAnimationBakeModel(const AnimationMessage& message, VornAnimationBakeModel& model,
                                const std::string& directory = "") const {
        _readAnimationBakeModel(message, model, directory);
    }

    void _writeAnimationBakeModel(const VornAnimationBakeModel& model, AnimationMessage& message) const;
    void _writeSlotBakeModel(const VornSlotBakeModel& slot, SlotMessage& message) const;
    void _readAnimationBakeModel(const AnimationMessage& message, VornAnimationBakeModel& model,
                                 const std::string& directory) const;
    /// `filled` is called before the slot's table of frames is built.
    void _readSlotBakeModel(const SlotMessage& message, VornSlotBakeModel& slot, const std::string& directory,
                            const std::function<void()>& filled = nullptr) const;
};
