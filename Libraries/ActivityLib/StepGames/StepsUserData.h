#pragma once

#include <algorithm>

#include "ActivityLib/Base/ALBaseUserData.h"

namespace actlib {

/// What both mini-games remember. Their tokens are the round's resources.
class StepsUserData : public ALBaseUserData {
public:
    using ALBaseUserData::ALBaseUserData;

    void reset() override {
        ALBaseUserData::reset();
        updateStepIndex(1);
    }

    /// From 1. Above the total when all are done.
    int getStepIndex() const { return std::max(number(".step.idx", 1), 1); }
    void updateStepIndex(int step) {
        if (step > 0) store(".step.idx", step);
    }

    /// Until the guide has been seen to its end, in whatever round.
    bool getIsNewUser() const { return flag(".isNewUser", true); }
    void setIsNewUser(bool isNew) { store(".isNewUser", isNew); }
};

}  // namespace actlib
