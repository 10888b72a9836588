#include <gmock/gmock.h>

#include "Libraries/sound/SoundStage.h"
#include "drovik/services/VornAudio.h"
#include "engine/files/Settings.h"
#include "engine/stage/Vibrator.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Switch = VornWise::Switch;

struct SwitchesTest : SoundStage {
    void restart() {
        if (VornWise* facade = VornWise::getCurrent()) facade->clearAndReset();
        VornWise::getInstance();
    }
    std::vector<std::string> posts() {
        std::vector<std::string> posts = calls();
        std::erase_if(posts, [](const std::string& call) { return !call.starts_with("post"); });
        return posts;
    }
    static constexpr const char* key = "_2021_02_27_VornWise";
};

TEST_F(SwitchesTest, AreOnAtFirstAndStayAsLeft) {
    restart();
    EXPECT_THAT(posts(), ElementsAre("post 2 1", "post 4 1"));
    EXPECT_TRUE(wise().isBGMEnable() && wise().isSFXEnable() && wise().isVibrateEnable());
    EXPECT_TRUE(engine::Vibrator::get().isEnabled());

    wise().setBGMEnable(false);
    wise().switchVibrateStatus();
    restart();
    EXPECT_THAT(posts(), ElementsAre("post 1 1", "post 4 1"));
    EXPECT_FALSE(wise().isBGMEnable());
    EXPECT_FALSE(engine::Vibrator::get().isEnabled());
    EXPECT_EQ(engine::Settings::get().getText(key), R"({"1":1,"2":0,"5":0})");
}

TEST_F(SwitchesTest, DamagedSettingsReadAsOn) {
    for (const char* text : {"", "[]", "{\"2\":", "{\"5\":1}"}) {
        engine::Settings::get().set(key, text);
        restart();
        EXPECT_TRUE(wise().isBGMEnable() && wise().isSFXEnable()) << text;
    }
    engine::Settings::get().set(key, R"({"2":"yes"})");
    restart();
    EXPECT_FALSE(wise().isBGMEnable());
}

TEST_F(SwitchesTest, AStashBringsBackWhatWas) {
    wise().setBGMEnable(false);
    wise().stashBGMStatus();
    wise().setBGMEnable(true);
    wise().applyStashedBGMStatus();
    EXPECT_FALSE(wise().isBGMEnable());
    wise().setSFXEnable(false);
    wise().applyStashedSFXStatus();
    EXPECT_TRUE(wise().isSFXEnable());
}

TEST_F(SwitchesTest, TheListenerHearsEachChangeOnce) {
    std::vector<std::pair<Switch, bool>> heard;
    const auto take = [&] { return std::exchange(heard, {}); };
    const auto listener = [&](Switch which, bool on) { heard.emplace_back(which, on); };
    const auto everything = ElementsAre(std::pair(Switch::Music, true), std::pair(Switch::Effects, true),
                                        std::pair(Switch::Vibration, true));
    VornWise::setSwitchListener(listener);
    EXPECT_THAT(take(), IsEmpty());
    wise();
    EXPECT_THAT(take(), everything);
    VornWise::setSwitchListener(listener);
    EXPECT_THAT(take(), everything);

    wise().setSFXEnable(false);
    wise().setSFXEnable(false);
    EXPECT_THAT(take(), ElementsAre(std::pair(Switch::Effects, false)));
}

TEST_F(SwitchesTest, WithoutASoundEngineTheGameIsSilent) {
    const auto plays = [&] {
        wise().setBGMEnable(false);
        EXPECT_FALSE(wise().isBGMEnable());
        EXPECT_EQ(wise().postEvent("unmuteBGM", true).playingId, 0u);
        EXPECT_EQ(wise().setApplicationName("Gems"), 9);
        frames(2);
    };
    FakeEngine::starts = false;
    restart();
    plays();
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("the sound engine doesn't start")));

    FakeEngine::starts = true;
    engine::Files::get().remove(folder + "Init.bnk");
    restart();
    plays();
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("Init.bnk is missing")));
}

TEST_F(SwitchesTest, CanStartOnAnotherThread) {
    int ready = 0;
    EXPECT_EQ(VornWise::getInstance([&](bool) { ++ready; }), nullptr);
    EXPECT_EQ(VornWise::getInstance(), nullptr);
    EXPECT_EQ(VornWise::getInstance([](bool) { ADD_FAILURE(); }), nullptr);
    EXPECT_TRUE(VornWise::isEnabled(Switch::Music));
    VornWise::setEnabled(Switch::Music, false);
    EXPECT_FALSE(VornWise::isEnabled(Switch::Music));
    frames(2);
    EXPECT_EQ(ready, 1);
    EXPECT_NE(VornWise::getInstance([](bool) { ADD_FAILURE(); }), nullptr);
    EXPECT_THAT(posts(), ElementsAre("post 1 1", "post 4 1")) << "It begins without music.";
}

TEST_F(SwitchesTest, ScenesAreHeardThroughTheFacade) {
    wise();
    auto* scenes = vornprotocol::VornAudio::getInstance();
    scenes->playAudio("muteSFX");
    scenes->playAudio("muteSFX");
    scenes->playAudio("System.bnk", "muteSFX");
    scenes->setEventVolume("System.bnk", "muteSFX", 50);
    scenes->playAudio("System.bnk", "muteSFX", false, {{"Speed", 3}});
    scenes->playAudio("System.bnk", "muteBGM", false, {});
    EXPECT_THAT(posts(), ElementsAre("post 3 1", "post 3 1", "post 3 1", "post 1 1"));
}

}  // namespace
