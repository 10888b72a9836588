#pragma once

#include <functional>

#include "vorn_utils/QCore/scripts/ScenePopup.h"

namespace Vellora {

using vornutils::hasFunction, vornutils::loadSceneLayer, vornutils::refresh, vornutils::runFunction;
using vornutils::ScenePopup, vornutils::SceneVariables, vornutils::setVariables;

/// For something that ends in one of several ways: the answer, and all its copies, call `done` once in all.
std::function<void()> once(std::function<void()> done);

}  // namespace Vellora
