#pragma once

#include <map>
#include <string>
#include <vector>

#include "drovik/script/ScriptVariables.h"
#include "drovik/script/VornBehaviacTree.h"
#include "drovik/script/Waiters.h"
#include "engine/nodes/Node.h"
#include "engine/values/Value.h"

namespace engine {
class Control;
class CustomListener;
}  // namespace engine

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

    /// A node under its script key. A control also starts the tree of that key with each click.
    void onAssignVORNQuiverVornManagerQuiverName(const std::string& key, engine::Node* node);
    /// A scripted scene somewhere below, under its path.
    bool onAssignVORNQuiverVornManagerQuiverPath(const std::string& path, QuiverVornManager* subManager);

    /// Starts the tick and opens the ear for messages. The scene is whole now.
    void parseTreeMapAndStartUpdate();

    // ---- The game's ear. Not owned; one that dies is forgotten when it is a counted object.

    void setNotifyDevelopmentDelegate(NotifyDevelopmentDelegate* receiver);
    void setNotifyDevelopmentDelegate4AllChildren(NotifyDevelopmentDelegate* receiver);
    NotifyDevelopmentDelegate* getNotifyDevelopmentDelegate() const;

    // ---- Running scripts. The tree goes up to its first wait before the call returns.

    /// Answers the name of the running tree, or "" when the scene has no such function or its tree doesn't load.
    std::string runBehaviacWhitFunName(const std::string& function, const std::map<std::string, bool>& bools = {},
                                       const std::map<std::string, std::string>& texts = {});
    std::string runBehaviacTree(const std::string& treeId, vorn::TreeArguments arguments = {});
    /// Not yet started. Null when there is no such tree.
    vorn::VornBehaviacTree* createBehaviacTree(const std::string& treeId, vorn::TreeArguments arguments);

    /// Ends all trees at once, and the timelines of this scene and of those below. New ones may start afterwards.
    void stopAllBehaviacTree();

    /// For trees that end: the next tick lets them go.
    void onTreeRunEnd(const std::string& treeName) { _endedTrees.push_back(treeName); }
    /// The tick: steps every tree once.
    void update(float seconds);

    // ---- Clicks and messages

    void onButtonClick(engine::Ref* sender);
    void runBehaviacWhitButtonClick(const std::string& key);

    /// Starts the trees of this key in all scenes on stage, before the call returns.
    void messageSend(const std::string& key, const std::string& value);
    /// The record holds "messageKey" and "messageValue".
    void runBehaviacWhitMsg(const engine::Value::Map& record);

    // ---- What scripts look up. Null with a record of the error when it is missing.

    engine::Node* getNodeByKey(const std::string& key, QuiverErrorInfo& error) const;
    QuiverVornManager* getQuiverVornManagerByPath(const std::string& path, QuiverErrorInfo& error) const;

    /// Numbers the runs of timelines that scripts start.
    int nextTimelineTag() { return ++_timelineTag; }

private:
    using Trees = std::map<std::string, engine::RefPtr<vorn::VornBehaviacTree>>;
    struct Button {
        engine::WeakPtr<engine::Control> control;
        engine::RefPtr<engine::Control> held;  ///< The same; null for the scene's root, which holds this manager.
        std::string key;
    };

    /// Null when the category or the name is missing.
    const std::string* findTree(const std::string& category, const std::string& name) const;
    /// Only controls can be clicked; other nodes are left alone.
    void bindButton(engine::Node* node, const std::string& key);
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

    NotifyDevelopmentDelegate* _receiver = nullptr;
    bool _receiverIsCounted = false;
    engine::WeakPtr<engine::Ref> _receiverLife;

    Trees _activeTrees, _pendingTrees;
    std::vector<std::string> _endedTrees;
    std::vector<engine::RefPtr<vorn::VornBehaviacTree>> _steppedTrees;  ///< Kept for its memory.
    int _treeCounter = 0;
    int _timelineTag = 0;
};

}  // namespace drovik
