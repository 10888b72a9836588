#pragma once

#include "engine/widgets/Button.h"

/// The button of scene-builder files that looks like its children.
using EXControlButton = engine::Button;
