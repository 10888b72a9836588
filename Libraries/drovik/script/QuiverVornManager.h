#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "drovik/script/ScriptVariables.h"
#include "drovik/script/waiters/Waiters.h"
#include "engine/nodes/Node.h"
#include "engine/values/Value.h"

namespace engine {
class Control;
class CustomListener;
}  // namespace engine

namespace skeleton {
template <int Generation>
class SkeletonNodeOf;
using SkeletonAnimation = SkeletonNodeOf<3>;
using SkeletonAnimation4 = SkeletonNodeOf<4>;
}  // namespace skeleton

namespace vorn {
class VornBehaviacTree;
}

namespace drovik {

class NotifyDevelopmentDelegate;
class QuiverVornManager;
class VORNAnimationManager;

/// A scene around a sub-scene, and the sub-scene's path as seen from there: "a::b". Empty for the scene itself.
struct RootVornManger {
    std::string path;
    engine::WeakPtr<QuiverVornManager> manager;
};

/// The scripts of one loaded scene: starts them by name, by clicks and by messages, steps them while the scene is on
/// stage, and gives them its nodes and variables.
///
/// Hangs on the scene's root node as an attachment, and lives as long. Links upward do not own.
class QuiverVornManager : public engine::Ref, public AsyncWaiterContainer, public ScriptVariables {
public:
    using Text = const std::string&;
    using Bools = std::map<std::string, bool>;
    /// From "func", "btn" or "msg" and a name to a tree.
    using TreeMap = std::map<std::string, std::map<std::string, std::string>>;
    /// From a function and "boolKeys" or "stringKeys" to the names of its arguments.
    using ParameterKeys = std::map<std::string, std::map<std::string, std::vector<std::string>>>;

    QuiverVornManager();
    ~QuiverVornManager() override;

    // ---- Set-up by the scene reader, in this order

    void setVORNAnimationManager(VORNAnimationManager* manager);
    VORNAnimationManager* getVORNAnimationManager() const;
    void setTreeMap(TreeMap trees) { _trees = std::move(trees); }
    const TreeMap& getTreeTypeNameMap() const { return _trees; }
    void setParameterKeys(ParameterKeys keys) { _parameterKeys = std::move(keys); }
    const ParameterKeys& getParameterKeys() const { return _parameterKeys; }

    /// The enclosing scenes from the outermost on, then this one with the empty path.
    void setRootList(std::vector<RootVornManger> scenes) { _rootList = std::move(scenes); }
    const std::vector<RootVornManger>& getRootList() const { return _rootList; }
    void setRootNode(engine::Node* node) { _rootNode = node; }
    engine::Node* getRootNode() const { return _rootNode.get(); }

    // Neither the target nor a node's name plays a part in these three.

    /// A node under its script key. A control also starts the tree of that key with each click.
    void onAssignVORNQuiverVornManagerQuiverName(engine::Ref*, Text, Text key, engine::Node* node);
    /// Lets clicks on a control start the tree of its key; other nodes are left alone.
    void onResolveVORNControlQuiver(engine::Ref*, Text, Text key, engine::Node* node);
    /// A scripted scene somewhere below, under its path.
    bool onAssignVORNQuiverVornManagerQuiverPath(engine::Ref*, Text path, QuiverVornManager* subManager);

    /// Starts the tick and opens the ear for messages. The scene is whole now.
    void parseTreeMapAndStartUpdate();

    // ---- The game's ear. Not owned; one that dies is forgotten.

    void setNotifyDevelopmentDelegate(NotifyDevelopmentDelegate* receiver);
    void setNotifyDevelopmentDelegate4AllChildren(NotifyDevelopmentDelegate* receiver);
    NotifyDevelopmentDelegate* getNotifyDevelopmentDelegate() const;

    // ---- Running scripts. The tree goes up to its first wait before the call returns.

    /// Answers the name of the running tree, or "" when the scene has no such function or its tree doesn't load.
    std::string runBehaviacWhitFunName(const std::string& function, const Bools& bools = {}, const Texts& texts = {});
    std::string runBehaviacTree(const std::string& treeId, const Bools& bools = {}, const Texts& texts = {});
    /// Not yet started. Null when there is no such tree.
    vorn::VornBehaviacTree* createBehaviacTree(const std::string& treeId, const Bools& bools, const Texts& texts);

    /// Whether the file of each of this scene's scripts can be read. The log names those that can't.
    bool hasAllScripts() const;

    /// Ends all trees at once, and the timelines of this scene and of those below. New ones may start afterwards.
    void stopAllBehaviacTree();

    // ---- The trees that run, each under a name of its own. A new one is active from the end of the next tick.

    /// A new number for a tree's name with each call.
    int getTreeIndex() { return ++_treeCounter; }
    void addBehaviacTree(vorn::VornBehaviacTree* tree, Text treeName);
    /// Ends an active tree and lets it go.
    void removeBehaviacTree(Text treeName);
    /// Lets an active tree go on at once, as the end of what it waits for does.
    void updateTreeWithName(Text, Text treeName, Text);
    /// For trees that end: the next tick lets them go.
    void onTreeRunEnd(int status, Text treeName) { _endedTrees.push_back(treeName); }
    void onSubTreeRunEnd(int status, Text, Text) {}
    /// The tick: steps every tree once.
    void update(float seconds);

    // ---- Clicks and messages

    void onButtonClick(engine::Ref* sender, int events);
    /// A click in the sub-scene of this path.
    void onClickSubVornButton(engine::Ref* sender, int events, Text path, Text key);
    void runBehaviacWhitButtonClick(const std::string& key);

    /// Starts the trees of this key in all scenes on stage, before the call returns.
    void messageSend(const std::string& key, const std::string& value);
    /// The record holds "messageKey" and "messageValue".
    void runBehaviacWhitMsg(const engine::Value::Map& record);

