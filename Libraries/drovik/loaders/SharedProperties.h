#pragma once

#include <set>
#include <string>

#include "engine/values/Ref.h"

namespace drovik {

/// Hangs on a scene's root: the properties that a scene around it may set.
class SharedProperties : public engine::Ref {
public:
    std::set<std::string, std::less<>> names;
};

}  // namespace drovik
