#pragma once

#include <gmock/gmock.h>

#include "Support/JigsawMap.h"
#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/reader/DrovikProtobufCache.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "engine/files/Files.h"
#include "engine/nodes/ShowsText.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

/// The jigsaw with its sample content, and nothing around it.
struct JigsawStage : tests::Stage {
    JigsawStage() {
        logScriptErrors();
        leaveOut("");
    }

    void begin(int picture = 0, int pieces = 0) {
        map.launch(picture, pieces);
        map.director->draw();
        frames();
    }

    /// What is reported until the map is free, or for five seconds.
    std::string awaitReports() {
        for (int i = 0; i < 5 * 60 && !map.isFreed(); ++i) frames();
        return std::exchange(map.reports, "");
    }

    /// From now on the game doesn't find this file, and only this.
    void leaveOut(const std::string& name) {
        map.director = nullptr;
        engine::Files::Packing packing;
        packing.redirect = [name](std::string&, std::string& file) {
            if (file == name) file = "nothing";
        };
        engine::Files::get().setPacking(packing);
        drovik::DrovikProtobufCache::getInstance()->removeAllDrovikInfo();
        engine::SpriteFrameCache::get().removeAllFrames();
    }

    /// Those that can be seen, of all whose name begins so.
    std::vector<engine::Node*> shown(std::string_view name) const {
        std::vector<engine::Node*> nodes;
        vornutils::iterateNode(map.root, [&](engine::Node* node) {
            if (node->getName().starts_with(name) && node->isVisibleWithParents()) nodes.push_back(node);
        });
        return nodes;
    }

    size_t countNodes() const {
        size_t count = 0;
        vornutils::iterateNode(map.root, [&](engine::Node*) { ++count; });
        return count;
    }

    static engine::Vec2 placeOf(const engine::Node* node) {
        return node->getParent()->convertToWorldSpace(node->getPosition());
    }

    tests::JigsawMap map;
};
