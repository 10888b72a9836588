// The SDK's requests, and the entries through which Java answers them from a second thread.

#include <zlib.h>

#include "Crossing.h"
#include "engine/events/EventDispatcher.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/config/VornGoogleRemoteConfig.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

using namespace crossing;
using Phone = HollixPlatform;

namespace {

constexpr auto CallNative = "common/CallNative";
const std::string Gem = "宝石 💎";

/// The answer has reached the main thread afterwards.
void expectRequest(const std::string& heard, const std::function<void()>& request) {
    // The call is checked first, then one frame delivers the answer. Callbacks may therefore refer
    // to a test's local variables, and the line after a request can check what they stored.
    expectCall(heard, request);
    frame();
}

TEST(AnswersCrossing, DialogAndSignIn) {
    // No button has this number, so a dialog that never answers is noticed. The expected 1 is the
    // second button, as they count from 0.
    int button = -1;
    expectRequest("showDialog(a, b, [one, 退出])", [&] {
        Phone::showDialog("a", "b", {"one", "退出"}, [&](int chosen) { button = chosen; });
    });
    EXPECT_EQ(button, 1);

    // Starts as the opposite of the first answer, so the check fails if the callback is not
    // called. The second answer flips both fields back again.
    HollixSDK::ThirdPartyLogInResult result{true, "none yet"};
    const auto keep = [&](HollixSDK::ThirdPartyLogInResult answer) { result = answer; };
    expectRequest("checkGameServiceLoginStatus()", [&] { Phone::checkGameServiceLoginStatus(keep); });
    EXPECT_EQ(std::pair(result.success, result.message), std::pair(false, std::string()));
    expectRequest("tryGameServiceLogin()", [&] { Phone::tryGameServiceLogin(keep); });
    EXPECT_EQ(std::pair(result.success, result.message), std::pair(true, Gem));
}

TEST(AnswersCrossing, ThreeMebibytesWithZerosCrossBothWays) {
    std::string data(3 << 20, '\0');
    // Every third byte is zero, which would cut the data short if it were handled as a C string.
    // The rest run through values up to 500, of which a char keeps the low eight bits: 496 is
    // stored as 240. The pattern repeats after 753 bytes.
    for (size_t i = 0; i < data.size(); ++i) data[i] = char(i % 251 * (i % 3));
    const auto sum = crc32_z(0, reinterpret_cast<const Bytef*>(data.data()), data.size());
    // Java reports data by its length and CRC-32 in place of the content; 3 << 20 is 3145728.
    const std::string arguments = "(a, " + Gem + ", 1, 2, 3, 3145728 bytes #" + std::to_string(sum) + ")";

    HollixSDK::SaveSnapshotResult saved;
    const auto keep = [&](const HollixSDK::SaveSnapshotResult& result) { saved = result; };
    // The first flag picks between forceSaveSnapshot and saveSnapshot. The data stands before the
    // last two numbers here, but after them in Java's call.
    expectRequest("forceSaveSnapshot" + arguments, [&] { Phone::saveSnapshot(true, "a", Gem, 1, data, 2, 3, keep); });
    EXPECT_TRUE(saved.success && !saved.onConflict && saved.onConflictData.empty());
    // Too large for 32 bits, so a time that was narrowed on its way would show.
    EXPECT_EQ(saved.savedTime, int64_t(1) << 40);

    // Nothing to save is a valid call as well; the CRC-32 of no bytes is 0.
    expectRequest("saveSnapshot(a, b, 1, 2, 3, 0 bytes #0)",
                  [&] { Phone::saveSnapshot(false, "a", "b", 1, "", 2, 3, keep); });
    // The conflict hands back the large data of the first save, which tests the way from Java to
    // C++.
    EXPECT_TRUE(!saved.success && saved.onConflict && saved.onConflictData == data);
    EXPECT_EQ(std::tie(saved.message, saved.onConflictDescription, saved.onConflictProgress,
                       saved.onConflictLastModified, saved.onConflictPlayedTime),
              std::tuple("conflict", Gem, 1, 2, 3));

    HollixSDK::LoadSnapshotResult loaded;
    expectRequest("loadDefaultSnapshot(a)",
                  [&] { Phone::loadSnapshot("a", [&](const auto& result) { loaded = result; }); });
    EXPECT_TRUE(loaded.success && loaded.data == data);
    EXPECT_EQ(std::tie(loaded.snapshotName, loaded.snapshotDescription, loaded.progress, loaded.lastModifiedTime),
              std::tuple("a", Gem, 4, 5));
}

TEST(AnswersCrossing, Notifications) {
    std::vector<bool> granted;
    const auto keep = [&](bool answer) { granted.push_back(answer); };
    expectRequest("checkNotificationPermission()", [&] { Phone::checkNotificationPermission(keep); });
    expectRequest("requestNotificationPermission()", [&] { Phone::requestNotificationPermission(keep); });
    // Collecting the answers checks their order and also that each callback ran just once.
    EXPECT_EQ(granted, (std::vector{false, true}));

    const Phone::Extras extras{{"a", "1"}, {"b", Gem}};
    Phone::Extras clicked;
    Phone::setNotificationClickedCallback([&](const std::string&, const Phone::Extras& given) { clicked = given; });
    // Java gets both times multiplied by a thousand: 60 becomes 60000 and 5 becomes 5000.
    expectRequest("scheduleNotification(id, title, body, 60000, 5000, {a=1, b=" + Gem + "})",
                  [&] { Phone::scheduleNotification("id", "title", "body", 60, 5, extras); });
    // The callback refers to a local variable, so it must not stay registered after the test.
    Phone::setNotificationClickedCallback(nullptr);
    EXPECT_EQ(clicked, extras);

    const Phone::Notification planned{"id", "title", "body", 60, 5, 2};
    std::vector<Phone::Notification> found;
    expectRequest("queryNotification(id)", [&] {
        // The fields after the first flag arrive in the order of Notification's own and are put
        // together as one.
        Phone::queryNotification("id", [&](bool, auto... fields) { found.emplace_back(fields...); });
    });
    EXPECT_EQ(found, std::vector{planned});
    expectRequest("queryAllNotifications()",
                  [&] { Phone::queryAllNotifications([&](const auto& all) { found = all; }); });
    // The second one has nothing but an id; its other fields must arrive as empty texts and zeros.
    EXPECT_EQ(found, (std::vector{planned, {"bare", "", "", 0, 0, 0}}));
}

TEST(AnswersCrossing, DeviceIdAndRemoteConfiguration) {
    expectRequest("requestDeviceId()", [] { Phone::requestDeviceId(); });
    EXPECT_EQ(HollixFile::getInstance()->getDeviceId(), "device of Java");
    onJavaThread([] { EXPECT_TRUE(host::call<bool>(CallNative, "nativeIsHollixHasDeviceId")); });

    int fetches = 0;
    vorngoogle::VornGoogleRemoteConfig::getInstance()->forchFetchAndActive([&] { ++fetches; });
    frame();
    // Counted rather than flagged, so a second answer to the one fetch would fail too.
    EXPECT_EQ(fetches, 1);
}

TEST(AnswersCrossing, AMessageBecomesAnEvent) {
    std::string heard;
    auto& events = engine::EventDispatcher::get();
    events.addCustomListener("gem", [&](auto* event) { heard = *static_cast<std::string*>(event->getUserData()); });
    onJavaThread([] { host::call(CallNative, "nativeSendMessage2Cpp", "gem", Gem); });
    // The message has been sent but not yet heard: listeners are called in the next frame, not on
    // Java's thread.
    EXPECT_EQ(heard, "");
    frame();
    EXPECT_EQ(heard, Gem);
    // The dispatcher outlives the test, while the listener refers to its local text.
    events.removeCustomListeners("gem");
}

}  // namespace
