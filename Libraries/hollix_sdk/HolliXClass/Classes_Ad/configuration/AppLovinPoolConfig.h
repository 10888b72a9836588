#pragma once

#include <mutex>
#include <string>
#include <vector>

namespace ad {

/// The ad ids of the pools named "applovin_pool", each once, for the host to fetch. Any thread may ask.
class AppLovinPoolConfig {
public:
    static AppLovinPoolConfig* getInstance();

    void addAppLovinPoolAdId(const std::string& adId);
    std::vector<std::string> getAppLovinPoolAdIds() const;
    /// Such as "a,b".
    std::string getFormattedAdIds() const;
    bool hasAppLovinPoolAdIds() const { return !getAppLovinPoolAdIds().empty(); }
    void clear();

private:
    mutable std::mutex _mutex;
    std::vector<std::string> _adIds;
};

}  // namespace ad
