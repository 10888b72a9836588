#include "Support/Sdk/Sdk.h"
#include "tidemere_utils/AccountModule/services/ThirdPartyLoginService.h"

namespace {

using Service = ThirdPartyLoginService;
constexpr auto Ours = Service::Platform::GooglePlayGameService;

struct SignInTest : Sdk {
    void signIn(AccountModel& model, Service::Platform platform = Ours) {
        Service::tryLogin(&model, platform, [this](const HollixSDK::ThirdPartyLogInResult& result) {
            heard += (result.success ? "in" : "out") + result.message + ";";
        });
    }
    void says(bool isSignedIn) {
        tell("nativeGameServiceLoginStatus", isSignedIn, "");
        frames();
    }

    std::string heard;
};

TEST_F(SignInTest, AnAttemptEndsOnce) {
    const struct {
        const char* name;
        float after;
        std::vector<bool> answers;
        const char* heard;
    } cases[] = {
        {"in", 7.9f, {true}, "in;"},    {"out", 1, {false}, "out;"},        {"silent", 0, {}, "out;"},
        {"late", 8.1f, {true}, "out;"}, {"twice", 1, {true, false}, "in;"},
    };
    launch([&] {
        for (const auto& each : cases) {
            AccountModel model;
            signIn(model);
            EXPECT_EQ(takeCalls(), "tryGameServiceLogin()");
            seconds(each.after);
            for (const bool isSignedIn : each.answers) says(isSignedIn);
            seconds(9);
            EXPECT_EQ(model.getLoginStatus(), heard == "in;") << each.name;
            EXPECT_EQ(std::exchange(heard, ""), each.heard) << each.name;
        }
    });
}

TEST_F(SignInTest, ALateAnswerCountsForTheNewestAttempt) {
    launch([this] {
        AccountModel model;
        signIn(model);
        seconds(6);
        signIn(model);
        seconds(6);
        says(true);
        EXPECT_EQ(heard, "in;");
    });
}

TEST_F(SignInTest, AnotherPlatformFailsAtOnce) {
    launch([this] {
        AccountModel model;
        Service::checkLoginStatus(AccountModel::NoPlatform,
                                  [this](bool isSignedIn) { heard = isSignedIn ? "" : "no;"; });
        signIn(model, Service::Platform::iCloud);
        EXPECT_EQ(heard, "no;outNot supported platform;");
        seconds(9);
        EXPECT_EQ(heard + takeCalls(), "no;outNot supported platform;");
        EXPECT_EQ(Service::getThirdPartyPlatformName(Service::Platform::iCloud), "iCloud");
        EXPECT_EQ(Service::getThirdPartyPlatformName(AccountModel::NoPlatform), "Unknown Platform");
    });
}

}  // namespace
