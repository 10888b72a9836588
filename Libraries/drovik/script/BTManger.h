#pragma once

#include <map>
#include <string>

#include "behavior/Workspace.h"
#include "drovik/script/QuiverErrorInfo.h"
#include "engine/values/Ref.h"

/// What the scripts of all scenes share: their clock, their global variables and the trees that were read.
class BTManger : public engine::Ref {
public:
    static BTManger* getInstance();

    /// Starts the clock of the scripts. Until then it stands still, and so do their waits.
    void startGame();
    void update(float seconds) { updateTime(seconds); }
    /// Tells the scripts the time since the start.
    void updateTime(float seconds);

    void setGlobalDataVar(const std::string& name, const std::string& value) { _globals[name] = value; }
    /// "" when it is missing, with a record of the error.
    std::string getGlobalDataVar(const std::string& name, QuiverErrorInfo& error) const;

    behavior::Workspace& getWorkspace() { return _workspace; }

private:
    BTManger();

    double _startTime = 0;
    std::map<std::string, std::string> _globals;
    behavior::Workspace _workspace;
};
