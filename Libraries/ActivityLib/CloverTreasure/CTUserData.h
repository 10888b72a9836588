#pragma once

#include "ActivityLib/Base/ALBaseUserData.h"

namespace actlib {

/// Where the player stands on a clover trail. At its end that is the last step, full.
class CTUserData : public ALBaseUserData {
public:
    using ALBaseUserData::ALBaseUserData;
    /// The caller holds one reference.
    static CTUserData* create(const std::string& eventKey) { return new CTUserData(eventKey); }

    int getStepIndex() const { return number(".step.idx", 1); }
    void updateStepIndex(int step) { store(".step.idx", step); }
    int getProgressInStep() const { return number(".step.progress"); }
    void updateProgressInStep(int units) { store(".step.progress", units); }

    bool hasCompleted(int step, int unitsOfStep) const {
        return step == getStepIndex() ? getProgressInStep() >= unitsOfStep : step < getStepIndex();
    }

    void reset() override {
        store({{".step.idx", 1}, {".step.progress", 0}});
        ALBaseUserData::reset();
    }
};

}  // namespace actlib
