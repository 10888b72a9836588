#pragma once

namespace engine {
class ScrollView;
}

namespace vornutils {

/// Lays the node "upperFade", if the scene has one where the list was added, over the list's upper edge. It comes with
/// the first units of scrolling, so a list at rest isn't covered.
void fadeUpperEdge(engine::ScrollView& list);

}  // namespace vornutils
