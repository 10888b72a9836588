#pragma once

#include "drovik/loaders/kinds/LayerLoaders.h"

namespace drovik {

/// Makes the nodes of a screen's own class with its `create`, and gives them the properties that `Base` knows:
///
///     library->registerNodeLoader("ShopLayer", engine::make<LoaderOf<ShopLayer, LayerLoader>>().get());
template <class Made, class Base = NodeLoader>
class LoaderOf : public Base {
public:
    engine::Node* createNode(engine::Node*, VORNReader*) override { return Made::create(); }
};

}  // namespace drovik
