#include "Soak/Reach.h"

#include "drovik/nodes/CCBlockTouchLayer.h"
#include "engine/nodes/Scene.h"
#include "engine/nodes/ShowsText.h"
#include "engine/stage/Director.h"
#include "engine/stage/Steps.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/InSight.h"

using engine::Node;

namespace {

std::string nameOf(const Node& button) {
    const Node* above = button.getParent();
    while (above && above->getName().empty()) above = above->getParent();
    return (above ? above->getName() + "/" : "") + button.getName();
}

Pressable pressable(const Node& button) {
    const engine::Rect area = button.convertToWorldSpace(engine::Rect({}, button.getContentSize()));
    return {nameOf(button), area.center(), area};
}

/// False once something is found that hides all that comes later.
bool collect(const Node& node, std::vector<Pressable>& found) {
    if (!node.isVisible()) return true;
    const auto& children = node.getChildren();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (!collect(**child, found)) return false;
    const auto* control = dynamic_cast<const engine::Control*>(&node);
    if (control && control->isEnabled() && !node.getName().empty() && engine::Steps::isShown(&node)) {
        const Pressable button = pressable(node);
        const auto covers = [&](const Pressable& other) { return other.area.contains(button.place); };
        if (engine::isInSight(node, button.place) && std::ranges::none_of(found, covers)) found.push_back(button);
    }
    return !dynamic_cast<const drovik::CCBlockTouchLayer*>(&node);
}

/// A card's buttons bear their words as names, and are no labels.
void collectOfCard(const Node& node, std::vector<Pressable>& found) {
    for (const auto& child : node.getChildren()) {
        const bool isLabel = dynamic_cast<const engine::ShowsText*>(child.get());
        if (!isLabel && !child->getName().empty() && engine::Steps::isShown(child.get()))
            found.push_back(pressable(*child));
        else
            collectOfCard(*child, found);
    }
}

}  // namespace

std::vector<Pressable> inReach() {
    std::vector<Pressable> found;
    const Node* scene = engine::Director::get().getRunningScene();
    if (const Node* card = engine::Steps::find("host_card"))
        collectOfCard(*card, found);
    else if (scene)
        collect(*scene, found);
    return found;
}
