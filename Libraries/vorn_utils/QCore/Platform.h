#pragma once

#include <string>

namespace vornutils {

/// What the phone does for the utility library.
class Platform {
public:
    static Platform* getInstance();
    virtual ~Platform() = default;

    /// Whole seconds since 1970 from the host's server; 0 or less while it has none.
    int getServerTime();
    /// Seconds since the device was started, which no player can change.
    double getSystemUpTime();

    void reportLog(const std::string& text);
    void vibrate(int first, int second);
    void showDbgView();

    bool saveToSharedPreferences(const std::string& key, const std::string& value);
    std::string readFromSharedPreferences(const std::string& key);

    virtual void downloadAssetPack(const std::string& name);
    virtual void endUsingAssetPack(const std::string&) {}
};

}  // namespace vornutils
