#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Vellora {

/// Turns level numbers beyond the last level into real levels.
///
/// Each gets one of the loop range, drawn by chance and none twice until all have been played. What was drawn is
/// stored, so a number means the same level after a restart.
class LevelSelectService {
public:
    /// `level` itself from 1 to `maxLevel`. 1 when the loop range of the global configuration is of no use. Once all
    /// have been played, the level that `findLevelInPlay` names stays what it is.
    static int resolveLevel(int level, int maxLevel, const std::function<int()>& findLevelInPlay = nullptr);

    /// Reads what is stored, once. `resolveLevel` does so by itself.
    static void init();

    /// Stores the list and forgets it. Whoever asks next reads it anew.
    static void cleanup();

    static void clearLevelMap();

private:
    struct Mapping {
        int level;
        int actual;
    };

    static void _readLevelMap();
    static void _saveLevelMap();
    static void _recordLevelMapping(int level, int actual);
    /// The levels from `start` to `end` that the list doesn't have.
    static std::vector<int> _getAvailableLevels(int start, int end);

    inline static std::vector<Mapping> _levelMap;
    inline static bool _initialized = false;
};

}  // namespace Vellora
