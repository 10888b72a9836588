#pragma once

#include "ActivityLib/Base/ALBaseEntry.h"
#include "ActivityLib/SpaceMission/SpaceMCtlRuntime.h"

namespace actlib {

/// The race's icon, which also tells the stage.
class SpaceMCtlEntry : public ALBaseEntry {
public:
    void setQuiverVars() override {
        ALBaseEntry::setQuiverVars();
        if (layer)
            layer->setCoderDataVar("P-活动阶段", std::to_string(static_cast<SpaceMCtlRuntime*>(runtime)->stage()));
    }
};

}  // namespace actlib
