#pragma once

#include "ActivityLib/Base/ALBaseUserData.h"

namespace actlib {

/// What the calendar remembers.
class DailyUserData : public ALBaseUserData {
public:
    using ALBaseUserData::ALBaseUserData;
    /// The caller holds one reference.
    static DailyUserData* create(const std::string& key) { return new DailyUserData(key); }

    void reset() override {
        ALBaseUserData::reset();
        updateStepIndex(0);
        updateLastLoginDay(0);
    }

    /// Claims on the long track, 0 to 29.
    int getStepIndex() const { return number(".step.idx"); }
    void updateStepIndex(int index) { store(".step.idx", index); }
    /// Claims of this week, 0 to 6.
    int getLastLoginDay() const { return number(".last_login_day"); }
    void updateLastLoginDay(int day) { store(".last_login_day", day); }

    // ---- The times of the day checks at which a day, and a return reward, were claimed last

    int64_t getLastPopupTime() const { return int64_t(real(".last_popup_time")); }
    void setLastPopupTime(int64_t time) { store(".last_popup_time", double(time)); }
    int64_t getLastLoginTime4Return() const { return int64_t(real(".last_login_time_4_return")); }
    void setLastLoginTime4Return(int64_t time) { store(".last_login_time_4_return", double(time)); }
};

}  // namespace actlib
