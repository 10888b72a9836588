#pragma once

#include <map>
#include <string>

#include "base/Log.h"
#include "json/Value.h"

namespace vornAnalytics {

/// Stand-in: the hub that every analytics event goes through.
class VornGoogleAnalytics {
public:
    static VornGoogleAnalytics* getInstance() {
        static VornGoogleAnalytics instance;
        return &instance;
    }

    void onAppPause() {}
    void onAppResume() {}
    void onLevelStart(int level) {}
    void onLevelEnd(int level, int result, int seconds, int moves, const std::map<std::string, json::Value>& extras) {}
    void onInternetOKShouldShowAd(const std::string& placement) {}

    void _onVornANACustomEvent(const std::string& name, const std::map<std::string, std::string>& properties) {
        std::string line = name;
        for (const auto& [key, value] : properties) line += " " + key + "=" + value;
        base::log::write(base::log::Priority::Info, "analytics", line);
    }
};

}  // namespace vornAnalytics
