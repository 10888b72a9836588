#pragma once

#include "ActivityLib/Base/ALBaseUserData.h"

namespace actlib {

/// What the win streak remembers. A new round leaves both alone.
class WinStreakTenUserData : public ALBaseUserData {
public:
    using ALBaseUserData::ALBaseUserData;

    void setAccuralCount(int wins) { store(".AccuralCount", wins); }
    int getAccuralCount() const { return number(".AccuralCount"); }

    /// From the tenth win until its popup is closed.
    void setPrizeOwed(bool owed) { store(".prizeOwed", owed); }
    bool isPrizeOwed() const { return flag(".prizeOwed"); }
};

}  // namespace actlib
