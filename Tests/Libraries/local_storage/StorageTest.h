#pragma once

#include <filesystem>
#include <optional>

#include <gtest/gtest.h>

#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "local_storage/spaces/DataSave.h"

/// An installation of the game in a folder of its own, which can be started again and again.
class StorageTest : public testing::Test {
protected:
    void SetUp() override {
        std::filesystem::remove_all(folder);
        writeConfig(R"({"enableOldDataConvert": true, "insyncContainsFiles": ["logs/"], "insyncKVList": ["volume"]})");
        engine::Files::get().setAssetsFolder(folder + "/assets");
        engine::Files::get().setSearchPaths({"bin"});
        engine::Files::get().setDataFolder(folder + "/data");
        host = engine::Files::get().getWritablePath();
    }

    void TearDown() override {
        game.reset();
        engine::Files::get().setSearchPaths({});
        std::filesystem::remove_all(folder);
    }

    void writeConfig(const std::string& text) { base::replaceFile(folder + "/assets/bin/data_sync_config.json", text); }

    /// Ends the game, if it runs, and starts it again.
    DataSave& start() {
        game.reset();
        return game.emplace(host);
    }

    static std::string inWritable(const std::string& name) {
        return base::readFile(engine::Files::get().getWritablePath() + name).value_or("none");
    }

    const std::string folder = std::filesystem::temp_directory_path() / ("storage_" + std::to_string(getpid()));
    std::string host;  ///< The folder that the phone gives the game.
    std::optional<DataSave> game;
};
