#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "drovik/reader/SceneFrames.h"
#include "drovik/timeline/AnimationCompleteType.h"
#include "drovik/timeline/VORNAnimationManagerDelegate.h"
#include "drovik/timeline/VORNSequence.h"
#include "engine/actions/Action.h"
#include "engine/events/Listeners.h"
#include "engine/nodes/Node.h"

namespace drovik {

/// Plays the timelines of one scene. The scene reader fills it; then it is the user object of the scene's root node.
///
/// It holds no node: what it knows of one goes with it.
class VORNAnimationManager : public engine::Ref {
public:
    /// A node's channels in one timeline, by property name.
    using Channels = std::map<std::string, engine::RefPtr<VORNSequenceProperty>>;
    using ChannelsByTimeline = std::map<int, Channels>;

    ~VORNAnimationManager() override;
    virtual bool init() { return true; }

    /// The node's player, or null.
    static VORNAnimationManager* fromNode(const engine::Node* node);

    // ---- Set-up by the scene reader

    engine::Node* getRootNode() const { return _rootNode.get(); }
    void setRootNode(engine::Node* node) { _rootNode = node; }
    const engine::Size& getRootContainerSize() const { return _rootContainerSize; }
    void setRootContainerSize(const engine::Size& size) { _rootContainerSize = size; }
    /// The size that children of `node` are placed in; of the root container without a node.
    engine::Size getContainerSize(const engine::Node* node) const;

    /// Answers callbacks for the owner. Not retained.
    engine::Ref* getOwner() const { return _owner.get(); }
    void setOwner(engine::Ref* owner) { _owner = owner; }

    /// In the order of the file. The reader appends to it.
    engine::Vector<VORNSequence>& getSequences() { return _sequences; }
    void setSequences(engine::Vector<VORNSequence> sequences) { _sequences = std::move(sequences); }
    /// The timeline that starts with the scene; -1 for none.
    int getAutoPlaySequenceId() const { return _autoPlayId; }
    void setAutoPlaySequenceId(int id) { _autoPlayId = id; }

    /// Takes the place of what was known of the node's channels.
    void addNode(engine::Node* node, ChannelsByTimeline channels);
    /// The nodes that still live.
    engine::Vector<engine::Node> getAnimatedNodes();
    const ChannelsByTimeline& getTimelinesOf(engine::Node* node) const;
    /// What a property goes back to when no timeline drives it. Null when there is none.
    const engine::Value& getBaseValue(engine::Node* node, const std::string& property) const;
    void setBaseValue(engine::Value value, engine::Node* node, const std::string& property);
    /// The object that belongs to a base value: a picture.
    engine::Ref* getObject(engine::Node* node, const std::string& property) const;
    void setObject(engine::Ref* object, engine::Node* node, const std::string& property);
    /// All that was known of one node now holds for another, before what was known of that one.
    void moveAnimationsFromNode(engine::Node* from, engine::Node* to);

    const std::string& getVORNFileName() const { return _fileName; }
    void setVORNFileName(std::string name) { _fileName = std::move(name); }

    // ---- Pictures

    void setVORNRootPath(std::string path) { _frames.rootPath = std::move(path); }
    /// `merged` are searched when pictures are looked up again after a merge.
    void setReaderPlist(std::set<std::string> sheets, std::set<std::string> merged);
    const std::set<std::string>& getMergedSheets() const { return _mergedSheets; }
    const std::string& getAreaId() const { return _frames.areaId; }
    /// From now on pictures are looked up again whenever the area's were merged.
    void setAreaId(const std::string& areaId);
    engine::SpriteFrame* getSpriteFrameByName(const std::string& name, const std::string& sheet, bool useDefault) {
        return _frames.getSpriteFrameByName(name, sheet, useDefault);
    }
    /// A keyframe whose picture may be merged later.
    void addDisplayFrameKeykframe(VORNKeyframe* keyframe) { _displayFrames.push_back(keyframe); }
    /// Where the picture of a base value came from.
    void addSpriteFrameForNode(engine::Node* node, const std::string& property, const std::string& name,
                               const std::string& sheet);
    /// Looks all kept pictures up again.
    void resetSpriteFrameOfAllChildrenAnimtion();

    // ---- Kept for the scene's document, as they are

