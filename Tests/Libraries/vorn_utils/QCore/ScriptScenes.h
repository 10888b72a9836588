#pragma once

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/quiverBtLoader.h"

/// A stage on which scenes run their scripts.
struct ScriptStage : tests::Stage {
    ScriptStage() {
        behaviac::quiverBtLoader::addMetaToVornLader();
        BTManger::getInstance()->startGame();
    }

    /// Trees are read once in a program, so each scene gets a name of its own.
    std::string write(const std::string& text) {
        static int count = 0;
        const std::string name = "written" + std::to_string(++count);
        tests::writeScene(dataFolder(), name, text);
        return name;
    }
};
