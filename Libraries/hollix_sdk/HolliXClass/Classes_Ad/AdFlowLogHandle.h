#pragma once

namespace ad {

/// Stand-in: the record of each ad's way.
class AdFlowLogHandle {
public:
    static void setAdRequestLogMode(bool on) {}
    static void setFlowLogMode(bool on) {}
};

}  // namespace ad
