#pragma once

#include <string_view>

class VornAnimationBakeModel;

namespace bake {

/// What is wrong with a model from a file; empty when it can be played without a look beyond any of its lists.
std::string_view findFault(const VornAnimationBakeModel& model);

}  // namespace bake
