/*
 * Keeps a scene's named texts and lists in maps, and passes global variables on to BTManger, which
 * all scenes share. Reads of coder and custom variables go through find, and the float forms
 * convert its text afterwards, so a missing variable becomes "" and then 0. List methods that take
 * an index let checkIndex decide and record the error. Those that only read use list(), which
 * never adds an entry, while those that write create the list on first use.
 */
#include "drovik/script/ScriptVariables.h"

#include <algorithm>

#include "drovik/script/BTManger.h"
#include "drovik/script/ScriptNumbers.h"

namespace drovik {
namespace {

/// `format` names the index, the list and its length.
bool checkIndex(const std::vector<std::string>& list, const std::string& name, int index, const char* format,
                QuiverErrorInfo& error) {
    // The sign is tested first, because a negative index would turn into a huge one as size_t. A
    // list of three accepts 0 to 2.
    if (index >= 0 && size_t(index) < list.size()) return true;
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wformat-nonliteral"
    // Each format must take %d, %s and %lu in this order. The compiler can't check that here, as
    // the format is not a literal.
    error.set(QuiverErrorInfo::LookUp, format, index, name.c_str(), list.size());
#pragma GCC diagnostic pop
    return false;
}

}  // namespace

std::string ScriptVariables::getCoderString(const std::string& name, QuiverErrorInfo& error) const {
    return find(_coder, name, error);
}

float ScriptVariables::getCoderFloat(const std::string& name, QuiverErrorInfo& error) const {
    // A variable that exists but doesn't start with a number also reads as 0, and then no error is
    // recorded.
    return textToFloat(find(_coder, name, error));
}

std::string ScriptVariables::getCustomString(const std::string& name, QuiverErrorInfo& error) const {
    return find(_custom, name, error);
}

float ScriptVariables::getCustomFloat(const std::string& name, QuiverErrorInfo& error) const {
    return textToFloat(find(_custom, name, error));
}

void ScriptVariables::setGlobalDataVar(const std::string& name, const std::string& value) {
    BTManger::getInstance()->setGlobalDataVar(name, value);
}

std::string ScriptVariables::getGlobalString(const std::string& name, QuiverErrorInfo& error) const {
    return BTManger::getInstance()->getGlobalDataVar(name, error);
}

float ScriptVariables::getGlobalFloat(const std::string& name, QuiverErrorInfo& error) const {
    return textToFloat(getGlobalString(name, error));
}

std::string ScriptVariables::find(const Texts& variables, const std::string& name, QuiverErrorInfo& error) const {
    if (const auto found = variables.find(name); found != variables.end()) return found->second;
    // The text names the scene by _quiverId, so setQuiverId has to come earlier for the message to
    // tell scenes apart.
    error.set(QuiverErrorInfo::LookUp, "[%s]中的没有找到[%s]变量", _quiverId.c_str(), name.c_str());
    return {};
}

float ScriptVariables::listVarCount(const std::string& name) const {
    return static_cast<float>(list(name).size());
}

void ScriptVariables::listVarDeleteOne(const std::string& name, int index, QuiverErrorInfo& error) {
    // A name that was never written gets an empty list here, even though the index is then
    // refused. Readers see no difference, since a missing list counts as empty.
    List& list = _lists[name];
    if (checkIndex(list, name, index, "删除的下标【%d】超出的全局数组【%s】的上限【%lu】", error))
        list.erase(list.begin() + index);
}

std::string ScriptVariables::listVarIndexValue(const std::string& name, int index, QuiverErrorInfo& error) const {
    const List& values = list(name);
    const bool inside = checkIndex(values, name, index, "取值时下标【%d】超出的全局数组【%s】的上限【%lu】", error);
    return inside ? values[size_t(index)] : std::string();
}

void ScriptVariables::listVarInsertBefore(const std::string& name, int index, const std::string& value,
                                          QuiverErrorInfo& error) {
    List& list = _lists[name];
    // The index must name an existing element, so a list of two accepts 0 and 1, and an empty list
    // accepts none. listVarAdd is the way to append.
    if (checkIndex(list, name, index, "插入时，下标【%d】超出的全局数组【%s】的上限【%lu】", error))
        list.insert(list.begin() + index, value);
}

void ScriptVariables::listVarReplace(const std::string& name, int index, const std::string& value,
                                     QuiverErrorInfo& error) {
    List& list = _lists[name];
    if (checkIndex(list, name, index, "替换时，下标【%d】超出的全局数组【%s】的上限【%lu】", error))
        list[size_t(index)] = value;
}

bool ScriptVariables::listVarHasValue(const std::string& name, const std::string& value) const {
    const List& values = list(name);
    return std::find(values.begin(), values.end(), value) != values.end();
}

float ScriptVariables::listVarFindValueID(const std::string& name, const std::string& value,
                                          QuiverErrorInfo& error) const {
    const List& values = list(name);
    const auto found = std::find(values.begin(), values.end(), value);
    // A match in first place also gives 0, so only the error record, or listVarHasValue, tells it
    // from no match.
    if (found != values.end()) return static_cast<float>(found - values.begin());
    error.set(QuiverErrorInfo::LookUp, "数组【%s】中没有找到【%s】", name.c_str(), value.c_str());
    return 0;
}

const ScriptVariables::List& ScriptVariables::list(const std::string& name) const {
    // One shared empty list lets this const method return a reference for an unknown name without
    // adding it to _lists.
    static const List empty;
    const auto found = _lists.find(name);
    return found == _lists.end() ? empty : found->second;
}

}  // namespace drovik
