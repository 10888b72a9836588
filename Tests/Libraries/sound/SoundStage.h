#pragma once

#include <map>
#include <string>

#include "Libraries/sound/FakeEngine.h"
#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "sound/VornWise.h"

/// A facade over the stand-in, with banks that a test writes. An event's number is that in its table.
struct SoundStage : tests::Stage {
    SoundStage() {
        folder = engine::Files::get().getWritablePath() + "banks/";
        engine::Files::get().addSearchPath(folder, true);
        write("Init.bnk", "Init");
        bank("System", "Event\tID\tName\n\t1\tmuteBGM\n\t2\tunmuteBGM\n\t3\tmuteSFX\n\t4\tunmuteSFX\n");
        FakeEngine::install();
    }
    ~SoundStage() override {
        if (VornWise* facade = VornWise::getCurrent()) facade->clearAndReset();
        VornWise::setSwitchListener(nullptr);
        VornWise::setUp({});
        QamWwise::TerminateWwise();
        QamWwise::setEngineMaker(nullptr);
        FakeEngine::starts = true;
        engine::Files::get().removeSearchPath(folder);
    }

    void write(const std::string& name, const std::string& bytes) { engine::Files::get().write(folder + name, bytes); }
    void bank(const std::string& name, const std::string& table) {
        write(name + ".bnk", name);
        write(name + ".txt", table);
    }

    /// The facade, with what its start asked and played forgotten.
    VornWise& wise() {
        if (VornWise* facade = VornWise::getCurrent()) return *facade;
        VornWise* facade = VornWise::getInstance();
        FakeEngine::current->finishAll();
        frames(2);
        FakeEngine::current->takeCalls();
        return *facade;
    }
    std::vector<std::string> calls() { return FakeEngine::current->takeCalls(); }

    std::string folder;
};
