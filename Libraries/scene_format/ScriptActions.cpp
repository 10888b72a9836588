/*
 * Keeps a constant table of script actions, each with its name, result type, argument list and
 * sometimes the action that polls its progress, and a smaller table of typed properties. Callers
 * walk either table through a span or look up one action by name. What they get points straight
 * into the tables, so nobody owns or frees an entry and the same name gives the same address each
 * time. To follow an action that is waited for, look it up, read its `poll`, and look that name up
 * in turn: "playTimeLineWait" leads to "getTimeLineState", which returns a Status.
 */
#include "scene_format/ScriptActions.h"

#include <unordered_map>

namespace scene_format {
namespace {

using behavior::Type;

// Short names that keep the rows below narrow. The second column of a row is what the action
// returns, and None marks one that returns nothing. Status is kept for the actions that others
// name as their `poll`; a new waiting action needs such a row as well, or its `poll` finds
// nothing. No action returns an Int: counts and lengths, such as those of globalListVarCount and
// stringLen, come back as Float.
constexpr Type None = Type::None, Bool = Type::Bool, Float = Type::Float, Text = Type::Text, Status = Type::Status;

// The argument kinds that rows are built from. Those with a type alone keep the role Literal. The
// rest are Text because they carry a name, path or id: `number` is a Float value, `numberVar` the
// name of a stored one. So nodeSetPos has four Text arguments, and only the roles tell block, node
// and the two variables apart. In the rows `block` comes first, and `scene` stands before the
// nodes or timelines it applies to. A row holds eight arguments at most, which
// nodeSetAnimActionWithCallBack uses up; a ninth would not compile, as the table is constexpr.
constexpr ScriptArgument block{Text, ScriptRole::Block}, text{Text}, number{Float}, integer{Type::Int}, flag{Bool},
    textVar{Text, ScriptRole::TextVariable}, numberVar{Text, ScriptRole::NumberVariable},
    scene{Text, ScriptRole::Scene}, node{Text, ScriptRole::Node}, timeline{Text, ScriptRole::Timeline},
    tree{Text, ScriptRole::Tree}, curve{Text, ScriptRole::Curve};

// clang-format off
constexpr ScriptAction Actions[] = {
    // Variables of all scenes, of the game ("coder") and of the scene ("custom")
    {"setGlobalDataVar",          None,  {block, text, text}},
    {"getGlobalString",           Text,  {text}},
    {"getGlobalFloat",            Float, {text}},
    {"setCoderDataVar",           None,  {block, text, text}},
    {"getCoderString",            Text,  {text}},
    {"getCoderFloat",             Float, {text}},
    {"setCustomDataVar",          None,  {block, text, text}},
    {"addCustomDataVar",          None,  {block, text, number}},
    {"getCustomString",           Text,  {text}},
    {"getCustomFloat",            Float, {text}},
    {"setSubQuiverCoderDataVar",  None,  {block, scene, text, text}},
    {"updateSubQuiverVariables",  None,  {block, scene, text}},

    // Temporary variables of the tree, its arguments, and those that it gathers for the trees it starts
    {"storageTemporaryVariables",       None,  {text, number}},
    {"storageTemporaryVariablesString", None,  {text, text}},
    {"storageTemporaryVariableBool",    None,  {flag}},
    {"getLocalTreeFloat",               Float, {text}},
    {"getLocalTreeString",              Text,  {text}},
    {"getFunBoolVar",                   Bool,  {text}},
    {"getFunStringVar",                 Text,  {text}},
    {"addFunLocalBoolToMap",            None,  {text, flag}},
    {"addFunLocalStringToMap",          None,  {text, text}},
    {"clearFunLocalMap",                None,  {}},

    // Lists of the scene
    {"globalListVarAdd",          None,  {block, text, text}},
    {"globalListVarCount",        Float, {text}},
    {"globalListVarDeleteAll",    None,  {block, text}},
    {"globalListVarDeleteOne",    None,  {block, text, integer}},
    {"globalListVarFindValueID",  Float, {text, text}},
    {"globalListVarHasValue",     Bool,  {text, text}},
    {"globalListVarIndexValue",   Text,  {text, integer}},
    {"globalListVarInsertBefore", None,  {block, text, integer, text}},
    {"globalListVarReplace",      None,  {block, text, integer, text}},

    // Texts and numbers
    {"stringEqual",            Bool,  {textVar, textVar}},
    {"stringLen",              Float, {textVar}},
    {"stringLink",             Text,  {textVar, textVar}},
    {"stringLinkMoreOperator", Text,  {textVar, textVar, textVar, textVar, textVar}},
    {"findSubString",          Bool,  {textVar, textVar}},
    {"stringToFloat",          Float, {text}},
    {"floatToString",          Text,  {number}},
    {"floatFormat",            Text,  {number, integer}},
    {"numberOperator",         Float, {numberVar, integer}},
    {"numModOperator",         Float, {numberVar, numberVar}},
    {"numRandOperator",        Text,  {numberVar}},
    {"randOperator",           Float, {numberVar, numberVar}},

    // Nodes: visible or not, buttons
    {"showNode",              None, {block, node}},
    {"hiddenNode",            None, {block, node}},
    {"showSelf",              None, {block}},
    {"hiddenSelf",            None, {block}},
    {"showVornNode",          None, {block, scene, node}},
    {"hiddenVornNode",        None, {block, scene, node}},
    {"isHiddenNode",          Bool, {node}},
    {"isHiddenVornNode",      Bool, {scene, node}},
    {"setButtonEnable",       None, {block, node, flag}},
    {"setSubvornButtonEnable", None, {block, scene, node, flag}},

    // Nodes: position, rotation, scale
    {"nodeGetPosX",            Float, {node}},
    {"nodeGetPosY",            Float, {node}},
    {"nodeGetGlobalPosX",      Float, {node}},
    {"nodeGetGlobalPosY",      Float, {node}},
    {"sceneNodeGetPosX",       Float, {scene, node}},
    {"sceneNodeGetPosY",       Float, {scene, node}},
    {"sceneNodeGetGlobalPosX", Float, {scene, node}},
    {"sceneNodeGetGlobalPosY", Float, {scene, node}},
    {"nodeSetPos",             None,  {block, node, numberVar, numberVar}},
    {"nodeSetGlobalPos",       None,  {block, node, numberVar, numberVar}},
    {"sceneNodeSetPos",        None,  {block, scene, node, numberVar, numberVar}},
    {"sceneNodeSetGlobalPos",  None,  {block, scene, node, numberVar, numberVar}},
    {"setNodeRotation",        None,  {block, node, number}},
    {"setSubvornNodeRotation", None,  {block, scene, node, number}},
    {"setNodeScale",           None,  {block, node, numberVar, numberVar}},
    {"setSubvornNodeScale",    None,  {block, scene, node, numberVar, numberVar}},

    // Nodes along the path of an animation file: start x, start y, end x, end y
    {"nodeSetAnimAction",             None,   {block, node, text, numberVar, numberVar, numberVar, numberVar}},
    {"nodeSetAnimWaitAction",         None,   {block, node, text, numberVar, numberVar, numberVar, numberVar}, "getNodeAnimState"},
    {"nodeSetAnimActionWithCallBack", None,   {block, node, text, tree, numberVar, numberVar, numberVar, numberVar}},
    {"getNodeAnimState",              Status, {block, block}},

    // Timelines
    {"playTimeLine",                   None,   {block, timeline}},
    {"playTimeLineWait",               None,   {block, timeline}, "getTimeLineState"},
    {"playTimeLineWithCallBack",       None,   {block, timeline, tree}},
    {"stopTimeLine",                   None,   {block}},
    {"getTimeLineState",               Status, {block}},
    {"playSubvornTimeLine",            None,   {block, scene, timeline}},
    {"playSubvornTimeLineWait",        None,   {block, scene, timeline}, "getSubvornTimeLineState"},
    {"playSubvornTimeLineWithCallBack", None,  {block, scene, timeline, tree}},
    {"stopSubvornTimeLine",            None,   {block, scene}},
    {"getSubvornTimeLineState",        Status, {block, block}},

    // Turning and scaling: duration, then angle or factor
    {"playRotationAnim",                    None,   {block, node, numberVar, numberVar, curve}},
    {"playRotationAnimWait",                None,   {block, node, numberVar, numberVar, curve}, "getRotationAnimState"},
    {"playRotationAnimWithCallBack",        None,   {block, node, numberVar, numberVar, curve, tree}},
    {"getRotationAnimState",                Status, {block}},
    {"playScaleAnim",                       None,   {block, node, numberVar, numberVar, curve}},
    {"playScaleAnimWait",                   None,   {block, node, numberVar, numberVar, curve}, "getScaleAnimState"},
    {"playScaleAnimWithCallBack",           None,   {block, node, numberVar, numberVar, curve, tree}},
    {"getScaleAnimState",                   Status, {block}},
    {"playSubvornRotationAnim",             None,   {block, scene, node, numberVar, numberVar, curve}},
    {"playSubvornRotationAnimWait",         None,   {block, scene, node, numberVar, numberVar, curve}, "getSubvornRotationAnimState"},
    {"playSubvornRotationAnimWithCallBack", None,   {block, scene, node, numberVar, numberVar, curve, tree}},
    {"getSubvornRotationAnimState",         Status, {block, block}},
    {"playSubvornScaleAnim",                None,   {block, scene, node, numberVar, numberVar, curve}},
    {"playSubvornScaleAnimWait",            None,   {block, scene, node, numberVar, numberVar, curve}, "getSubvornScaleAnimState"},
    {"playSubvornScaleAnimWithCallBack",    None,   {block, scene, node, numberVar, numberVar, curve, tree}},
    {"getSubvornScaleAnimState",            Status, {block, block}},

    // Skeletons and sprites
    {"setSpineSkeletonSkin",         None, {block, node, text}},
    {"setSpine4SkeletonSkin",        None, {block, node, text}},
    {"setSpineSkelFrame",            None, {block, node, text, flag}},
    {"setSpine4SkelFrame",           None, {block, node, text, flag}},
    {"setSubVornSpineSkeletonSkin",  None, {block, scene, node, text}},
    {"setSubVornSpine4SkeletonSkin", None, {block, scene, node, text}},
    {"setSubVornSpineSkelFrame",     None, {block, scene, node, text, flag}},
    {"setSubVornSpine4SkelFrame",    None, {block, scene, node, text, flag}},
    {"setSpriteImage",               None, {block, node, textVar}},
    {"setSpritePlist",               None, {block, node, textVar, textVar}},
    {"setSubvornSpriteImage",        None, {block, scene, node, textVar}},
    {"setSubvornSpritePlist",        None, {block, scene, node, textVar, textVar}},

    // Labels and progress bars. The timed ones take duration, from and to
    {"setLabelTitle",               None, {block, node, text}},
    {"setSceneLabelTitle",          None, {block, scene, node, text}},
    {"updateLabelPlaceHolder",      None, {block, node, textVar, textVar, textVar, textVar}},
    {"updateSceneLabelPlaceHolder", None, {block, scene, node, textVar, textVar, textVar, textVar}},
    {"labelNumberIncrease",         None, {block, node, numberVar, numberVar, numberVar, curve}},
    {"sceneLabelNumberIncrease",    None, {block, scene, node, numberVar, numberVar, numberVar, curve}},
    {"vornProgressBar",             None, {block, node, number}},
    {"sceneProgressBar",            None, {block, scene, node, number}},
    {"progressBarUpdate",           None, {block, node, numberVar, numberVar, numberVar, curve}},
    {"sceneProgressBarUpdate",      None, {block, scene, node, numberVar, numberVar, numberVar, curve}},

    // Notifications to the game, messages to other scenes, trees that are run and waited for
    {"notifyDevelopment",                             None,   {block, textVar}},
    {"notifyDevelopmentWait",                         None,   {block, textVar}, "getNotifyDevelopmentState"},
    {"notifyDevelopmentWithParam",                    None,   {block, textVar, textVar}},
    {"notifyDevelopmentWithParamWait",                None,   {block, textVar, textVar}, "getNotifyDevelopmentState"},
    {"notifyDevelopmentWithParamAndNode",             None,   {block, textVar, textVar, node}},
    {"notifyDevelopmentWithParamAndNodeWait",         None,   {block, textVar, textVar, node}, "getNotifyDevelopmentState"},
    {"notifyDevelopmentWithParamAndSubvornNode",      None,   {block, textVar, textVar, scene, node}},
    {"notifyDevelopmentWithParamAndSubvornNodeWait",  None,   {block, textVar, textVar, scene, node}, "getNotifyDevelopmentState"},
    {"getNotifyDevelopmentState",                     Status, {block}},
    {"messageSend",                                   None,   {block, text, textVar}},
    {"customFunc",                                    None,   {block, tree}, "getTreeState"},
    {"getTreeState",                                  Status, {}},
    {"vornCustomFunc",                                None,   {block, scene, tree}, "getSubVornTreeState"},
    {"getSubVornTreeState",                           Status, {block}},

    // Loops: a body tree that is started again until it says `onLoopEnd`
    {"startLoop",    None,   {tree}, "getLoopState"},
    {"getLoopState", Status, {block}},
    {"onLoopEnd",    None,   {}},
    {"getLoopTimes", Float,  {}},

    // Sound and ads
    {"playWiseSound",          None,   {block, textVar, textVar}},
    {"showInterstitialAds",    None,   {block, text}, "getInterstitialAdsState"},
    {"getInterstitialAdsState", Status, {block}},
    {"showRewardVideoAds",     None,   {block, text}, "getRewardVideoAdsState"},
    {"getRewardVideoAdsState", Status, {block}},
    {"rewardVideoIsLoad",      Bool,   {text}},

    {"LogMessage", None, {text}},
};

// Rows here have only a name and a type, with no arguments, role or poll. The type belongs to the
// value itself, so temporaryVariablesInt is an Int although the action table has no storage action
// that takes one: those take a Float, a Text or a Bool.
constexpr ScriptProperty Properties[] = {
    {"temporaryVariablesBool",   Bool},
    {"temporaryVariablesFloat",  Float},
    {"temporaryVariablesInt",    Type::Int},
    {"temporaryVariablesString", Text},
    {"videoIsSuccess",           Bool},
};
// clang-format on

}  // namespace

// The span takes its length from the array, so a new row shows up without a count to change. Rows
// come in the order written, grouped by subject and not sorted, so a caller must not search them
// by halves. The array is static, and the span stays valid for the whole run.
std::span<const ScriptAction> scriptActions() {
    return Actions;
}

// Properties have no lookup by name like that of the actions; a caller who wants one goes through
// this span and compares names. It stays valid for the whole run too.
std::span<const ScriptProperty> scriptProperties() {
    return Properties;
}

// The name must match to the letter, including case: the table has both "getSubvornTimeLineState"
// and "getSubVornTreeState", and either one with the other's spelling of "vorn" gives null.
// Callers must test for null before they read the entry, above all when the name comes from a
// script text. The answer may be kept, since it points into the static table and not into the map.
const ScriptAction* findScriptAction(std::string_view name) {
    // Built on the first call and kept, so later calls cost one hash lookup instead of a walk
    // through the table. The language lets one thread build it while others wait, and afterwards
    // the map is const and is only read, so lookups need no lock.
    static const auto byName = [] {
        // The keys are views that copy no text. That works because the names in the table are
        // string literals, which outlive the map; a name put together at run time would need an
        // owner of its own.
        std::unordered_map<std::string_view, const ScriptAction*> map;
        // The loop variable must be a reference: with a copy, the stored pointers would point at a
        // local that is gone after each round. `emplace` keeps the first entry of a name, so a
        // second row with the same name would still show in scriptActions() but could not be found
        // here.
        for (const auto& action : Actions) map.emplace(action.name, &action);
        return map;
    }();
    // The caller's view is used only for this search and is not stored, so its text may go away
    // after the call.
    const auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

}  // namespace scene_format
