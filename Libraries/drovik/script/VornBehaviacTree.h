#pragma once

#include <array>
#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <vector>

#include "behavior/Agent.h"
#include "drovik/script/QuiverErrorInfo.h"
#include "drovik/script/waiters/Waiters.h"
#include "engine/values/Geometry.h"

namespace engine {
class IntervalAction;
class Node;
}  // namespace engine

namespace drovik {
class LoopWaiter;
class NotifyDevelopmentDelegate;
class QuiverVornManager;
class VORNAnimationManager;
}  // namespace drovik

class QuiverTreeDebugObserver;

namespace vorn {

class VornBehaviacTree;

/// What the caller of a tree gives it.
struct TreeArguments {
    std::map<std::string, bool> bools;
    std::map<std::string, std::string> texts;
};

/// Hears when a tree has ended by itself.
class VornBehaviacTreeDelegate {
public:
    virtual ~VornBehaviacTreeDelegate() = default;
    virtual void onTreeRunningEnd(VornBehaviacTree* tree, int status, const std::string& treeName) = 0;
};

/// One running script of a scene: a behaviour tree, and the actions with which it acts on that scene.
///
/// The scene's manager makes it, steps it and lets it go. The table in scene_format/ScriptActions.cpp tells what every
/// action takes.
class VornBehaviacTree : public behavior::Agent {
public:
    using Status = behavior::Status;
    using Text = const std::string&;

    VornBehaviacTree();
    ~VornBehaviacTree() override;

    // ---- Life

    void init(drovik::QuiverVornManager* manager, std::string treeName, TreeArguments arguments);
    const std::string& getTreeName() const { return _treeName; }

    /// Starts the tree and steps it once. It may end inside the call.
    void runBehaviacTree();
    /// Starts the tree and leaves its first step to the manager's tick.
    void runFromNextTick();
    /// One step, while it runs.
    void update();
    /// Ends the tree for good, also from inside its own step; no further action runs and nobody is told.
    void stop();

    /// Trees that run inside one another now, each started by an action of the one before.
    static int countNested() { return _nested; }

    /// Each is told once. Not owned; who goes away before removes itself.
    void addVornBehaviacTreeDelegate(VornBehaviacTreeDelegate* delegate) { _delegates.push_back(delegate); }
    void removeVornBehaviacTreeDelegate(VornBehaviacTreeDelegate* delegate);
    void removeAllVornBehaviacTreeDelegate() { _delegates.clear(); }

    // ---- Waiting: a tree waits for one thing at a time

    /// Takes the place of what the tree waited for. Null for nothing.
    void setWaitableStateBase(drovik::WaitableStateBase* waiter) { _waitableState = waiter; }
    bool isWaitingFor(const drovik::WaitableStateBase* waiter) const;
    /// For waiters that end: a step at once when the tree has asked for the state before.
    void updateBySubTree();
    /// How far the current waiter has come. A success is told once; then, and without a waiter, the answer is failure.
    Status getWaitableState();

    /// The loop whose body this tree is, and the round that it runs, counted from 1.
    void setLoopWaiter(drovik::LoopWaiter* waiter, int round);

    // ---- Reports

    void onTreeStepStart(Text block) const;
    void processError(Text block, const QuiverErrorInfo& error) const;

    // ---- Properties that trees read and write

    bool temporaryVariablesBool = false;
    float temporaryVariablesFloat = 0;
    int temporaryVariablesInt = 0;
    std::string temporaryVariablesString;
    bool videoIsSuccess = false;  ///< Whether the last rewarded video was watched.

    // ==== Actions that tree files call

    // Temporary variables, which other actions take by name
    void storageTemporaryVariables(Text name, float value) { _localTreeFloats[name] = value; }
    void storageTemporaryVariablesString(Text name, Text value) { _localTreeStrings[name] = value; }
    void storageTemporaryVariableBool(bool value) { temporaryVariablesBool = value; }
    float getLocalTreeFloat(Text name);
    std::string getLocalTreeString(Text name);

