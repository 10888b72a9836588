#pragma once

#include <map>
#include <string>

/// Watches the trees of all scenes.
class QuiverTreeDebugObserver {
public:
    virtual ~QuiverTreeDebugObserver() = default;

    virtual void treeStarted(const std::string& treeName) {}
    virtual void treeEnded(const std::string& treeName, int status,
                           const std::map<std::string, std::string>& variables) {}
    virtual void stepStarted(const std::string& treeName, const std::string& blockId) {}

    /// The report is a JSON object with "blockId", "errorDes", "errorType" and "treeName".
    virtual void errorReported(const std::string& report) {}

    /// The one that new trees take; null at first. It must outlive them.
    static inline QuiverTreeDebugObserver* current = nullptr;
};

/// From now on errors of scripts show in the log.
void logScriptErrors();
