#pragma once

#include <functional>

#include "engine/nodes/Node.h"

class CtlMainView;
namespace ririr {
class LoadingLayer;
}

namespace WL {

/// Builds the first screens: the load view, and the map, which then stays.
class wlViews {
public:
    ~wlViews();

    /// Loads pictures behind a screen of its own, calls `next`, and leaves.
    void createAndShowLoadView(std::function<void()> next);
    void createAndShowMainView();
    /// A new map for another group.
    void recreateMainViewShellAfterABChange();

    /// Null before the map is built.
    CtlMainView* getMainView() const { return _mainView; }
    void setMainViewVisible(bool visible);

private:
    void _createContainerNode();
    void buildMap();
    void releaseMap();

    engine::RefPtr<engine::Node> _container;
    CtlMainView* _mainView = nullptr;
};

}  // namespace WL
