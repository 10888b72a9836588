#pragma once

#include "Support/Game/AdStories.h"
#include "base/Clock.h"

/// A player under the sample's ad rules.
struct RulesTest : AdStories {
    void setBids(const std::string& a, const std::string& b, const std::string& more = "") {
        setHost("networks", "* fill=1 delay=1\nvideo-bid-a price=" + a + "\nvideo-bid-b price=" + b + "\n" + more);
    }

    Texts groups() const {
        Texts summaries;
        for (const json::Value& event : events("UpdateAdRuleGroups"))
            summaries.push_back(event["vornctm_active_groups"].asText());
        return summaries;
    }

    void playLevel() {
        tapOnceThere("play");
        wait(3);
        playOn();
        ASSERT_TRUE(waitFor("next"));
        wait(1);
    }

    /// Leaves the won level at that time, and answers when the interstitial that came was closed; 0 without one.
    double leaveAt(double time) {
        EXPECT_LE(base::clock::wallSeconds(), time);
        base::clock::jump(time - base::clock::wallSeconds());
        tap("next");
        double closed = 0;
        if (waitFor("host_card", 2)) {
            tapOnceThere("host_card/cross");
            closed = base::clock::wallSeconds();
        }
        wait(1);
        waitForJigsaw();
        return closed;
    }
};
