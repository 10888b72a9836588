#pragma once

#include <map>
#include <string>

#include "drovik/timeline/VORNKeyframe.h"
#include "engine/actions/Action.h"

namespace drovik {

class VORNAnimationManager;

/// A single timeline in a file of its own, for any node: its way is turned and stretched to lead from one point to
/// another.
class DrovikAnim : public engine::Ref {
public:
    /// `file` is a ".vornanim"; another extension is ignored. Null, with a line in the log, unless it holds one
    /// timeline that moves one node.
    static DrovikAnim* createFromAnimFile(const std::string& file);
    bool init(const std::string& file);

    /// Where the way begins and ends, in the space of the node's parent. At first as in the file.
    engine::Vec2 startPoint, endPoint;
    float duration = 0;  ///< Seconds.

    /// A new action for one node. With `rotate` it turns to where it goes, on curved ways.
    engine::IntervalAction* getAction(bool rotate) const;

private:
    using Keyframes = engine::Vector<VORNKeyframe>;

    void takeKeyframes(const std::string& property, Keyframes keyframes, const engine::Value& base);
    engine::IntervalAction* getSegment(const std::string& property, size_t index, const Keyframes& keyframes,
                                       VORNAnimationManager& player, bool rotate) const;
    engine::IntervalAction* move(size_t index, const Keyframes& keyframes, bool rotate) const;

    std::map<std::string, Keyframes> _properties;
};

}  // namespace drovik