    void addDocumentOutletName(std::string name) { _document.outletNames.push_back(std::move(name)); }
    void addDocumentOutletNode(engine::Node* node) { _document.outletNodes.push_back(node); }
    void addDocumentCallbackName(std::string name) { _document.callbackNames.push_back(std::move(name)); }
    void addDocumentCallbackNode(engine::Node* node) { _document.callbackNodes.push_back(node); }
    void addDocumentCallbackControlEvents(int events) { _document.callbackEvents.push_back(events); }
    const std::vector<std::string>& getDocumentOutletNames() const { return _document.outletNames; }
    const engine::Vector<engine::Node>& getDocumentOutletNodes() const { return _document.outletNodes; }
    const std::vector<std::string>& getDocumentCallbackNames() const { return _document.callbackNames; }
    const engine::Vector<engine::Node>& getDocumentCallbackNodes() const { return _document.callbackNodes; }
    const std::vector<int>& getDocumentCallbackControlEvents() const { return _document.callbackEvents; }
    const std::string& getDocumentControllerName() const { return _document.controllerName; }
    void setDocumentControllerName(std::string name) { _document.controllerName = std::move(name); }

    // ---- Looking up timelines: the first in the order of the file

    /// -1 when none has this name.
    int getSequenceId(std::string_view name) const;
    /// Null when there is none.
    VORNSequence* getSequence(int id) const;
    /// 0 when none has this name.
    float getSequenceDuration(std::string_view name) const;

    // ---- Playing. A timeline takes the place of the running one, and moves all nodes to its start. What it doesn't
    // animate goes back to its base value. An id that names no timeline stops the running one and its nodes.
    //
    // Who hears of an end may play the next timeline at once, or remove the scene. The newest request always wins; one
    // that it overtakes is told that it was stopped.

    /// `tween` is how many seconds later the nodes jump to the start and go on from there. The callback hears how this
    /// timeline and those chained to it end, the listener hears of this one alone. It is not retained.
    void runAnimationsForSequenceIdTweenDuration(int id, float tween, AnimationCallback callback,
                                                 VORNAnimationManagerDelegate* listener);
    void runAnimations(int id, float tween) { runAnimationsForSequenceIdTweenDuration(id, tween, {}, nullptr); }
    void runAnimationsWithListen(int id, VORNAnimationManagerDelegate* listener) {
        runAnimationsForSequenceIdTweenDuration(id, 0, {}, listener);
    }
    /// Delegates are told the tag when the timeline comes to its end.
    void runAnimationsWithTag(int id, int tag);

    // By name. Nothing happens when none has it.

    void runAnimationsForSequenceNamedTweenDuration(std::string_view name, float tween, AnimationCallback callback);
    void runAnimationsForSequenceNamed(std::string_view name) { runAnimations(name); }
    void runAnimations(std::string_view name, float tween = 0) {
        runAnimationsForSequenceNamedTweenDuration(name, tween, {});
    }

    /// Stops the running timeline and every action of the nodes that it moves.
    void stopAllNodeAction();
    /// Stops the running timeline and shows the start of this one.
    void refreshStatusOnFirstFream(int id, float tween);

    /// Hears of all timelines, unless the root node is a delegate itself. Retained if it is a counted object.
    void setDelegate(VORNAnimationManagerDelegate* delegate);
    VORNAnimationManagerDelegate* getDelegate() const { return _delegate; }
    /// This listener hears nothing more; without one, that of the running timeline.
    void removeListener(const VORNAnimationManagerDelegate* listener);
    void removeListener() { removeListener(_run.listener); }

    /// "" while none is running.
    std::string getRunningSequenceName() const;
    /// The last one that came to its end.
    const std::string& getLastCompletedSequenceName() const { return _lastCompletedName; }

    /// How fast properties change. Events and the end keep their time.
    virtual float getAnimationSpeed() const { return _speed; }
    /// For timelines that start from now on.
    virtual void setAnimationSpeed(float speed) { _speed = speed; }
    /// Also for what moves now, in the whole scene.
    void updateSpeed(float speed);

    /// What a timeline does to one node, as an action for the caller to run, with `offset` added to each position. Null
    /// when it does nothing to it.
    engine::IntervalAction* getNodeAniByName(std::string_view name, engine::Node* node, engine::Vec2 offset);

    // ---- What timelines are made of

