#pragma once

#include <string>
#include <vector>

namespace actlib {

/// The names of opponents.
class BotNamePool {
public:
    static constexpr int Size = 155;

    static BotNamePool* getInstance();

    /// Appends so many, some with digits behind them, and none twice from the pool. Nothing for more than it holds.
    void getBotName(int count, std::vector<std::string>& names);
};

}  // namespace actlib
