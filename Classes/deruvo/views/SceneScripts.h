#pragma once

#include "vorn_utils/QCore/scripts/ScenePopup.h"

namespace Vellora {

using vornutils::hasFunction, vornutils::loadSceneLayer, vornutils::refresh, vornutils::runFunction;
using vornutils::ScenePopup, vornutils::SceneVariables, vornutils::setVariables;

}  // namespace Vellora
