#pragma once

#include "ActivityLib/Base/ALBaseUserData.h"
#include "base/Numbers.h"

namespace actlib {

/// The ratio that the player has climbed to, and the darts that the trail hasn't got yet.
class DartsUserData : public ALBaseUserData {
public:
    using ALBaseUserData::ALBaseUserData;
    /// The caller holds one reference.
    static DartsUserData* create(const std::string& eventKey) { return new DartsUserData(eventKey); }

    int getCurrentMagRatio() const { return number(".magRatio", 1); }
    void setCurrentMagRatio(int ratio) { store(".magRatio", ratio); }
    /// Whether the page has yet to play the ratio's change.
    bool needUpdateMagRatioDisplayed() const { return flag(".magRatioUpdating"); }
    void setNeedUpdateMagRatioDisplayed(bool need) { store(".magRatioUpdating", need); }
    int getCnt2Collect() const { return number(".cnt2collect"); }
    void addCnt2Collect(int darts) { store(".cnt2collect", base::addClamped(getCnt2Collect(), darts)); }

    void reset() override {
        store({{".magRatio", 1}, {".magRatioUpdating", true}, {".cnt2collect", 0}});
        ALBaseUserData::reset();
    }
};

}  // namespace actlib
