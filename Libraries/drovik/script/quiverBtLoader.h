#pragma once

namespace behaviac {

/// Tells the runtime of behaviour trees what scripts can do.
class quiverBtLoader {
public:
    /// Once, as the first step of the program. No script runs before.
    static void addMetaToVornLader();
};

}  // namespace behaviac