    // Variables of all scenes, of the game and of the scene
    void setGlobalDataVar(Text block, Text name, Text value);
    std::string getGlobalString(Text name);
    float getGlobalFloat(Text name);
    void setCoderDataVar(Text block, Text name, Text value);
    std::string getCoderString(Text name);
    float getCoderFloat(Text name);
    void setCustomDataVar(Text block, Text name, Text value);
    void addCustomDataVar(Text block, Text name, float delta);
    std::string getCustomString(Text name);
    float getCustomFloat(Text name);
    void setSubQuiverCoderDataVar(Text block, Text scene, Text name, Text value);
    void updateSubQuiverVariables(Text block, Text scene, Text displayName);

    // Arguments: those of this tree, and those that it gathers for the trees it starts
    bool getFunBoolVar(Text name);
    std::string getFunStringVar(Text name);
    void addFunLocalBoolToMap(Text name, bool value) { _funLocal.bools[name] = value; }
    void addFunLocalStringToMap(Text name, Text value) { _funLocal.texts[name] = value; }
    void clearFunLocalMap() { _funLocal = {}; }

    // Lists of the scene
    void globalListVarAdd(Text block, Text list, Text value);
    float globalListVarCount(Text list);
    void globalListVarDeleteAll(Text block, Text list);
    void globalListVarDeleteOne(Text block, Text list, int index);
    float globalListVarFindValueID(Text list, Text value);
    bool globalListVarHasValue(Text list, Text value);
    std::string globalListVarIndexValue(Text list, int index);
    void globalListVarInsertBefore(Text block, Text list, int index, Text value);
    void globalListVarReplace(Text block, Text list, int index, Text value);

    // Texts and numbers
    bool stringEqual(Text a, Text b);
    float stringLen(Text text);
    std::string stringLink(Text a, Text b);
    std::string stringLinkMoreOperator(Text a, Text b, Text c, Text d, Text e);
    bool findSubString(Text text, Text part);
    float stringToFloat(Text literal);
    std::string floatToString(float value);
    std::string floatFormat(float value, int decimals);
    float numberOperator(Text number, int operation);
    float numModOperator(Text dividend, Text divisor);
    std::string numRandOperator(Text number);
    float randOperator(Text a, Text b);

    // Nodes
    void showNode(Text block, Text node);
    void hiddenNode(Text block, Text node);
    void showSelf(Text block);
    void hiddenSelf(Text block);
    void showVornNode(Text block, Text scene, Text node);
    void hiddenVornNode(Text block, Text scene, Text node);
    bool isHiddenNode(Text node);
    bool isHiddenVornNode(Text scene, Text node);
    void setButtonEnable(Text block, Text node, bool enabled);
    void setSubvornButtonEnable(Text block, Text scene, Text node, bool enabled);
    float nodeGetPosX(Text node);
    float nodeGetPosY(Text node);
    float nodeGetGlobalPosX(Text node);
    float nodeGetGlobalPosY(Text node);
    float sceneNodeGetPosX(Text scene, Text node);
    float sceneNodeGetPosY(Text scene, Text node);
    float sceneNodeGetGlobalPosX(Text scene, Text node);
    float sceneNodeGetGlobalPosY(Text scene, Text node);
    void nodeSetPos(Text block, Text node, Text x, Text y);
    void nodeSetGlobalPos(Text block, Text node, Text x, Text y);
    void sceneNodeSetPos(Text block, Text scene, Text node, Text x, Text y);
    void sceneNodeSetGlobalPos(Text block, Text scene, Text node, Text x, Text y);
    void setNodeRotation(Text block, Text node, float degrees);
    void setSubvornNodeRotation(Text block, Text scene, Text node, float degrees);
    void setNodeScale(Text block, Text node, Text x, Text y);
    void setSubvornNodeScale(Text block, Text scene, Text node, Text x, Text y);

