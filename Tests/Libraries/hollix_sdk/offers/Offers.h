#pragma once

#include <atomic>

#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/Log.h"
#include "base/SafeFile.h"
#include "servers/services/Offers.h"

/// The SDK with servers, on a phone that is online and has memory enough.
class Offers : public Sdk {
protected:
    using Text = const std::string&;

    /// A launch. `appValues` are lines for the end of "app.txt".
    void play(const std::function<void()>& story, Text appValues = "") {
        launch([&] {
            servers::Servers servers(folder() + "/servers");
            _servers = &servers;
            servers.setAppValue("VornGoolgLog", "isOpen", "false");
            asset("bin/app.txt", "version = 3\n");
            ASSERT_TRUE(servers.writeContent(folder() + "/assets", folder() + "/copy"));
            asset("app.txt", *base::readFile(folder() + "/copy/bin/app.txt") + appValues);
            answer("isNetworkAvailable", [this] { return _isOnline.load(); });
            answer("getTotalMemory", [] { return 2701; });

            static base::log::Hook noteLine;
            noteLine = base::log::setHook([this](auto priority, std::string_view tag, std::string_view text) {
                _complaints +=
                    priority >= base::log::Priority::Warning && tag != "ad worth";  // its rules are missing here
                noteLine(priority, tag, text);
            });
            story();
        });
    }
    servers::Servers& servers() { return *_servers; }
    /// Until all that was sent is answered, and what follows from it.
    void settle() { frames(6); }
    /// How many warnings and errors were logged since the last call.
    int takeComplaints() { return _complaints.exchange(0); }

    std::atomic<bool> _isOnline = true;

private:
    servers::Servers* _servers = nullptr;
    std::atomic<int> _complaints = 0;
};
