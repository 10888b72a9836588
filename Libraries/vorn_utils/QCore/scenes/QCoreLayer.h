#pragma once

#include "drovik/loaders/LoaderOf.h"
#include "engine/nodes/Layer.h"
#include "vorn_utils/QCore/scenes/QCoreWrapper.h"

namespace vornutils {

class QCoreBtn;
class QCoreLayer;
extern template class QCoreWrapper<QCoreLayer, engine::Layer>;

/// "QCoreLayer" in scene files:
///
///     QCoreLayer* panel = QCoreLayer::Layer("demo/panel");
///     panel->getLabel("title")->setString("Well done!");
///     panel->playAnim("in");
class QCoreLayer : public QCoreWrapper<QCoreLayer, engine::Layer> {
public:
    QCoreBtn* getCoreBtn(const std::string& name) const;

    static void registerWrappers(drovik::NodeLoaderLibrary& library);
};

using QCoreLayerLoader = drovik::LoaderOf<QCoreLayer, drovik::LayerLoader>;

}  // namespace vornutils
