#pragma once

#include <string>
#include <vector>

#include "vorn_utils/QCore/scenes/QCoreLayer.h"

namespace Vellora {

/// Keeps small scenes ready that shine on a gem, so that none is loaded while gems land.
///
/// There are sweeps, which run over a gem, and highlights, which lie on it and show its picture. Sweeps are made ahead,
/// some in each frame; highlights when they are first asked for.
class SpriteFeedbackNew : public engine::Ref {
public:
    using Layer = engine::RefPtr<vornutils::QCoreLayer>;

    /// The sizes say how many of each are kept.
    static SpriteFeedbackNew* create(int sweepPoolSize, int highlightPoolSize, int layersPerTick);
    bool init(int sweepPoolSize, int highlightPoolSize, int layersPerTick);
    ~SpriteFeedbackNew() override { stopAsyncPreload(); }

    /// Works while the host is on stage, and goes on later where it was stopped.
    void startAsyncPreload(engine::Node* host);
    void stopAsyncPreload();
    bool isPreloadComplete() const { return _sweepsCreated >= _sweeps.size; }

    // ---- Null when the scene is missing. What is given back has no parent and no running action.

    Layer obtainSweep();
    void recycleSweep(const Layer& sweep);
    /// The scale is that of the picture, as text; an empty one leaves it as it is.
    Layer obtainHighlight(const std::string& picture, const std::string& scale);
    void recycleHighlight(const Layer& highlight);

    /// New ones, whatever the pools hold.
    Layer createSweepInstance() const { return _sweeps.make(); }
    Layer createHighlightInstance() const { return _highlights.make(); }

    void clearSweepPool() { _sweeps.layers.clear(); }
    void clearHighlightPool() { _highlights.layers.clear(); }

    /// Where an effect on this layer belongs: at its second inner node if it has one.
    static engine::Vec2 getEffectAnchorWorldPos(const vornutils::QCoreLayer* layer);

private:
    struct Pool {
        const char* scene;
        engine::Size contentSize;
        engine::Vec2 anchor;
        int size = 0;
        std::vector<Layer> layers;

        Layer make() const;
        Layer take();
        /// Lets it go when the pool is full.
        void put(const Layer& layer);
    };

    void _onPreloadTick();

    Pool _sweeps{"Lirasto_棋盘模块_主元素_反馈状态扫光.drovik", {54, 54}, {0, 0}};
    Pool _highlights{"Lirasto_棋盘模块_主元素_反馈状态高光.drovik", {75, 75}, {0.5f, 0.5f}};
    int _layersPerTick = 1, _sweepsCreated = 0;
    engine::RefPtr<engine::Node> _schedulerNode;
};

}  // namespace Vellora
