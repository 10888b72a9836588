#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include <rapidjson/fwd.h>

#include "base/Worker.h"

namespace Vellora {

class IBoardModel;
class ICoinModel;
class IProfileModel;
class IPropModel;

/// The puzzle's save file, with the player's state and the board of the level in progress.
///
/// Numbered levels and daily challenges have a file each. Coins and boosters belong to both and live in the first.
/// Before `load`, set the kind of level, its id and the group.
class IStorageModel {
public:
    virtual ~IStorageModel() = default;

    /// Gives the models what is stored, or the defaults: 3 of each booster where `defaultPropCounts` names no other
    /// number; it may be null. A stored board comes back only when it fits the level that lies on the board now;
    /// otherwise that one stays, at block 1. False when there was no file of numbered levels to read.
    virtual bool load(const std::string& profileKey, const std::map<std::string, int>* defaultPropCounts,
                      bool restoreBoard) = 0;

    /// Whether everything is on the disk. Level 1 is never saved, and nothing is before the first `load`. With no level
    /// on the board, the saved one stays. `refreshSetTexts` also takes in the levels and stages that came since the
    /// last load.
    virtual bool save(const std::string& profileKey, bool refreshSetTexts) = 0;
    /// Saves what holds now without waiting for the disk: it is written in the background, in the order of the calls.
    /// The newest whole save takes the place of those before it that still wait.
    virtual void saveSoon(const std::string& profileKey, bool refreshSetTexts) = 0;
    /// Returns when all that `saveSoon` was given is on the disk. What that has refused is tried again.
    virtual void finishSaves() = 0;

    /// True for numbered levels, false for the daily challenge.
    virtual void setIsStoreLevelData1(bool isNormal) = 0;
    virtual void setBoardModel(IBoardModel* board) = 0;
    virtual void setCurrentLevelId(int id) = 0;
    virtual int getCurrentLevelId() const = 0;
    /// The numbered level whose board is saved, or 0.
    virtual int findSavedLevelId() = 0;
    virtual void setGroupId(const std::string& id) = 0;
    virtual std::string getGroupId() const = 0;
    /// The block being played in a level whose blocks open one after another.
    virtual void setCurrentBlockIndex(int block) = 0;
    virtual int getCurrentBlockIndex() const = 0;
};

class StorageModel : public IStorageModel {
public:
    StorageModel(IProfileModel* profile, ICoinModel* coins, IPropModel* props);

    bool load(const std::string& profileKey, const std::map<std::string, int>* defaultPropCounts,
              bool restoreBoard) override;
    bool save(const std::string& profileKey, bool refreshSetTexts) override;
    void saveSoon(const std::string& profileKey, bool refreshSetTexts) override;
    void finishSaves() override;

    void setIsStoreLevelData1(bool isNormal) override { _isStoreLevelData1 = isNormal; }
    void setBoardModel(IBoardModel* board) override { _board = board; }
    void setCurrentLevelId(int id) override { _currentLevelId = id; }
    int getCurrentLevelId() const override { return _currentLevelId; }
    int findSavedLevelId() override;
    void setGroupId(const std::string& id) override { _groupId = id; }
    std::string getGroupId() const override { return _groupId; }
    void setCurrentBlockIndex(int block) override { _currentBlockIndex = block; }
    int getCurrentBlockIndex() const override { return _currentBlockIndex; }

    /// A path of its own in place of the two usual files.
    void setSavePath(const std::string& path) { _savePath = path; }
    std::string getSavePath() const;

    /// "profile.default.coins" for "default" and ".coins".
    static std::string makeKey(const std::string& profileKey, const std::string& suffix);
    static std::string serializeIntSet(const std::set<int>& numbers);
    /// Leaves out what is no number or below 1.
    static std::set<int> deserializeIntSet(const std::string& text);

    using Numbers = std::vector<std::pair<std::string, int>>;  ///< By their keys in a file.

private:
    using PropCounts = std::map<std::string, int>;

    /// A file as it was saved last, also when the disk has refused that.
    bool readNewest(const std::string& path, rapidjson::Document& document);
    void _initDefaults(const PropCounts* defaultPropCounts);
    /// Whether a default was needed.
    bool _loadPropsFromDoc(const rapidjson::Value& document, const std::string& profileKey,
                           const PropCounts* defaultPropCounts);
    void loadProfile(const rapidjson::Value& document, const std::string& profileKey);
    void loadBoard(const rapidjson::Value& document, const std::string& profileKey);
    bool fitsLevel(const std::vector<int>& gems, int slotCapacity) const;
    /// What was true when it was made, for one file.
    struct Save {
        std::string path;
        std::string text;  ///< The whole file; empty when only numbers in it change.
        Numbers numbers;
        bool write() const;
    };
    using Saves = std::vector<Save>;
    /// None before the first `load`.
    Saves prepareSaves(const std::string& profileKey, bool refreshSetTexts);
    /// On the writer's thread or between its jobs.
    bool run(const Saves& saves);
    bool writeRefused();
    std::string toText(const std::string& profileKey) const;
    /// Coins and boosters: all that changes in the file of numbered levels while none of them is in play.
    Numbers getSharedNumbers(const std::string& profileKey) const;
    std::string makeLevelKey(const std::string& profileKey, const std::string& suffix) const;

    IProfileModel* _profile;
    ICoinModel* _coins;
    IPropModel* _props;
    IBoardModel* _board = nullptr;
    std::string _savePath;
    bool _isStoreLevelData1 = true;
    int _currentLevelId = 0;
    std::string _groupId;
    int _currentBlockIndex = 1;
    std::string _passedLevelsText;
    std::string _paidStagesText;
    bool _isLoaded = false;
    Saves _refused;  ///< What the disk didn't take, in order: of each file the last text, and numbers that are newer.
    std::string _lastWholeFile;
    std::shared_ptr<std::atomic<int>> _savesInARow;  ///< Of that file, with no other save in between.
    base::Worker _writer;
};

}  // namespace Vellora
