#pragma once

#include "Support/Shell.h"
#include "Support/Stage.h"
#include "deruvo/controllers/EngineOutside.h"
#include "deruvo/controllers/interfaces/IBoardController.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/GameView.h"
#include "engine/files/Files.h"
#include "sound/VornWise.h"

/// The whole puzzle on a stage, with the game's own files. Sounds are noted, not played.
class GameStage : public tests::Stage {
protected:
    explicit GameStage(tests::Size window = {1080, 2080}) : Stage(window) {
        for (const char* folder : {"bin", "bin/res_sound"}) engine::Files::get().addSearchPath(folder);
        start();
    }
    ~GameStage() override {
        shell.reset();
        Vellora::Outside::install(nullptr);
        if (VornWise* sound = VornWise::getCurrent()) sound->clearAndReset();
    }

    /// Begins anew with another configuration.
    void start(const std::string& configFile = "全局配置_分组27.json") {
        shell.reset();
        shell = std::make_unique<tests::Shell>(configFile);
        Vellora::Outside::install(
            std::make_unique<Vellora::EngineOutside>([this](const std::string& name) { sounds.push_back(name); }));
    }

    /// Plays on with a finger until the picture is finished, or for so many taps.
    void playOn(int taps = 1000) {
        for (int quiet = 0; taps > 0 && quiet < 600 && !shell->game().isGameEnded();) {
            const auto place = shell->findNextTap();
            if (!place || shell->game().getBoardController()->hasInFlightGems() ||
                shell->game().getView()->getBoardView()->isCellUnlockFlying()) {
                frames();
                ++quiet;
            } else {
                tap(*place);
                --taps;
                quiet = 0;
            }
        }
    }

    /// Waits until a node of this name can be tapped, and taps it.
    void tapOnceThere(std::string_view name) {
        for (int i = 0; i < 600 && !engine::Steps::isShown(engine::Steps::find(name)); ++i) frames();
        seconds(0.6f);
        tap(name);
    }

    Vellora::GameView& view() { return dynamic_cast<Vellora::GameView&>(*shell->game().getView()); }

    std::unique_ptr<tests::Shell> shell;
    std::vector<std::string> sounds;
};
