#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "behavior/AgentType.h"

namespace behavior {

struct Tree;

/// Holds what agents share: their types, the trees that were read, and the clock of their waits.
class Workspace {
public:
    /// Answers a file's text, or nothing when it can't be read.
    using FileReader = std::function<std::optional<std::string>(const std::string& path)>;

    explicit Workspace(FileReader readFile) : _readFile(std::move(readFile)) {}

    /// The type must be complete; a later one of the same name is ignored.
    void addType(AgentType type);
    const AgentType* findType(const std::string& name) const;

    /// Null when the type is unknown. The workspace must outlive the agent.
    base::RefPtr<Agent> makeAgent(const std::string& typeName);

    /// The tree in the file `path`.xml, read once. Null when it doesn't load; the log then names it once, with line and
    /// reason.
    std::shared_ptr<const Tree> loadTree(const std::string& path);

    /// Seconds since whenever the owner likes; the waits of trees count by them.
    double seconds() const { return _seconds; }
    void setSeconds(double seconds) { _seconds = seconds; }

private:
    void report(const std::string& path, int line, const std::string& reason);

    FileReader _readFile;
    std::map<std::string, AgentType> _types;
    std::map<std::string, std::shared_ptr<const Tree>> _trees;
    std::set<std::string> _loading;   ///< Trees that are being read, so that none holds itself.
    std::set<std::string> _reported;  ///< Trees that the log has named.
    double _seconds = 0;
};

}  // namespace behavior
