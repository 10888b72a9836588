#pragma once

#include <string>
#include <vector>

#include "engine/values/Ref.h"

namespace engine {
class Node;
}
namespace drovik {
class NodeLoader;
}

/// Scenes that are read with one library of loaders, which all screens share and add to.
namespace ririr {

void registerPCNodeLoaderLibrary(const std::vector<std::pair<std::string, drovik::NodeLoader*>>& loaders);

/// Null when the scene can't be read. Then the event "DeveloperCCBError" tells it with a `std::string*`.
engine::Node* loadNodeFromDrovikFile(const std::string& path, engine::Ref* owner = nullptr);

}  // namespace ririr
