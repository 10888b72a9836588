#pragma once

#include <functional>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"

namespace vorngoogle {

/// The values that the host fetches from its remote configuration. It belongs to the main thread.
class VornGoogleRemoteConfig {
public:
    using Callback = std::function<void()>;

    /// The first call starts a fetch.
    static VornGoogleRemoteConfig* getInstance();

    /// Starts another.
    void _init();
    /// Runs once: when the fetch has ended, or at once when none is under way.
    void registeFetchCallBack(Callback callback);
    /// Starts another, and runs the callback when it has ended.
    void forchFetchAndActive(Callback callback);
    /// The host's word that it has. What a callback asks for meanwhile waits for the next.
    void callbackWithFetchActiveFinished();

    // ---- By key

    static constexpr auto getString = HollixPlatform::getGoogleRemoteConfigString;
    static constexpr auto getBool = HollixPlatform::getGoogleRemoteConfigBool;
    static constexpr auto getLong = HollixPlatform::getGoogleRemoteConfigLong;
    static constexpr auto getDouble = HollixPlatform::getGoogleRemoteConfigDouble;
    /// Answers "", or why the text is no JSON; `value` is null then.
    static std::string getJson(const std::string& key, json::Value& value);

private:
    VornGoogleRemoteConfig() { _init(); }

    bool _activated = false;
    std::vector<Callback> _fetchCallbacks;
};

}  // namespace vorngoogle
