#pragma once

#include <vector>

#include "engine/nodes/Layer.h"

namespace drovik {

/// Covers the part of the screen that no cut-out hides, as it is when the layer is made. Whatever place and size it is
/// given, it keeps these.
class VornSafeAreaLayer : public engine::Layer {
public:
    static VornSafeAreaLayer* create() { return engine::create<VornSafeAreaLayer>(); }
    bool init() override;

    void setContentSize(const engine::Size&) override;
    using Layer::setPosition;
    void setPosition(float, float) override;

protected:
    void cover(const engine::Rect& area);

private:
    engine::Rect _rect;
};

/// The layer in the scene editor, which says itself where the safe area lies.
class EditorVornSafeAreaLayer : public VornSafeAreaLayer {
public:
    static EditorVornSafeAreaLayer* create() { return engine::create<EditorVornSafeAreaLayer>(); }
    EditorVornSafeAreaLayer();
    ~EditorVornSafeAreaLayer() override;
    bool init() override;

    void updateSafeArea(const engine::Rect& area) { cover(area); }
};

/// Knows the editor's safe area and all layers that cover it.
class EditorVornSafeAreaManager {
public:
    static EditorVornSafeAreaManager* getInstance();

    engine::Rect getSafeAreaRect() const { return _rect; }
    void updateSafeAreaRect(const engine::Rect& area);

    // Layers come and go by themselves. They are not retained.
    void addVornSafeAreaLayer(EditorVornSafeAreaLayer* layer);
    void removeVornSafeAreaLayer(EditorVornSafeAreaLayer* layer);

private:
    engine::Rect _rect;
    std::vector<EditorVornSafeAreaLayer*> _layers;
};

}  // namespace drovik
