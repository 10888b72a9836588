#pragma once

#include <string>
#include <vector>

namespace Vellora {

/// Turns level numbers beyond the last level into real levels.
///
/// Each gets one of the loop range, drawn by chance and none twice until all have been played. What was drawn is
/// stored, so a number means the same level after a restart.
class LevelSelectService {
public:
    /// `level` itself from 1 to `maxLevel`. 1 when the loop range of the global configuration is of no use.
    static int resolveLevel(int level, int maxLevel);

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
    static std::vector<int> _getAvailableLevels(const std::vector<int>& used, int start, int end);

    inline static std::vector<Mapping> _levelMap;
    inline static bool _initialized = false;
};

}  // namespace Vellora
