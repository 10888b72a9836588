#pragma once

#include <filesystem>

#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "servers/Servers.h"
#include "servers/Shelf.h"

/// The hot update alone, with a service and its shelf.
struct HotUpdateTest : Sdk {
    const servers::Shelf shelf{folder() + "/servers/shelf"};

    static HXHotUpdate::HotUpdateController& updates() { return *HXHotUpdate::HotUpdateController::getInstance(); }
    static std::string read(const std::string& name) { return engine::Files::get().readText(name); }
    static std::string root() { return engine::Files::get().getInsyncPath() + "hx_hot_update"; }

    void publish(const std::string& name, const std::map<std::string, std::string>& files, bool isZipped = false) {
        const std::string source = folder() + "/source";
        std::filesystem::remove_all(source);
        for (const auto& [path, bytes] : files) base::replaceFile(source + "/" + path, bytes);
        ASSERT_TRUE(shelf.addVersion(name, source, {.isZipped = isZipped}));
    }
    void serve(const std::function<void(servers::Servers&)>& story) {
        servers::Servers servers(folder() + "/servers");
        asset("app.txt", "version = 3\n[hot_update]\nhost = " + servers.address(""));
        story(servers);
        HXHotUpdate::HotUpdateController::stop();
    }
    void withServers(const std::function<void(servers::Servers&)>& story) {
        launch([&] { serve(story); });
    }
    /// The first call of a launch is its start-up run.
    void run(float time = 0.1f) {
        updates().startHotUpdate();
        seconds(time);
    }
    /// What the runs have told the analytics since the last call, as "HotUpdateFail error_msg=...".
    std::string takeReports() {
        std::string text;
        for (const json::Value& event : takeEvents()) {
            if (!event["event"].asText().starts_with("HotUpdate")) continue;
            text += event["event"].asText();
            for (const std::string key : {"error_msg", "hotupdate_kv_info", "hotupdate_patch_info"})
                text += " " + key + "=" + event["vornctm_" + key].asText();
        }
        return text;
    }
};
