#pragma once

#include <filesystem>

#include <gmock/gmock.h>

#include "base/Busy.h"
#include "engine/scheduler/Scheduler.h"
#include "servers/Servers.h"

/// Servers on this machine, and a folder to download into.
class Loopback : public testing::Test {
protected:
    ~Loopback() override {
        server.reset();
        deliver();
        std::filesystem::remove_all(folder);
    }

    /// A frame, once all that is due has come.
    static void deliver() {
        ASSERT_TRUE(base::Busy::waitUntilIdle(100));
        engine::Scheduler::get().update(0);
    }

    const std::string folder = [] {
        std::string name = std::filesystem::temp_directory_path() / "net-XXXXXX";
        return std::string(mkdtemp(name.data())) + "/";
    }();
    std::optional<servers::Servers> server{folder + "servers"};
};
