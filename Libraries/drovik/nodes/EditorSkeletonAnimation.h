#pragma once

#include <string>
#include <vector>

#include "drovik/actions/SkeletonActions.h"

namespace drovik {

/// A skeleton for the scene editor: stands still until it is told which moment of an animation to show.
template <int Generation>
class EditorSkeletonAnimationOf : public skeleton::SkeletonNodeOf<Generation> {
    using Skeleton = skeleton::SkeletonNodeOf<Generation>;

public:
    static EditorSkeletonAnimationOf* create() { return engine::create<EditorSkeletonAnimationOf>(); }

    // Null when a file can't be read. Skeletons may be texts or binary, whatever the name says.

    static EditorSkeletonAnimationOf* createWithData(const engine::RefPtr<skeleton::SkeletonData>& data);
    static EditorSkeletonAnimationOf* createWithJsonFile(const std::string& file, const skeleton::Atlas* atlas,
                                                         float scale = 1) {
        return createWithData(atlas ? skeleton::SkeletonData::read(file, atlas, scale) : nullptr);
    }
    static EditorSkeletonAnimationOf* createWithJsonFile(const std::string& file, const std::string& atlas,
                                                         float scale = 1) {
        return createWithJsonFile(file, skeleton::Atlas::read(atlas).get(), scale);
    }
    /// The atlas is an object or a file.
    template <class Atlas>
    static EditorSkeletonAnimationOf* createWithBinaryFile(const std::string& file, const Atlas& atlas,
                                                           float scale = 1) {
        return createWithJsonFile(file, atlas, scale);
    }

    // With both files, a new scale builds the skeleton anew.

    void setDataFile(const std::string& file) { _dataFile = file; }
    void setAtlasFile(const std::string& file) { _atlasFile = file; }
    void setAnimationScale(float scale);

    const std::vector<std::string>& getAnimationNames() const { return _animationNames; }
    const std::vector<std::string>& getSkinNames() const { return _skinNames; }
    /// Seconds; 0 for an unknown animation.
    float getDuration(const std::string& animation) const;

    /// Shows this moment. Without loop, nothing lies behind the end. An unknown animation shows the set-up pose.
    void setFrame(const SkeletonFrame& frame);
    /// Moves on by hand.
    void step(float seconds) { this->update(seconds); }
    /// Plays the present animation from now on, or stands still.
    void setAutoPlay(bool plays);

    void onEnter() override;

protected:
    void initialize() override;

private:
    float _scale = 1;
    std::string _dataFile, _atlasFile;
    SkeletonFrame _frame;
    bool _autoPlay = false;
    std::vector<std::string> _animationNames, _skinNames;
};

using EditorSkeletonAnimation = EditorSkeletonAnimationOf<3>;
using EditorSkeletonAnimation4 = EditorSkeletonAnimationOf<4>;

}  // namespace drovik
