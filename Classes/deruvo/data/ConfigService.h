#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "deruvo/data/ConfigRepository.h"

namespace Vellora {

/// What the puzzle asks about its configuration. Unknown ids and keys give null or an empty text.
class IConfigService {
public:
    virtual ~IConfigService() = default;

    virtual bool loadAllConfigs() = 0;
    virtual int getLevelsPerStage() const = 0;
    virtual int getMaxLevelId() const = 0;
    /// Reads the level's file when it is first asked for. A negative id -k is the k-th daily challenge.
    virtual LevelData* getLevelConfig(int id) const = 0;
    /// Forgets all levels and reads their lists anew: their files may have changed. False, and nothing is forgotten,
    /// when the lists are of no use.
    virtual bool reloadLevels() = 0;
    virtual const LevelMeta* getLevelMeta(int id) const = 0;
    virtual const ItemConfig* getItemConfig(const std::string& id) const = 0;
    virtual std::map<std::string, int> getDefaultPropCounts() const = 0;
    /// The picture that the resource map names for a key such as "Gem_3_Normal".
    virtual std::string getResourcePath(const std::string& key) const = 0;

    /// Registers at once the sprite sheets that are still on their way from `loadAllConfigsAsync`, so that what is
    /// drawn next finds its pictures.
    virtual void finishSpriteSheets() = 0;
};

/// Answers from a repository, which it doesn't own.
class ConfigService : public IConfigService {
public:
    using Loader = std::function<bool(ConfigRepository& repository)>;

    ConfigService(ConfigRepository* repository, Loader configLoader);

    /// Fills the repository and registers the sprite sheets that it names.
    bool loadAllConfigs() override;

    /// Fills the repository at once and loads the sheets in the background. `done` hears once whether the repository
    /// was filled, after the last sheet, however the sheets fared.
    void loadAllConfigsAsync(std::function<void(bool)> done);
    void finishSpriteSheets() override;

    int getLevelsPerStage() const override;
    int getMaxLevelId() const override;
    LevelData* getLevelConfig(int id) const override;
    bool reloadLevels() override;
    const LevelMeta* getLevelMeta(int id) const override;
    const ItemConfig* getItemConfig(const std::string& id) const override;
    std::map<std::string, int> getDefaultPropCounts() const override;
    std::string getResourcePath(const std::string& key) const override;

private:
    ConfigRepository* _repository;
    Loader _configLoader;
    std::shared_ptr<std::vector<std::string>> _sheetsOnTheirWay;
};

}  // namespace Vellora
