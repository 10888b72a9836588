#pragma once

#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

class FavoritesCtlRuntime;

/// The favourites' icon on the map. It opens the album, or says that there is no card yet.
class FavoritesEntry : public engine::Ref {
public:
    ~FavoritesEntry() override;

    engine::RefPtr<vornutils::QUQuiverLayer> layer;

    /// Becomes the runtime's icon.
    void init(FavoritesCtlRuntime* runtime);
    /// The runtime lets go of this, and the icon goes with it.
    void exit();

    void onNotifyDevelopment(const vornutils::QuiverNotifyData& told);
    void someCardCollected() { layer->runBehaviacWhitFunName("播放收集特效"); }

private:
    FavoritesCtlRuntime* _runtime = nullptr;
};
