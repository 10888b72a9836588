/*
 * Checks the audio and advertisement services, which pass calls on to a replaceable implementation
 * and must also cope with having none. Both are singletons, so each test installs a plain
 * implementation again at its end.
 */
#include <gtest/gtest.h>

#include "drovik/services/VornAd.h"
#include "drovik/services/VornAudio.h"

namespace vornprotocol {
namespace {

struct Player : VornAudioImpl {
    using VornAudioImpl::playAudio;
    void playAudio(const std::string& event) override {
        heard += event;
        // This may drop the service's last reference to the running player. The next line still
        // uses a member, so the service has to keep the player alive during the call.
        VornAudio::getInstance()->setAudioImpl(nullptr);  // A sound may replace who plays it.
        heard += "!";
    }
    std::string& heard;
    explicit Player(std::string& heard) : heard(heard) {}
};

TEST(VornAudioTest, AsksWhoeverIsInstalled) {
    std::string heard;
    VornAudio* audio = VornAudio::getInstance();
    audio->playAudio("too early");
    audio->setAudioImpl(std::make_shared<Player>(heard));
    audio->playAudio("Click");
    audio->playAudio("too late");
    EXPECT_EQ(heard, "Click!");
    audio->setAudioImpl(std::make_shared<VornAudioImpl>());
}

TEST(VornAdTest, WithoutAnyoneAVideoEndsWithItsSecondCallback) {
    std::string called;
    const auto first = [&] { called += "first"; };
    const auto second = [&] { called += "second"; };
    VornAd* ads = VornAd::getInstance();
    EXPECT_FALSE(ads->hasVideo("map"));
    // The plain implementation calls neither callback, whereas with none installed the second one
    // is called.
    ads->showVideo("map", first, second);
    EXPECT_EQ(called, "");

    ads->setVornAdImpl(nullptr);
    ads->show("map", first);
    ads->showVideo("map", first, second);
    EXPECT_EQ(called, "second");
    ads->setVornAdImpl(std::make_shared<VornAdImpl>());
}

}  // namespace
}  // namespace vornprotocol