    // Animations of nodes: forgotten, waited for, or followed by a tree
    void playRotationAnim(Text block, Text node, Text seconds, Text angle, Text curve);
    void playRotationAnimWait(Text block, Text node, Text seconds, Text angle, Text curve);
    void playRotationAnimWithCallBack(Text block, Text node, Text seconds, Text angle, Text curve, Text tree);
    void playSubvornRotationAnim(Text block, Text scene, Text node, Text seconds, Text angle, Text curve);
    void playSubvornRotationAnimWait(Text block, Text scene, Text node, Text seconds, Text angle, Text curve);
    void playSubvornRotationAnimWithCallBack(Text block, Text scene, Text node, Text seconds, Text angle, Text curve,
                                             Text tree);
    void playScaleAnim(Text block, Text node, Text seconds, Text scale, Text curve);
    void playScaleAnimWait(Text block, Text node, Text seconds, Text scale, Text curve);
    void playScaleAnimWithCallBack(Text block, Text node, Text seconds, Text scale, Text curve, Text tree);
    void playSubvornScaleAnim(Text block, Text scene, Text node, Text seconds, Text scale, Text curve);
    void playSubvornScaleAnimWait(Text block, Text scene, Text node, Text seconds, Text scale, Text curve);
    void playSubvornScaleAnimWithCallBack(Text block, Text scene, Text node, Text seconds, Text scale, Text curve,
                                          Text tree);
    void nodeSetAnimAction(Text block, Text node, Text file, Text startX, Text startY, Text endX, Text endY);
    void nodeSetAnimWaitAction(Text block, Text node, Text file, Text startX, Text startY, Text endX, Text endY);
    void nodeSetAnimActionWithCallBack(Text block, Text node, Text file, Text tree, Text startX, Text startY, Text endX,
                                       Text endY);
    Status getRotationAnimState(Text) { return getWaitableState(); }
    Status getScaleAnimState(Text) { return getWaitableState(); }
    Status getSubvornRotationAnimState(Text, Text) { return getWaitableState(); }
    Status getSubvornScaleAnimState(Text, Text) { return getWaitableState(); }
    Status getNodeAnimState(Text, Text) { return getWaitableState(); }

    // Timelines
    void playTimeLine(Text block, Text id);
    void playTimeLineWait(Text block, Text id);
    void playTimeLineWithCallBack(Text block, Text id, Text tree);
    void stopTimeLine(Text block);
    Status getTimeLineState(Text);
    void playSubvornTimeLine(Text block, Text scene, Text id);
    void playSubvornTimeLineWait(Text block, Text scene, Text id);
    void playSubvornTimeLineWithCallBack(Text block, Text scene, Text id, Text tree);
    void stopSubvornTimeLine(Text block, Text scene);
    Status getSubvornTimeLineState(Text, Text) { return getWaitableState(); }

    // Labels and progress bars
    void setLabelTitle(Text block, Text node, Text text);
    void setSceneLabelTitle(Text block, Text scene, Text node, Text text);
    void updateLabelPlaceHolder(Text block, Text node, Text a, Text b, Text c, Text d);
    void updateSceneLabelPlaceHolder(Text block, Text scene, Text node, Text a, Text b, Text c, Text d);
    void labelNumberIncrease(Text block, Text node, Text seconds, Text from, Text to, Text curve);
    void sceneLabelNumberIncrease(Text block, Text scene, Text node, Text seconds, Text from, Text to, Text curve);
    void vornProgressBar(Text block, Text node, float percentage);
    void sceneProgressBar(Text block, Text scene, Text node, float percentage);
    void progressBarUpdate(Text block, Text node, Text seconds, Text from, Text to, Text curve);
    void sceneProgressBarUpdate(Text block, Text scene, Text node, Text seconds, Text from, Text to, Text curve);

    // Sprites and skeletons
    void setSpriteImage(Text block, Text node, Text file);
    void setSubvornSpriteImage(Text block, Text scene, Text node, Text file);
    void setSpritePlist(Text block, Text node, Text sheet, Text frame);
    void setSubvornSpritePlist(Text block, Text scene, Text node, Text sheet, Text frame);
    void setSpineSkeletonSkin(Text block, Text node, Text skin);
    void setSpine4SkeletonSkin(Text block, Text node, Text skin);
    void setSubVornSpineSkeletonSkin(Text block, Text scene, Text node, Text skin);
    void setSubVornSpine4SkeletonSkin(Text block, Text scene, Text node, Text skin);
    void setSpineSkelFrame(Text block, Text node, Text animation, bool loop);
    void setSpine4SkelFrame(Text block, Text node, Text animation, bool loop);
    void setSubVornSpineSkelFrame(Text block, Text scene, Text node, Text animation, bool loop);
    void setSubVornSpine4SkelFrame(Text block, Text scene, Text node, Text animation, bool loop);

