#pragma once

#include "component_framework/CoreWrapper.h"
#include "drovik/loaders/LoaderOf.h"
#include "engine/nodes/Layer.h"

namespace ririr {

class CoreLayer;
class CoreNode;
extern template class CoreWrapper<CoreLayer, engine::Layer>;
extern template class CoreWrapper<CoreNode, engine::Node>;

/// "CoreLayer" in scene files.
class CoreLayer : public CoreWrapper<CoreLayer, engine::Layer> {
public:
    /// Null when the member is none.
    CoreNode* getCoreNode(const std::string& name, bool = true) const;
};

/// "CoreNode" in scene files.
class CoreNode : public CoreWrapper<CoreNode, engine::Node> {
public:
    CoreLayer* getCoreLayer(const std::string& name, bool = true) const { return getMember<CoreLayer>(name); }
};

inline CoreNode* CoreLayer::getCoreNode(const std::string& name, bool) const {
    return getMember<CoreNode>(name);
}

using CoreLayerLoader = drovik::LoaderOf<CoreLayer>;
using CoreNodeLoader = drovik::LoaderOf<CoreNode>;

/// Adds the loaders of "CoreLayer" and "CoreNode".
void registerCoreLoaders(drovik::NodeLoaderLibrary& library);

/// A new library with the usual loaders, those two, and "DrovikLoader", which is a `CoreLayer` as well.
drovik::NodeLoaderLibrary* NodeLoaderLibrary();

// With the loaders of that library. Null when the file can't be read or its root is of another class.
CoreLayer* loadCoreLayer(const std::string& file);
CoreNode* loadCoreNode(const std::string& file);

}  // namespace ririr
