/*
 * Keeps agent types and loaded trees by name, and makes agents from the types. Loading is
 * recursive: for each subtree, readTree calls back into loadTree. That call answers from _trees,
 * refuses what is still in _loading, or reads another file.
 */
#include "behavior/Workspace.h"

#include "base/Log.h"
#include "behavior/TreeReader.h"

namespace behavior {

void Workspace::addType(AgentType type) {
    // Copied out first, since the next statement moves the type away.
    std::string name = type.name();
    _types.emplace(std::move(name), std::move(type));
}

const AgentType* Workspace::findType(const std::string& name) const {
    const auto found = _types.find(name);
    return found == _types.end() ? nullptr : &found->second;
}

base::RefPtr<Agent> Workspace::makeAgent(const std::string& typeName) {
    const AgentType* type = findType(typeName);
    if (!type) return nullptr;
    const auto agent = type->make();
    agent->_workspace = this;
    // A map leaves its elements in place, so this pointer stays good when more types are added.
    agent->_type = type;
    return agent;
}

std::shared_ptr<const Tree> Workspace::loadTree(const std::string& path) {
    if (const auto found = _trees.find(path); found != _trees.end()) return found->second;
    // Says nothing, as the tree that asked now fails and is reported itself.
    if (_loading.count(path)) return nullptr;
    const auto text = _readFile(path + ".xml");
    if (!text) {
        report(path, 0, "can't be read");
        return nullptr;
    }
    _loading.insert(path);
    // "a/b/c" gives "a/b/". Without a slash, npos + 1 wraps to 0 and the folder is empty.
    const std::string folder = path.substr(0, path.rfind('/') + 1);
    const TreeSurroundings surroundings{[this](const std::string& name) { return findType(name); },
                                        [&](const std::string& name) { return loadTree(folder + name); }};
    std::shared_ptr<const Tree> tree;
    try {
        tree = std::make_shared<const Tree>(readTree(*text, surroundings));
        _trees.emplace(path, tree);
    } catch (const TreeProblem& problem) {
        // A failed tree isn't stored, so a later call reads the file again.
        report(path, problem.line, problem.reason);
    }
    _loading.erase(path);
    return tree;
}

void Workspace::report(const std::string& path, int line, const std::string& reason) {
    if (!_reported.insert(path).second) return;
    const std::string place = line > 0 ? ":" + std::to_string(line) : "";
    base::log::error("behavior", "%s.xml%s: %s", path.c_str(), place.c_str(), reason.c_str());
}

}  // namespace behavior
