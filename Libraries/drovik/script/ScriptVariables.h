#pragma once

#include <map>
#include <string>
#include <vector>

#include "drovik/script/QuiverErrorInfo.h"

namespace drovik {

/// The named texts and lists of texts of one scene, through which its scripts and the game talk.
///
/// The game sets "coder" variables, whose names begin with "P-"; scripts set "custom" ones. What is missing reads as ""
/// or 0 and leaves a record of the error; success leaves the record as it is.
class ScriptVariables {
public:
    using Texts = std::map<std::string, std::string>;
    using List = std::vector<std::string>;

    /// Stands for the scene in the texts of errors.
    void setQuiverId(const std::string& id) { _quiverId = id; }
    const std::string& getQuiverId() const { return _quiverId; }

    void setCoderDataVar(const std::string& name, const std::string& value) { _coder[name] = value; }
    std::string getCoderString(const std::string& name, QuiverErrorInfo& error) const;
    float getCoderFloat(const std::string& name, QuiverErrorInfo& error) const;

    void setCustomDataVar(const std::string& name, const std::string& value) { _custom[name] = value; }
    std::string getCustomString(const std::string& name, QuiverErrorInfo& error) const;
    float getCustomFloat(const std::string& name, QuiverErrorInfo& error) const;

    // Variables that all scenes share.
    void setGlobalDataVar(const std::string& name, const std::string& value);
    std::string getGlobalString(const std::string& name, QuiverErrorInfo& error) const;
    float getGlobalFloat(const std::string& name, QuiverErrorInfo& error) const;

    // ---- Lists. One that was never written is empty. An index outside changes nothing, and the end is outside.

    void setList(const std::string& list, List values) { _lists[list] = std::move(values); }
    /// The scene's own list, to read and to change.
    List& getGlobalVector(const std::string& list) { return _lists[list]; }

    void listVarAdd(const std::string& list, const std::string& value) { _lists[list].push_back(value); }
    float listVarCount(const std::string& list) const;
    void listVarDeleteAll(const std::string& list) { _lists[list].clear(); }
    void listVarDeleteOne(const std::string& list, int index, QuiverErrorInfo& error);
    std::string listVarIndexValue(const std::string& list, int index, QuiverErrorInfo& error) const;
    void listVarInsertBefore(const std::string& list, int index, const std::string& value, QuiverErrorInfo& error);
    void listVarReplace(const std::string& list, int index, const std::string& value, QuiverErrorInfo& error);
    bool listVarHasValue(const std::string& list, const std::string& value) const;
    /// The place of the first equal value; 0 when there is none.
    float listVarFindValueID(const std::string& list, const std::string& value, QuiverErrorInfo& error) const;

private:
    std::string find(const Texts& variables, const std::string& name, QuiverErrorInfo& error) const;
    const List& list(const std::string& name) const;

    std::string _quiverId;
    Texts _custom, _coder;
    std::map<std::string, List> _lists;
};

}  // namespace drovik
