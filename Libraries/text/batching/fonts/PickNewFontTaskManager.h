#pragma once

#include <deque>
#include <functional>
#include <string>

#include "text/batching/areas/ModArea.h"

namespace mtp {

/// Builds the smaller fonts that an area lacks, one after another.
class PickNewFontTaskManager {
public:
    /// `done` is called once, at once when there is nothing to build. It may destroy this object.
    PickNewFontTaskManager(ModArea& area, std::function<void()> done);
    void start() { checkFntTask(); }

private:
    void checkFntTask();

    ModArea& _area;
    std::function<void()> _done;
    std::deque<std::string> _fonts;
};

}  // namespace mtp