    /// Gives the action the easing of a keyframe. Sequences stay as they are.
    static engine::IntervalAction* getEaseAction(engine::IntervalAction* action, VORNKeyframe::EasingType type,
                                                 const VORNKeyframe::EasingOptions& options);
    /// Leads a property from one keyframe to the next. Null when it can't.
    engine::IntervalAction* getAction(const VORNKeyframe* start, const VORNKeyframe& end, const std::string& property,
                                      engine::Node* node);
    void setAnimatedProperty(const std::string& property, engine::Node* node, const engine::Value& value,
                             engine::Ref* object, float tween);

    // One action for all events of a channel, or null when there is nothing to do. It runs on the root node.

    engine::IntervalAction* actionForCallbackChannel(VORNSequenceProperty& channel);
    engine::IntervalAction* actionForSoundChannel(VORNSequenceProperty& channel);
    engine::IntervalAction* actionForWiseChannel(VORNSequenceProperty& channel);
    engine::IntervalAction* actionForShakeChannel(VORNSequenceProperty& channel);
    engine::IntervalAction* actionForShake2Channel(VORNSequenceProperty& channel);

protected:
    /// What one keyframe of a sound channel does.
    virtual engine::IntervalAction* actionForSound(const std::string& file, float pitch, float pan, float gain);

private:
    struct Picture {
        std::string name, sheet;
    };
    struct AnimatedNode {
        engine::WeakPtr<engine::Node> node;
        ChannelsByTimeline timelines;
        std::map<std::string, engine::Value> baseValues;
        std::map<std::string, engine::RefPtr<engine::Ref>> baseObjects;
        std::map<std::string, Picture> pictures;
    };
    struct Document {
        std::vector<std::string> outletNames, callbackNames;
        engine::Vector<engine::Node> outletNodes, callbackNodes;
        std::vector<int> callbackEvents;
        std::string controllerName;
    };

    /// A timeline that was asked for. It hears of its own end, once.
    struct Run {
        int id = -1;
        engine::RefPtr<VORNSequence> sequence;
        AnimationCallback callback;
        VORNAnimationManagerDelegate* listener = nullptr;
        /// On the root node, which alone keeps them: they may hold the owner of the scene.
        std::vector<engine::WeakPtr<engine::IntervalAction>> events;
        engine::RefPtr<engine::IntervalAction> completion;
    };

    /// Null when the node is unknown. An entry of a dead node that lay at the same address counts as none.
    const AnimatedNode* findNode(engine::Node* node) const;
    AnimatedNode& needNode(engine::Node* node);

    bool replaceRun(Run next);
    void stopRunAndNodes();
    bool isOvertaken(unsigned turn) const;
    void start(float tween);
    void runOnRoot(engine::IntervalAction* action);
    void stopEvents(const Run& run);
    bool finishEvents();
    void sequenceCompleted();
    void tellStopped(const Run& run);
    void tellCompleted(const Run& run, bool playsNext);
    bool takeListener(const VORNAnimationManagerDelegate* listener);
    VORNAnimationManagerDelegate* findDelegate() const;

    void resetAllChildrenAnimtion(int id, float tween, bool run);
    void stopActionsOf(engine::Node& node);
    void setFirstFrame(engine::Node* node, VORNSequenceProperty& channel, float tween);
    void runAction(engine::Node* node, VORNSequenceProperty& channel, float tween);

    std::unordered_map<const engine::Node*, AnimatedNode> _nodes;
    engine::Vector<VORNSequence> _sequences;
    int _autoPlayId = 0;
    engine::WeakPtr<engine::Node> _rootNode;
    engine::WeakPtr<engine::Ref> _owner;
    engine::Size _rootContainerSize;
    std::string _fileName;
    SceneFrames _frames;
    std::set<std::string> _mergedSheets;
    engine::RefPtr<engine::CustomListener> _mergeListener;
    engine::Vector<VORNKeyframe> _displayFrames;
    Document _document;

    Run _run;            ///< The newest request: what plays, or waits for an older one to hear of its end.
    unsigned _turn = 0;  ///< Counts requests to play and to stop.
    std::vector<VORNAnimationManagerDelegate*> _listeners;  ///< They still wait for an end.
    VORNAnimationManagerDelegate* _delegate = nullptr;
    engine::RefPtr<engine::Ref> _delegateObject;
    std::string _lastCompletedName;
    int _previousTag = 0, _currentTag = 0;
    float _speed = 1;
};

}  // namespace drovik
