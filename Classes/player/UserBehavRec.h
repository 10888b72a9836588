#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Clock.h"

namespace WL {

/// What the player did, and when, counted from the first thing.
class UserBehavRec {
public:
    struct Action {
        int actionId = 0;
        int elapsedSec = 0;
        std::string detail;
    };

    void recordAction(int id, int value) { recordAction(id, std::vector<int>{value}); }
    void recordAction(int id, const std::vector<int>& values) { pushBackAction(id, values); }
    void recordAction(int id, const std::string& detail);
    void pushBackAction(int id, const std::vector<int>& values);

    /// One text, such as "v4:game,0:3:5|7,12:4:,": seconds, action and details of each.
    std::string getActionHistory() const { return serializeActions(); }
    std::string serializeActions() const;
    /// Seconds since the first action.
    int getDuration() const { return _start ? int(_start->seconds()) : 0; }
    void clear();

private:
    std::vector<Action> _actions;
    std::optional<base::clock::Moment> _start;
};

}  // namespace WL
