#pragma once

#include <vector>

#include "engine/nodes/Scene.h"

namespace gallery {

/// The gallery's one screen: all cards, as large as they fit.
class Wall : public engine::Scene {
public:
    static Wall* create();
    bool init() override;

    /// What the pages built their nodes on, in the order of the pages.
    const std::vector<engine::Node*>& getCards() const { return _cards; }

private:
    void hang(const struct Card& card, engine::Rect place, float scale);

    std::vector<engine::Node*> _cards;
};

}  // namespace gallery
