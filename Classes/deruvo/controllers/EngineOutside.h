#pragma once

#include "deruvo/data/Outside.h"

namespace Vellora {

/// Files, settings and sprite sheets of the engine. Who installs it says how sounds are played.
class EngineOutside : public Outside {
public:
    explicit EngineOutside(std::function<void(const std::string& name)> playSound = nullptr)
        : _playSound(std::move(playSound)) {}

    std::optional<std::string> readFile(const std::string& name) const override;
    std::vector<std::string> getSearchPaths() const override;
    void addSearchPath(const std::string& folder) override;
    std::string getWritablePath() const override;
    std::string getSetting(const std::string& key) const override;
    void setSetting(const std::string& key, const std::string& text) override;
    void loadSheet(const std::string& name) override;
    void loadSheetLater(const std::string& name, std::function<void()> done) override;
    void playSound(const std::string& name) override;

private:
    std::function<void(const std::string& name)> _playSound;
};

}  // namespace Vellora
