#pragma once

#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/SafeFile.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "servers/Servers.h"
#include "servers/services/Tokens.h"

/// The SDK with the servers around it, on a phone that has a network.
struct Online : Sdk {
    using Hub = vornAnalytics::VornGoogleAnalytics;
    using Fault = servers::Fault;

    static Hub& hub() { return *Hub::getInstance(); }
    static engine::Settings& settings() { return engine::Settings::get(); }
    servers::Servers& servers() { return *_servers; }

    /// A launch with new servers. What `appText` says holds over their settings.
    void online(const std::string& appText, const std::function<void()>& story) {
        launch([&] {
            _servers = std::make_unique<servers::Servers>(folder() + "/servers");
            base::replaceFile(folder() + "/plain/bin/app.txt", "version = 3\n");
            ASSERT_TRUE(_servers->writeContent(folder() + "/plain", folder() + "/served"));
            const auto served = [&](std::string name) { return *base::readFile(folder() + "/served/bin/" + name); };
            asset("app.txt", served("app.txt") + "\n" + appText);
            asset(servers::Tokens::KeyFile, served(servers::Tokens::KeyFile));
            answer("isNetworkAvailable", [this] { return hasNetwork; });
            story();
            _servers.reset();
        });
    }
    void online(const std::function<void()>& story) { online("", story); }

    /// Until whatever follows from an answer has been answered too.
    void settle() { frames(12); }
    size_t count(std::string_view pattern) { return _servers->requests(pattern).size(); }
    void reply(const std::string& pattern, const std::string& body, int status = 200) {
        _servers->route(pattern, [=](const servers::Request&) { return servers::Reply{body, status}; });
    }

    static constexpr char WebPage[] = "<html><body>Please sign in to this network.</body></html>";
    bool hasNetwork = true;

private:
    std::unique_ptr<servers::Servers> _servers;
};
