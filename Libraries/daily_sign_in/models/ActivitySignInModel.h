/*
 * Declares the store of won days: an interface for its users and one implementation around a map
 * of months. Its answers are references into that map, so they show later wins and depend on the
 * model staying alive.
 */
#pragma once

#include "daily_sign_in/data/ActivityData.h"
#include "daily_sign_in/models/Observed.h"

namespace dsi_activity {

/// The model calls neither: a won day is told by the root model.
class IActivitySignInModelObserver {
public:
    // Empty bodies let an observer override just what it needs.
    virtual void onSignInUpdated(const int& year, const int& month, const int& day) {}
    virtual void onSignInCompleted(const int& year, const int& month) {}
    virtual ~IActivitySignInModelObserver() = default;
};

/// The days whose challenges are won.
class IActivitySignInModel : public Observed<IActivitySignInModelObserver> {
public:
    virtual bool isSignInToday() const = 0;
    virtual bool isSignIn(const int& year, const int& month, const int& day) const = 0;
    // False when the day was signed already.
    virtual bool signInToday() = 0;
    // The day must exist in its month, since the number of entries decides when the month is full.
    virtual bool signIn(const int& year, const int& month, const int& day) = 0;

    virtual const std::vector<int>& getSignInDaysThisMonth() const = 0;
    // Days stand in the order in which they were added, not sorted. Copy the list to keep it, as
    // `initializeData` replaces what it refers to.
    virtual const std::vector<int>& getSignInDays(const int& year, const int& month) const = 0;
    /// 1 for a full month, 0 before.
    virtual float getSignInProgress(const int& year, const int& month) const = 0;

    virtual const SignInDays& getAllSignInDays() const = 0;
    // Replaces all days held so far instead of merging them, and tells no observer.
    virtual void initializeData(const SignInDays& days) = 0;
};

class ActivitySignInModel : public IActivitySignInModel {
public:
    // Static, so a reference to it stays valid even after the model is released.
    static inline const std::vector<int> kEmptySignInDays;

    static ActivitySignInModel* create() { return new ActivitySignInModel; }

    bool isSignInToday() const override;
    bool isSignIn(const int& year, const int& month, const int& day) const override;
    bool signInToday() override;
    bool signIn(const int& year, const int& month, const int& day) override;
    const std::vector<int>& getSignInDaysThisMonth() const override;
    const std::vector<int>& getSignInDays(const int& year, const int& month) const override;
    float getSignInProgress(const int& year, const int& month) const override;
    const SignInDays& getAllSignInDays() const override { return _signInDays; }
    void initializeData(const SignInDays& days) override { setAllSignInDays(days); }
    void setAllSignInDays(const SignInDays& days) { _signInDays = days; }

private:
    SignInDays _signInDays;
};

}  // namespace dsi_activity
