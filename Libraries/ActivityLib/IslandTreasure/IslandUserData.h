#pragma once

#include "ActivityLib/Base/ALBaseUserData.h"

namespace actlib {

/// Which step of the island's chain can be claimed next.
class IslandUserData : public ALBaseUserData {
public:
    using ALBaseUserData::ALBaseUserData;

    int getCurrentStep() const { return number(".step.current"); }
    void setCurrentStep(int step) { store(".step.current", step); }
    /// 0 for a step that is locked, 1 for the current one, 2 for one that is claimed.
    int getStepState(int step) const { return (step <= getCurrentStep()) + (step < getCurrentStep()); }

    void reset() override {
        ALBaseUserData::reset();
        setCurrentStep(0);
    }
};

}  // namespace actlib
