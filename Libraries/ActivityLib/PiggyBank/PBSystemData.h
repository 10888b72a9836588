#pragma once

#include "ActivityLib/Base/values/EventFile.h"
#include "ActivityLib/Base/values/StoredValues.h"
#include "base/Numbers.h"

namespace actlib {

class PBCtlEntry;
class PiggyBankDelegate;

/// The piggy bank's file.
class PBConf : public EventFile {
public:
    using EventFile::EventFile;
    /// Owns the file. The caller holds one reference.
    static PBConf* create(vornutils::BaseConf* file) { return new PBConf(file); }
    void init(vornutils::BaseConf* file) { baseConf.reset(file); }

    int getLvid2Activate() const { return number("global", "active_lv"); }
    int getCapacity() const { return number("global", "capacity"); }
    int getCount4Hint1() const { return number("global", "hint1"); }
    /// For how many won levels a full bank waits, the one that filled it included.
    int getLimitLv() const { return number("global", "LimitLv"); }
    /// Levels between a bank that has gone and the next.
    int getCooldownLv() const { return number("global", "cooldownLv"); }
};

/// What the piggy bank remembers.
class PBUserData : public StoredValues {
public:
    using StoredValues::StoredValues;
    /// The caller holds one reference.
    static PBUserData* create(const std::string& key) { return new PBUserData(key); }
    void init(const std::string& key) { _key = key; }

    void activate(int64_t time) { store(".active.ts", int(time)); }
    int getTSActivated() const { return number(".active.ts"); }
    void setCanBeActivated(bool can) { store(".canBeActivated", can); }
    bool canBeActivated() const { return flag(".canBeActivated"); }

    void someCoinsGot(int coins) { store(".coins", base::addClamped(getCoinsGot(), coins)); }
    int getCoinsGot() const { return number(".coins"); }
    /// Takes in the coins that were stored without the event's key.
    void correctData();

    /// Won levels since the bank is full, from 1 on.
    void setCurLeftLevel(int levels) { store(".cur_left_level", levels); }
    int getCurLeftLevel() const { return number(".cur_left_level"); }
    /// Levels since it has gone, from 1 on; -1 before the first bank.
    void setCurCooldownLevel(int levels) { store(".cur_cooldown_level", levels); }
    int getCurCooldownLevel() const { return number(".cur_cooldown_level", -1); }

    /// An empty bank.
    void reset() { store({{".coins", 0}, {".cur_left_level", 0}, {".cur_cooldown_level", 1}}); }
};

/// What the bank, its icon and its page share. The system owns it.
struct PBSystemData : engine::Ref {
    PBSystemData();
    ~PBSystemData() override;

    PiggyBankDelegate* delegate = nullptr;
    engine::RefPtr<PBConf> conf;
    engine::RefPtr<PBUserData> userData;
    engine::RefPtr<PBCtlEntry> entry;
    bool active = false;
    bool justFilled = false;  ///< Since the page came up last.

    bool isFull() const { return userData->getCoinsGot() >= conf->getCapacity(); }
    /// Whether the last won level filled it.
    bool wasFilledLast() const { return isFull() && userData->getCurLeftLevel() == 1; }
};

}  // namespace actlib