    // The game, other scenes, other trees
    void notifyDevelopment(Text block, Text name);
    void notifyDevelopmentWait(Text block, Text name);
    void notifyDevelopmentWithParam(Text block, Text name, Text param);
    void notifyDevelopmentWithParamWait(Text block, Text name, Text param);
    void notifyDevelopmentWithParamAndNode(Text block, Text name, Text param, Text node);
    void notifyDevelopmentWithParamAndNodeWait(Text block, Text name, Text param, Text node);
    void notifyDevelopmentWithParamAndSubvornNode(Text block, Text name, Text param, Text scene, Text node);
    void notifyDevelopmentWithParamAndSubvornNodeWait(Text block, Text name, Text param, Text scene, Text node);
    Status getNotifyDevelopmentState(Text) { return getWaitableState(); }
    void messageSend(Text block, Text key, Text value);
    void customFunc(Text block, Text tree);
    Status getTreeState();
    void vornCustomFunc(Text block, Text scene, Text tree);
    Status getSubVornTreeState(Text) { return getWaitableState(); }
    void startLoop(Text tree);
    Status getLoopState(Text) { return getWaitableState(); }
    void onLoopEnd();
    float getLoopTimes() { return static_cast<float>(_loopRound); }

    // Sound and ads
    void playWiseSound(Text block, Text bank, Text event);
    void showInterstitialAds(Text block, Text placement);
    Status getInterstitialAdsState(Text) { return getWaitableState(); }
    void showRewardVideoAds(Text block, Text placement);
    Status getRewardVideoAdsState(Text);
    bool rewardVideoIsLoad(Text placement);

    void LogMessage(Text text);

private:
    class Step;
    struct NodeName;
    struct Ending;

    /// Makes a waiter the current one and starts it.
    void await(drovik::WaitableStateBase* waiter, QuiverErrorInfo& error);

    /// Several temporary variables, read in this order.
    template <class... Names>
    std::array<std::string, sizeof...(Names)> getLocalTreeStrings(const Names&... names) {
        return {getLocalTreeString(names)...};
    }

    // What the pairs of actions for this scene and for a sub-scene have in common
    void setVisible(Text block, const NodeName& node, bool visible);
    bool isHidden(const NodeName& node);
    engine::Vec2 position(const NodeName& node);
    engine::Vec2 numberPair(Text x, Text y);
    void place(Text block, const NodeName& node, Text x, Text y, bool inWorld);
    void turn(Text block, const NodeName& node, float degrees);
    void scale(Text block, const NodeName& node, Text x, Text y);
    using MakeAction = engine::IntervalAction* (*)(const std::vector<float>& numbers);
    void animate(Text block, const NodeName& node, std::initializer_list<const std::string*> numbers, Text curve,
                 const Ending& ending, MakeAction make);
    void followPath(Text block, Text node, Text file, std::initializer_list<const std::string*> points,
                    const Ending& ending);
    void start(engine::Node* node, engine::IntervalAction* action, const Ending& ending, QuiverErrorInfo& error);
    void playTimeline(Text block, const std::string* scene, Text id, const Ending& ending);
    void notify(Text block, Text name, const std::string* param, const NodeName* node, bool isWait);
    void runSubTree(Text block, const std::string* scene, Text tree);

    engine::WeakPtr<drovik::QuiverVornManager> _manager;
    std::string _treeName;
    QuiverTreeDebugObserver* _observer = nullptr;
    bool _running = false;
    bool _resumeOnWaiterEnd = false;  ///< The tree has asked for the state of its waiter.
    engine::RefPtr<drovik::WaitableStateBase> _waitableState;
    std::vector<VornBehaviacTreeDelegate*> _delegates;
    engine::WeakPtr<drovik::LoopWaiter> _loopWaiter;
    int _loopRound = 0;

    std::map<std::string, float> _localTreeFloats;
    std::map<std::string, std::string> _localTreeStrings;
    TreeArguments _fun;
    TreeArguments _funLocal;

    static inline int _nested = 0;
};

}  // namespace vorn
