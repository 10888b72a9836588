#pragma once

#include "daily_sign_in/data/ActivityData.h"
#include "daily_sign_in/models/Observed.h"

namespace dsi_activity {

class IActivityTrophyModelObserver {
public:
    virtual void onTrophyUpdated(const TrophyData& record) {}
    /// Once for each month.
    virtual void onTrophyCompleted(const TrophyData& record) {}
    virtual ~IActivityTrophyModelObserver() = default;
};

/// The trophies of all months. A record means the first entry of its year and month. A month that the configuration
/// doesn't know gets an entry once it is won.
class IActivityTrophyModel : public Observed<IActivityTrophyModelObserver> {
public:
    virtual void initializeFromConfig(std::vector<TrophyData> trophies) = 0;
    /// Takes the progress that was saved; the pictures stay as they are configured.
    virtual void setTrophyData(std::vector<TrophyData> saved) = 0;

    /// Progress only grows: a lower one changes nothing and tells nobody.
    virtual void updateTrophyProgress(const TrophyData& record) = 0;
    // ---- Changes that nobody is told of. A month without an entry stays without one.
    virtual void updateTrophyPictureName(const TrophyData& record) = 0;
    virtual void updateTrophyData(const TrophyData& record) = 0;

    // ---- Pictures. A month without an entry borrows them, as `trophyOfMonth` says.
    virtual TrophyData getTrophyDataThisMonth() const = 0;
    virtual TrophyData getTrophyData(const int& year, const int& month) const = 0;
    virtual const std::vector<TrophyData>& getAllTrophies() const = 0;
};

class ActivityTrophyModel : public IActivityTrophyModel {
public:
    static ActivityTrophyModel* create() { return new ActivityTrophyModel; }

    void initializeFromConfig(std::vector<TrophyData> trophies) override { _trophies = std::move(trophies); }
    void setTrophyData(std::vector<TrophyData> saved) override;
    void updateTrophyProgress(const TrophyData& record) override;
    void updateTrophyPictureName(const TrophyData& record) override;
    void updateTrophyData(const TrophyData& record) override;
    TrophyData getTrophyDataThisMonth() const override;
    TrophyData getTrophyData(const int& year, const int& month) const override;
    const std::vector<TrophyData>& getAllTrophies() const override { return _trophies; }

private:
    TrophyData* find(const TrophyData& record);
    void takeProgress(const TrophyData& record);

    std::vector<TrophyData> _trophies;
};

}  // namespace dsi_activity
