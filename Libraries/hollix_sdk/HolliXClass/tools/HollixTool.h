#pragma once

#include <cstdint>
#include <map>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/tools/HollixTimeInfo.h"

namespace engine {
class Node;
}

/// The SDK's toolbox. Chance, names, codes and the device's time serve any thread; the rest belongs to the main one.
class HollixTool {
public:
    static HollixTool* getInstance();

    static void SetLogMode(bool on);
    static bool IsLogMode();

    // ---- Chance. Both ends of a range count; with `max` below `min` the answer is `min`.

    static int randomInt(int min, int max);
    static int randomIntEx(int min, int max) { return randomInt(min, max); }
    static float randomFloat(float min, float max);
    /// Different numbers in any order, and zeros where the range has too few.
    static std::vector<int> randomIntVector(int min, int max, int count);
    /// For a worker, which draws from a generator of its own.
    static std::vector<int> randomIntVector(int min, int max, int count, std::mt19937& generator);
    /// Of small letters and digits.
    static std::string randomString(int length);
    /// Of small letters and digits from the system's random source, for a name that no other installation may have.
    static std::string uniqueString(int length);

    // ---- A player's group in a test. Without values to draw from it is 0.

    // Drawn anew with every call of the first launch. Later launches answer the last draw.
    static int getABTestForFirstLaunchRandom(const std::string& key, int min, int max);
    static int getABTestForFirstLaunchRandom(const std::string& key, const std::set<int>& values);
    static int getABCTestForFirstLaunchRandom(const std::string& key, const int* values, int count);
    // Drawn only while the stored group is none of the values, of which 0 must not be one. `getABTestRandomValue` keeps
    // it in the engine's settings, all others in the host's store.
    static int getABTestRandomValue(const std::string& key, const std::set<int>& values);
    static int getABTestRandomInt(const std::string& key, int start, int end);

    // ---- Time: the device's, in seconds since 1970, unless it is called calibrated

    static int64_t getClientTimestamp();
    static int64_t getCurTimeSec() { return getClientTimestamp(); }
    static HollixTimeInfo getTimeInfo();
    static int64_t getCalibrateTimestamp() { return getTimeInfo().timestamp; }

    static int getIntervalSecForFirstLaunch();
    static int getIntervalMinForFirstLaunch();
    /// 1 during the first 24 hours.
    static int getIntervalDayForFirstLaunch();
    // Midnights since then, so the first day is 0: those of UTC, and for the real date the device's own.
    static int getIntervalDayForFirstLaunchUTC(int64_t time = getCurTimeSec());
    static int getIntervalDayForInstall();
    static int getIntervalDayForFirstLaunchByRealDate();

    // ---- Named moments of this launch. Since one that isn't set, no time has passed.

    void setStartTime(const std::string& name);
    void resetStartTime(const std::string& name) { _startTimes.erase(name), _processorTimes.erase(name); }
    int getIntervalTimeForStart(const std::string& name) const;
    /// In milliseconds of processor time. A name serves one of the two kinds only.
    void setStartTimeMsec(const std::string& name);
    int getIntervalTimeMsecForStart(const std::string& name) const;

    // ---- Codes; see Codecs.h

    static std::string compress(const std::string& text);
    static std::string decompress(const std::string& code);
    static std::string encrypt(const std::string& text);
    static std::string decrypt(const std::string& code);
    /// "" for an empty text.
    static std::string getMD5(const std::string& text);

    // ---- Names of files. Without the slash or the dot that is looked for, the answer is the whole text.

    static bool isPath(const std::string& text) { return text.find_first_of("/\\") != text.npos; }
    static std::string getFileNameForPath(const std::string& path) { return path.substr(path.find_last_of("/\\") + 1); }
    static std::string getFileNameNoSuffix(const std::string& path) { return path.substr(0, path.rfind('.')); }
    static std::string getSuffix(const std::string& path) { return path.substr(path.rfind('.') + 1); }

    // ---- Files

    /// The names of the plain files directly in it.
    static std::vector<std::string> getFilePathVector(const std::string& directory);
    /// Unpacks an archive into the folder where it lies, and deletes it then. An entry that leads out of there fails.
    static bool unCompress(const char* zipPath, const std::string& password);
    /// Copies a packaged archive to `targetPath`, unless there is a file already, and unpacks it there.
    static bool loadZIP(const std::string& targetPath, const std::string& zipName, const std::string& password);
    /// Copies and unpacks a packaged archive in the folder that no cloud takes along.
    static bool loadZIP(const std::string& zipName, const std::string& password);

    // ---- The screen and the phone

    /// Shrinks a node that was made for a height of 1136 by as much as the screen is lower.
    static void smartScaleHeightNoContentSize(engine::Node* node);
    /// No touch gets past the node.
    static void swallowTouches(engine::Node* node);
    /// Opens the maker's web site, when "app.txt" names one.
    static void openHollixCpiUrl();
    /// The phone's language in two letters.
    static std::string getCurrentLanguageCode();
    /// False when the phone says that 300 MB or less are free.
    static bool isMemorySafe();

private:
    std::map<std::string, int64_t> _startTimes, _processorTimes;
};
