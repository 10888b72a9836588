#pragma once

#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Keys.h"

/// The leaves that move worth between a key and its backup, the key that is a thousand times as high. Where there is no
/// such key, as for key 0, they answer alike and move nothing.
namespace ad::event {

/// Compares a key's unsent dollars. When that holds on a day of "c2", the key takes its backup, if the shows of the
/// days of "c1" compare with its "v" and are at least the share "v" of those of "c2". The backup starts each day empty.
class AWECSpecialConditions_0 : public AWECWorthInterval {
public:
    explicit AWECSpecialConditions_0(Parameters parameters);
    bool getResult(const AdWorthEvent* event) override;

private:
    /// The days "s" to "e".
    struct Window {
        explicit Window(Parameters parameters);
        int countShows() const;
        int start, end;
    };
    struct Merge {
        Merge(Parameters first, Parameters second);
        bool isDue() const;
        Window first, second;
        WholeComparison firstShows;
        float leastShare;
    };

    /// When that day of UTC began for the player.
    static int _getTimeStamp(int64_t day);
    void _checkBackUpWorth() const;

    std::optional<int> _backup;
    std::optional<Merge> _merge;
};

/// Holds when "condition" does. Then, while "active" holds too, the backup's worth takes the place of the key's; or
/// else the backup loses as much as the key has. Others must have both keys loaded.
class AWECReplenishWorth : public AWESingleCondition {
public:
    explicit AWECReplenishWorth(Parameters parameters);
    bool getResult(const AdWorthEvent* event) override;

private:
    int _key;
    std::optional<int> _backup;
    base::RefPtr<AWECondition> _condition, _active;
};

}  // namespace ad::event
