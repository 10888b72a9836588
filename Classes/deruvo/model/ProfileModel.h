#pragma once

#include <algorithm>
#include <set>

#include "deruvo/model/SubscribeModel.h"

namespace Vellora {

class IProfileModel : public SubscribeModel {
public:
    virtual int getMaxUnlockedStage() const = 0;
    /// Only ever raises it.
    virtual void setMaxUnlockedStage(int stage) = 0;
    /// True for ids below 1.
    virtual bool isLevelPassed(int levelId) const = 0;
    virtual void addPassedLevel(int levelId) = 0;
    virtual const std::set<int>& getPassedLevels() const = 0;
    virtual bool isStagePaid(int stage) const = 0;
    virtual void addPaidStage(int stage) = 0;
    virtual const std::set<int>& getPaidStages() const = 0;
};

/// How far the player has come.
class ProfileModel : public IProfileModel {
public:
    int getMaxUnlockedStage() const override { return _maxUnlockedStage; }
    void setMaxUnlockedStage(int stage) override { _maxUnlockedStage = std::max(_maxUnlockedStage, stage); }
    bool isLevelPassed(int levelId) const override { return levelId < 1 || _passedLevels.contains(levelId); }
    void addPassedLevel(int levelId) override { _passedLevels.insert(levelId); }
    const std::set<int>& getPassedLevels() const override { return _passedLevels; }
    bool isStagePaid(int stage) const override { return _paidStages.contains(stage); }
    void addPaidStage(int stage) override { _paidStages.insert(stage); }
    const std::set<int>& getPaidStages() const override { return _paidStages; }

private:
    int _maxUnlockedStage = 100;
    std::set<int> _passedLevels;
    std::set<int> _paidStages;
};

}  // namespace Vellora
