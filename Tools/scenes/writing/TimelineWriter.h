#pragma once

#include "scenes/writing/NodeWriter.h"

namespace scenes {

/// Writes timelines: what they do to nodes goes to the nodes, the rest to the timeline itself.
class TimelineWriter {
public:
    TimelineWriter(const SceneText& scene, const NodeWriter& nodes, ValueReader& values)
        : _scene(scene), _nodes(nodes), _values(values) {}

    void write(const TimelineText& text, DrovikInfo::Sequences& timeline);

private:
    using Words = std::vector<Word>;

    bool writeEvents(const std::string& channel, const std::vector<Words>& keyframes, DrovikInfo::Sequences& timeline);
    void writeChannel(const std::vector<Words>& keyframes, const std::string& node, const std::string& property,
                      int timeline);
    void writeKeyframe(const Words& words, const NodeWriter::Written& node, const scene_format::SceneProperty& property,
                       const DrovikInfo::Property* base, DrovikInfo::Keyframe& keyframe);
    const DrovikInfo::Property* needBase(const NodeWriter::Written& node, const scene_format::SceneProperty& property,
                                         const std::string& firstValue);
    int subTimeline(const NodeText& node, const std::string& name);

    const SceneText& _scene;
    const NodeWriter& _nodes;
    ValueReader& _values;
};

}  // namespace scenes
