#pragma once

#include "bake/models/VornAnimationBakeModel.h"

/// What a cross-fade keeps for a slot.
struct MixSlotInfo {
    engine::Texture* texture = nullptr;
    engine::BlendFunc blendFunc;
    bake::Triangles fromTriangles, toTriangles, mixTriangles;
    std::vector<engine::Vertex> fromVertices, mixVertices;  ///< What the first and the last of them point at.
};

/// Between which places a cross-fade moves a bone.
struct link_Bone_Point {
    engine::Vec2 nextPoint, fromPoint;
};

/// A cross-fade from a pose into the first frame of an animation. Its positions run from 0 to its number of frames.
class VornMixAnimationBakeModel : public VornAnimationBakeModel {
public:
    /// Whether two animations of a file have the same slots and bones.
    static bool animationCanbeMix(const std::string& a, const std::string& b, const std::string& fileKey);

    /// `plays` hold the pose that the current animation shows at `frame` and `fraction`; a slot without vertices fades
    /// in. `offset` moves the bones at first and fades out. False when the two don't fit, or the fade has no frame.
    bool setMixInfo(int32_t frame, float duration, const std::map<int32_t, BKAE_FRAME_PLAY>& plays,
                    const std::string& nextName, const std::string& currentName, const std::string& fileKey,
                    engine::Vec2 offset, float fraction = 0);

    bool isMixAnimation() const override { return true; }
    VornAnimationBakeModel* getNextAnimation() const { return _nextAnimation.get(); }
    int32_t getSlotCount() const override { return _nextAnimation ? _nextAnimation->getSlotCount() : 0; }

    /// Ascending, without the slots that the next animation skips at first. The next three take only these.
    std::vector<int32_t> getMixBakeFrameArrAllKey() const;
    engine::Texture* getTexture(int32_t key) const { return _mixSlots.at(key).texture; }
    const engine::BlendFunc& getBlendFunc(int32_t key) const { return _mixSlots.at(key).blendFunc; }
    /// Good until the slot is asked for again.
    const bake::Triangles& getTriangles(int32_t key, float position);

    /// Good until the next call.
    const engine::Vec2* getABakeModePoint(const std::string& name, int32_t frameIndex) const override;
    using VornAnimationBakeModel::getABakeModePoint;

private:
    bool addSlot(const VornSlotBakeModel& slot, const BKAE_FRAME_PLAY& shown);

    engine::RefPtr<VornAnimationBakeModel> _nextAnimation;
    std::map<int32_t, BKAE_FRAME_PLAY> _nextFirstPlays;
    std::map<int32_t, MixSlotInfo> _mixSlots;
    std::map<std::string, link_Bone_Point> _bonePoints;
    engine::Vec2 _offset;
    mutable engine::Vec2 _pointResult;
};

inline bool stringVectorEquals(const std::vector<std::string>& a, const std::vector<std::string>& b) {
    return a == b;
}
