#pragma once

#include <functional>
#include <string>
#include <vector>

#include "drovik/loaders/NodeLoader.h"
#include "skeleton/SkeletonNode.h"
#include "vorn_utils/QCore/scenes/TellsExit.h"

namespace vornutils {

/// A skeleton that plays one animation at a time and tells when it is over. Its events sound by themselves when they
/// name a recording and the player wants to hear effects.
class QCoreSpine : public TellsExit<QCoreSpine, skeleton::SkeletonAnimation> {
public:
    using EventCallback = std::function<void(skeleton::TrackEntry* entry, const std::string& event)>;

    // ---- Making one. Null when a file can't be read. Skeletons may be texts or binary, whatever the name says.

    static QCoreSpine* createWithJsonFile(const std::string& skeleton, const std::string& atlas, float scale = 1);
    static QCoreSpine* createWithJsonFile(const std::string& skeleton, const skeleton::Atlas* atlas, float scale = 1);
    static QCoreSpine* createWithBinaryFile(const std::string& skeleton, const std::string& atlas, float scale = 1) {
        return createWithJsonFile(skeleton, atlas, scale);
    }
    static QCoreSpine* createWithBinaryFile(const std::string& skeleton, const skeleton::Atlas* atlas,
                                            float scale = 1) {
        return createWithJsonFile(skeleton, atlas, scale);
    }
    static QCoreSpine* createWithData(const engine::RefPtr<skeleton::SkeletonData>& data);

    /// Reads each file once in a program. Here the node itself is scaled.
    static QCoreSpine* createWithBinaryFileAndCache(const std::string& skeleton, const std::string& atlas,
                                                    float scale = 1);
    static engine::RefPtr<skeleton::Atlas> getAtlasByName(const std::string& file);
    /// With the atlas of the first request for this file.
    static engine::RefPtr<skeleton::SkeletonData> getSkeletonDataByName(const std::string& file,
                                                                        const skeleton::Atlas* atlas);

    static void reScaleSkeletonData(skeleton::SkeletonData*, float) {}

    bool init() override;
    /// Installs the listeners for events and ends. Making a node does so.
    void setContent();

    /// Another skeleton for the same node. False, and an empty node, when a file can't be read.
    bool changeSkeleton(const std::string& skeleton, const std::string& atlas, float scale = 1);
    /// What the exit callback is told: the name up to its first point.
    void setDataName(const std::string& file);

    // ---- Playing. An unknown animation changes nothing on the skeleton, and its callbacks never come.

    /// 0 for an unknown one.
    virtual float getAnimTime(const std::string& animation) const;
    float getAnimDuration(const std::string& animation) const { return QCoreSpine::getAnimTime(animation); }
    /// "" when nothing plays.
    std::string getRunningSequenceName() const;

    /// The callback comes at the end of each round, or of the first alone with `callOnce`. Then the node leaves its
    /// parent, when asked. After a delay all this begins only if the node is still there.
    virtual void playAnim(const std::string& animation, std::function<void()> callback = {},
                          bool removeWhenDone = false, bool loop = false, float delay = 0, bool callOnce = false);
    virtual void playAnimN(const std::string& animation, std::function<void(engine::Node*)> callback,
                           bool removeWhenDone = false, bool loop = false);
    /// From the end to the start. The node then plays everything backwards until its time scale is set.
    virtual void playBackAnim(const std::string& animation, std::function<void()> callback = {},
                              bool removeWhenDone = false, bool loop = false);

    /// One of the animations after the other, by chance, each as often as its weight says.
    virtual void playAnimInRangeWithArray(const std::vector<std::string>& animations, const std::vector<int>& weights);
    /// One after the other of the animations whose names begin so, by chance, all as often.
    virtual void playAnimInRange(const std::string& prefix);
    virtual void playRandomAnim();

    /// Stops everything and forgets all callbacks but that of the exit.
    void resetVar();

    /// Hears the events that name no recording.
    void setEventCallBack(EventCallback callback) { _eventCallback = std::move(callback); }

private:
    /// Null when there is no such animation.
    skeleton::TrackEntry* start(const std::string& animation, const std::function<void()>& callback, bool loop,
                                bool removeWhenDone, bool callOnce);

    std::function<void()> _completionCallback;  ///< Comes with the end of any animation.
    EventCallback _eventCallback;
    std::vector<std::string> _randomNames;
    std::vector<int> _randomWeights;
};

/// Builds such nodes from the properties "jsonName", "atlasName" and "spineScale"; any other text is the animation that
/// plays, and any other switch tells whether it goes round.
class QCoreSpineLoader : public drovik::NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, drovik::VORNReader* reader) override;
    void onHandlePropTypeString(const drovik::PropertyPlace& place, const std::string& text) override;
    void onHandlePropTypeFloat(const drovik::PropertyPlace& place, float number) override;
    void onHandlePropTypeCheck(const drovik::PropertyPlace& place, bool on) override;

    /// Once both files are known.
    void checkRefreshSpine(engine::Node* node) const;

private:
    std::string _skeletonFile, _atlasFile, _animation;
    float _scale = 1;
    bool _loop = false;
};

}  // namespace vornutils