    // ---- Look-ups. Null with a record of the error when it is missing; a node of another kind is null without one.

    engine::Node* getNodeByKey(Text key, QuiverErrorInfo& error) const;
    engine::Control* getControlByKey(Text key, QuiverErrorInfo& error) const;
    skeleton::SkeletonAnimation* getSpineByKey(Text key, QuiverErrorInfo& error) const;
    skeleton::SkeletonAnimation4* getSpine4ByKey(Text key, QuiverErrorInfo& error) const;

    QuiverVornManager* getQuiverVornManagerByPath(Text path, QuiverErrorInfo& error) const;
    VORNAnimationManager* getSubVORNAnimationManager(Text path) const;
    engine::Node* getSubvornNodeByKey(Text path, Text key, QuiverErrorInfo& error) const;
    engine::Control* getSubvornControlByKey(Text path, Text key, QuiverErrorInfo& error) const;
    skeleton::SkeletonAnimation* getSubvornSpineByKey(Text path, Text key, QuiverErrorInfo& error) const;
    skeleton::SkeletonAnimation4* getSubvornSpine4ByKey(Text path, Text key, QuiverErrorInfo& error) const;

    // ---- Acting on this scene. What is missing changes nothing and leaves a record of the error; a node that is no
    // sprite or no progress bar is left alone without one.

    void showNode(Text key, QuiverErrorInfo& error);
    void setLabelTitle(Text key, Text text, QuiverErrorInfo& error);
    void updatePlaceHolder(Text key, Text a, Text b, Text c, Text d, QuiverErrorInfo& error);
    void vornProgressBar(Text key, float percentage, QuiverErrorInfo& error);
    void setSpriteImage(Text key, Text file, QuiverErrorInfo& error);
    void setSpritePlist(Text key, Text sheet, Text frame, QuiverErrorInfo& error);
    /// In the world; 0 for a node without a parent.
    float getNodeGlobalPostionX(Text key, QuiverErrorInfo& error) const { return getWorldPosition(key, error).x; }
    float getNodeGlobalPostionY(Text key, QuiverErrorInfo& error) const { return getWorldPosition(key, error).y; }

    /// `id` is the timeline's number as a text; one that names none plays nothing. Each call takes the next tag.
    void playTimeLine(Text id, QuiverErrorInfo& error);
    void playOneTimeLine(Text id, int tag);
    void stopTimeLine(QuiverErrorInfo& error);

    /// Leads a node along the way of an animation file, from one point of the world to another; with `rotate` it turns
    /// to where it goes. `done` may be empty.
    void runAnimFile(engine::Node* node, Text file, engine::Vec2 start, engine::Vec2 end, bool rotate,
                     std::function<void()> done, QuiverErrorInfo& error);
    void nodeSetAnimAction(Text key, Text file, engine::Vec2 start, engine::Vec2 end, bool rotate,
                           QuiverErrorInfo& error);

    void playWiseSound(Text bank, Text event, QuiverErrorInfo& error);
    bool rewardVideoIsLoad(Text placement) const;

    // ---- The same in the sub-scene of a path

    void setSubvornLabelTitle(Text path, Text key, Text text, QuiverErrorInfo& error);
    void updateSubvornPlaceHolder(Text path, Text key, Text a, Text b, Text c, Text d, QuiverErrorInfo& error);
    void subvornProgressBar(Text path, Text key, float percentage, QuiverErrorInfo& error);
    void setSubvornSpriteImage(Text path, Text key, Text file, QuiverErrorInfo& error);
    void setSubvornSpritePlist(Text path, Text key, Text sheet, Text frame, QuiverErrorInfo& error);
    float getSubvornNodeGlobalPostionX(Text path, Text key, QuiverErrorInfo& error) const;
    float getSubvornNodeGlobalPostionY(Text path, Text key, QuiverErrorInfo& error) const;
    void playSubvornTimeLine(Text path, Text id, QuiverErrorInfo& error);
    void stopSubvornTimeLine(Text path, QuiverErrorInfo& error);

private:
    using Trees = std::map<std::string, engine::RefPtr<vorn::VornBehaviacTree>>;
    struct Button {
        engine::WeakPtr<engine::Control> control;
        engine::RefPtr<engine::Control> held;  ///< The control; null for the scene's root, which holds this manager.
        std::string key;
    };

    /// Null when the category or the name is missing.
    const std::string* findTree(const std::string& category, const std::string& name) const;
    /// As `getNodeByKey`, in a sub-scene, for a node that must be of some kind.
    engine::Node* findInSubScene(Text path, Text key, QuiverErrorInfo& error) const;
    engine::Vec2 getWorldPosition(Text key, QuiverErrorInfo& error) const;
    void releaseButtons();
    void listenToMessages();
    void stopTrees();

    TreeMap _trees;
    ParameterKeys _parameterKeys;
    std::vector<RootVornManger> _rootList;
    engine::WeakPtr<engine::Node> _rootNode;
    std::map<std::string, engine::WeakPtr<engine::Node>> _nodes;
    std::map<const engine::Ref*, Button> _buttons;
    std::map<std::string, engine::RefPtr<QuiverVornManager>> _subManagers;
    engine::RefPtr<VORNAnimationManager> _animationManager;
    engine::RefPtr<engine::CustomListener> _messageListener;

    std::weak_ptr<NotifyDevelopmentDelegate> _receiver;

    Trees _activeTrees, _pendingTrees;
    std::vector<std::string> _endedTrees;
    std::vector<engine::RefPtr<vorn::VornBehaviacTree>> _steppedTrees;  ///< Kept for its memory.
    int _treeCounter = 0;
    int _timelineTag = 0;
};

}  // namespace drovik
