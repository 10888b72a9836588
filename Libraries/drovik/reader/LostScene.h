#pragma once

#include "engine/values/Ref.h"

namespace drovik {

/// An attachment of each node below which an inner scene could not be read.
struct LostScene : engine::Ref {};

}  // namespace drovik
