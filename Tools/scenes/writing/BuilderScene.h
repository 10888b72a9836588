#pragma once

#include "scenes/SceneText.h"

namespace scenes {

/// Throws at the first thing in a scene that the reader of ".ccbi" files lacks.
void checkBuilderScene(const SceneText& scene);

}  // namespace scenes
