#pragma once

#include <set>
#include <string>

#include "scene_format/VornBakeNodeFrame.h"

/// What scenes and timelines ask of nodes that other libraries make. A node offers one by deriving from it; the caller
/// finds out by a checked cast.

/// Hears that a scene has set all its properties, its children not yet.
class IEditorNodeLoadListener {
public:
    virtual ~IEditorNodeLoadListener() = default;
    virtual void onEditorNodeLoaded() = 0;
};

/// Gets the numbers of the timeline property "drovikTimelineEvent".
class DrovikTimelineEventListener {
public:
    virtual ~DrovikTimelineEventListener() = default;
    virtual void triggerDrovikTimelineEvent(int event) = 0;
    /// Not 0 for a node that answers them.
    virtual int getDrovikTimelineEvent() const { return 0; }
};

/// Shows a picture of a sheet and can take the picture of the same name from others, once they were merged.
class SheetPictureHolder {
public:
    virtual ~SheetPictureHolder() = default;
    virtual void resetTextureByKeyInfo(const std::set<std::string>& sheets) = 0;
};

/// Plays animations that were baked into meshes.
class BakeAnimationPlayer {
public:
    virtual ~BakeAnimationPlayer() = default;

    /// Shows one pose.
    virtual void setBakeFrame(const VornBakeNodeFrame& frame) = 0;
    virtual bool playAnimation(const std::string& name, bool loop, float speed) = 0;
};
