#pragma once

#include <string>

namespace vornprotocol {

/// A parameter of a sound event. Only name and value are used; the rest travels with it.
struct AudioParam {
    std::string name;
    float value = 0;
    float second = 0;
    float third = 0;
    std::string texts[3];
};

}  // namespace vornprotocol
