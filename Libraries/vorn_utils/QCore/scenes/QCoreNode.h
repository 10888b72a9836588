#pragma once

#include "drovik/loaders/LoaderOf.h"
#include "vorn_utils/QCore/scenes/QCoreWrapper.h"

namespace vornutils {

class QCoreNode;
extern template class QCoreWrapper<QCoreNode, engine::Node>;

/// "QCoreNode" in scene files: the same as `QCoreLayer` for a plain node.
class QCoreNode : public QCoreWrapper<QCoreNode, engine::Node> {
public:
    static void registerWrappers(drovik::NodeLoaderLibrary& library);
};

using QCoreNodeLoader = drovik::LoaderOf<QCoreNode>;

}  // namespace vornutils
