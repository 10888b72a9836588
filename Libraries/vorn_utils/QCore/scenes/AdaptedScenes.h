#pragma once

#include <string>

#include "drovik/reader/VORNReader.h"

/// Scenes that come in several forms for windows of different shape: "NAME_720x1540" for tall ones, "NAME",
/// "NAME_680x1200".
namespace vornutils {

class QCoreLayer;

/// The first form that there is, the tall one only with `adapt`. Null without any.
engine::Node* readNodeWithAdapt(drovik::VORNReader* reader, const std::string& name, bool adapt);
QCoreLayer* readLayer(const std::string& name, bool adapt);

}  // namespace vornutils
