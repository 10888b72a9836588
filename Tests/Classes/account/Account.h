#pragma once

#include <gmock/gmock.h>

#include "Support/Game/Game.h"
#include "host/Snapshot.h"
#include "text/LocalizationMgr.h"

/// A player of the group with the cloud save, who has several phones. The first is "A".
class Account : public Game {
protected:
    Account() {
        setGroup(28);
        addArguments({"--cloud", cloud()});
        takePhone("A");
    }

    /// For the starts from now on.
    void takePhone(const std::string& name) { addArguments({"--data", folder() + "/" + name}); }

    std::string cloud() const { return folder() + "/cloud"; }
    std::optional<desktop::Snapshot> snapshot() const { return desktop::Snapshot::read(cloud(), "AutoSaveSnapshot"); }
    /// As "3, Trial saving data".
    std::string inCloud() const {
        const auto save = snapshot();
        return save ? std::to_string(save->progress) + ", " + save->description : "nothing";
    }

    void openSettings() {
        tapOnceThere("settings");
        wait(0.5f);
    }
    /// In the popup that is open, by a player who isn't signed in.
    void saveAndSignIn(float hesitation = 0) {
        tap("card/save");
        wait(hesitation);
        tapOnceThere("host_card/Sign in");
    }

    bool seesLoadPage() { return sees("waiting"); }
    /// What the information page says now, as "失败2"; empty without one.
    std::string notice() {
        if (!sees("notice")) return "";
        for (const char* key : {"成功1", "成功2", "失败1", "失败2", "失败3"})
            if (text("sentence") == LocalizationMgrV2::getInstance().getString(key, "K3Q_新设置模块_多语言文件.lan"))
                return key;
        return text("sentence");
    }
    /// Waits for the page, and closes it.
    std::string takeNotice() {
        waitFor("notice", 3);
        const std::string words = notice();
        if (words.empty()) return words;
        wait(0.5f);
        EXPECT_FALSE(seesLoadPage());
        tap("notice/ok");
        wait(0.3f);
        EXPECT_FALSE(sees("notice"));
        return words;
    }

    /// Waits for the conflict page. As "2 against 3, cloud chosen".
    std::string conflict() {
        if (!waitFor("conflict", 3)) return "no conflict";
        wait(0.5f);
        return text("phoneLevel") + " against " + text("cloudLevel") + (sees("cloudRim") ? ", cloud" : "") +
               (sees("phoneRim") ? ", phone" : "") + " chosen";
    }
};
