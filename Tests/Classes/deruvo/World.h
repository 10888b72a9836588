#pragma once

#include <filesystem>
#include <map>
#include <string>

#include <gtest/gtest.h>

#include "base/Log.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/LevelSelectService.h"
#include "deruvo/data/Outside.h"

/// The outside of a test: files by name, an empty writable folder, and everything that was logged, read or played.
class World {
public:
    World() : folder(testing::TempDir() + "puzzle" + std::to_string(getpid()) + "/") {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        Vellora::GlobalConfig::resetToDefaults();
        Vellora::Outside::install(std::make_unique<Outside>(*this));
        Vellora::LevelSelectService::cleanup();
        Vellora::LevelSelectService::clearLevelMap();
        settings.clear();
        base::log::setHook(
            [this](base::log::Priority, std::string_view, std::string_view text) { log += std::string(text) + "\n"; });
    }

    ~World() {
        base::log::setHook(nullptr);
        Vellora::Outside::install(nullptr);
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }

    const std::string folder;
    std::map<std::string, std::string> files;
    std::map<std::string, std::string> settings;
    std::vector<std::string> reads;
    std::vector<std::string> sounds;
    std::string log;

private:
    class Outside : public Vellora::Outside {
    public:
        explicit Outside(World& world) : Vellora::Outside({}, world.folder), _world(world) {}

        std::optional<std::string> readFile(const std::string& name) const override {
            _world.reads.push_back(name);
            const auto found = _world.files.find(name);
            return found == _world.files.end() ? std::nullopt : std::optional(found->second);
        }
        std::string getSetting(const std::string& key) const override { return _world.settings[key]; }
        void setSetting(const std::string& key, const std::string& text) override { _world.settings[key] = text; }
        void playSound(const std::string& name) override { _world.sounds.push_back(name); }

    private:
        World& _world;
    };
};
