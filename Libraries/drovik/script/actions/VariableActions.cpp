// Script actions on variables, arguments and lists.
#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/ScriptNumbers.h"
#include "drovik/script/actions/ActionStep.h"

namespace vorn {

// Gives scripts access to three sets of variables (global, coder and custom), to the arguments of
// the running tree and to lists. Variables and lists are reached through the scene of a Step,
// while arguments come from the tree's own _fun maps. Names and values are handed on as written,
// with no lookup of temporary variables at this level. Variable reads and list calls that take an
// index also pass step.error; the setters pass no error object.
void VornBehaviacTree::setGlobalDataVar(Text block, Text name, Text value) {
    Step(*this, block).scene().setGlobalDataVar(name, value);
}

std::string VornBehaviacTree::getGlobalString(Text name) {
    Step step(*this);
    return step.scene().getGlobalString(name, step.error);
}

float VornBehaviacTree::getGlobalFloat(Text name) {
    Step step(*this);
    return step.scene().getGlobalFloat(name, step.error);
}

void VornBehaviacTree::setCoderDataVar(Text block, Text name, Text value) {
    // Writes to the Step's own scene; setSubQuiverCoderDataVar does the same for a scene given by
    // name.
    Step(*this, block).scene().setCoderDataVar(name, value);
}

std::string VornBehaviacTree::getCoderString(Text name) {
    Step step(*this);
    return step.scene().getCoderString(name, step.error);
}

float VornBehaviacTree::getCoderFloat(Text name) {
    Step step(*this);
    return step.scene().getCoderFloat(name, step.error);
}

void VornBehaviacTree::setCustomDataVar(Text block, Text name, Text value) {
    Step(*this, block).scene().setCustomDataVar(name, value);
}

void VornBehaviacTree::addCustomDataVar(Text block, Text name, float delta) {
    Step step(*this, block);
    // Reads the variable as a number, adds delta and stores the result as text again, so a
    // negative delta subtracts.
    const float sum = step.scene().getCustomFloat(name, step.error) + delta;
    // Cut to six decimals, so that sums of tenths stay readable.
    const double scaled = std::trunc(double(sum * 1000000));
    // The digits are cut off, not rounded: 1.2345678 becomes 1234567 after scaling and is stored
    // as 1.234567. Negative sums are cut towards zero.
    step.scene().setCustomDataVar(name, drovik::floatToText(static_cast<float>(scaled / 1000000)));
}

std::string VornBehaviacTree::getCustomString(Text name) {
    Step step(*this);
    return step.scene().getCustomString(name, step.error);
}

float VornBehaviacTree::getCustomFloat(Text name) {
    Step step(*this);
    return step.scene().getCustomFloat(name, step.error);
}

void VornBehaviacTree::setSubQuiverCoderDataVar(Text block, Text scene, Text name, Text value) {
    Step step(*this, block);
    // The scene is looked up by name and may be missing; then nothing is written.
    if (auto* manager = step.scene(&scene)) manager->setCoderDataVar(name, value);
}

void VornBehaviacTree::updateSubQuiverVariables(Text block, Text scene, Text displayName) {
    Step step(*this, block);
    auto* receiver = step.scene().getNotifyDevelopmentDelegate();
    // Without a receiver there is nobody to tell, so the error is set and the method ends before
    // the scene is looked up.
    if (!receiver)
        return step.error.set(QuiverErrorInfo::Script, "没有找到更新子quiver的所有程序变量的代理:displayName%s",
                              displayName.c_str());
    // Keeps the receiver alive while its callback runs, in case the callback lets go of it. The
    // delegate type need not be a Ref; if the cast fails, this holds nothing and the call still
    // goes ahead.
    const engine::RefPtr<engine::Ref> held(dynamic_cast<engine::Ref*>(receiver));
    receiver->onNotifyUpdateSubQuiverVariables({&step.scene(), step.scene(&scene), displayName});
}

bool VornBehaviacTree::getFunBoolVar(Text name) {
    // Searches with find instead of operator[], which would add a missing name as false and hide
    // the mistake. A stored false is returned without an error.
    if (const auto found = _fun.bools.find(name); found != _fun.bools.end()) return found->second;
    Step(*this).error.set(QuiverErrorInfo::Script, "Bool函数参数[%s]没有被储存", name.c_str());
    return false;
}

std::string VornBehaviacTree::getFunStringVar(Text name) {
    // A stored empty text is a valid argument and returns without an error; only an absent name is
    // reported.
    if (const auto found = _fun.texts.find(name); found != _fun.texts.end()) return found->second;
    Step(*this).error.set(QuiverErrorInfo::Script, "字符串函数参数[%s]没有被储存", name.c_str());
    return {};
}

void VornBehaviacTree::globalListVarAdd(Text block, Text list, Text value) {
    Step(*this, block).scene().listVarAdd(list, value);
}

float VornBehaviacTree::globalListVarCount(Text list) {
    // The count is returned as a float, which holds whole numbers exactly up to 16777216.
    return Step(*this).scene().listVarCount(list);
}

void VornBehaviacTree::globalListVarDeleteAll(Text block, Text list) {
    Step(*this, block).scene().listVarDeleteAll(list);
}

void VornBehaviacTree::globalListVarDeleteOne(Text block, Text list, int index) {
    Step step(*this, block);
    // The index is not checked here; it goes to the scene along with step.error, as in the other
    // calls that take an index.
    step.scene().listVarDeleteOne(list, index, step.error);
}

float VornBehaviacTree::globalListVarFindValueID(Text list, Text value) {
    Step step(*this);
    return step.scene().listVarFindValueID(list, value, step.error);
}

bool VornBehaviacTree::globalListVarHasValue(Text list, Text value) {
    // Passes no error object, so it fits a plain test for presence, whereas
    // globalListVarFindValueID passes step.error.
    return Step(*this).scene().listVarHasValue(list, value);
}

std::string VornBehaviacTree::globalListVarIndexValue(Text list, int index) {
    Step step(*this);
    return step.scene().listVarIndexValue(list, index, step.error);
}

void VornBehaviacTree::globalListVarInsertBefore(Text block, Text list, int index, Text value) {
    Step step(*this, block);
    step.scene().listVarInsertBefore(list, index, value, step.error);
}

void VornBehaviacTree::globalListVarReplace(Text block, Text list, int index, Text value) {
    Step step(*this, block);
    step.scene().listVarReplace(list, index, value, step.error);
}

}  // namespace vorn
