#include <cstdlib>

#include <gtest/gtest.h>

#include "Platform/sound/Bench.h"
#include "base/SafeFile.h"

/// The game's own banks, as the build made them.
namespace sound {
namespace {

std::string readBank(const std::string& name) {
    const char* assets = std::getenv("ASSETS");
    return base::readFile(std::string(assets ? assets : "") + "/bin/res_sound/" + name + ".bnk").value_or("");
}

constexpr const char* banks[] = {"Init", "System", "Gem", "Music"};

float loudest(const std::vector<float>& samples, size_t from = 0, size_t to = ~size_t(0)) {
    float most = 0;
    for (size_t i = from; i < std::min(to, samples.size()); ++i) most = std::max(most, std::abs(samples[i]));
    return most;
}

TEST(ContentTest, EffectsStartAtOnceAndEndInSilence) {
    for (const char* name : {"System", "Gem"}) {
        const auto bank = unpackBank(readBank(name));
        ASSERT_TRUE(bank) << name;
        for (const auto& [file, recording] : bank->recordings) {
            const auto reader = Reader::open(recording);
            ASSERT_TRUE(reader) << file;
            std::vector<float> samples(2 * reader->length());
            reader->read(samples.data(), reader->length());
            EXPECT_LT(loudest(samples), 0.99f) << file;
            EXPECT_GT(loudest(samples, 0, 2 * Rate / 200), 0.1f * loudest(samples)) << file;
            EXPECT_LT(loudest(samples, samples.size() - 96), 0.001f) << file;
        }
    }
}

TEST(ContentTest, TunesGoRoundWithoutAStep) {
    const auto bank = unpackBank(readBank("Music"));
    ASSERT_TRUE(bank);
    for (const auto& [file, recording] : bank->recordings) {
        const auto reader = Reader::open(recording, true);
        ASSERT_TRUE(reader) << file;
        std::vector<float> samples(2 * (reader->length() + 480));
        ASSERT_EQ(reader->read(samples.data(), samples.size() / 2), samples.size() / 2);
        EXPECT_LT(loudest(samples), 0.99f) << file;

        const size_t seam = 2 * reader->length();
        const auto step = [&](size_t i) { return std::abs(samples[i] - samples[i - 2]); };
        float beside = 0;
        for (size_t i = seam - 960; i < samples.size(); ++i)
            if (i / 2 != seam / 2) beside = std::max(beside, step(i));
        EXPECT_LE(std::max(step(seam), step(seam + 1)), beside) << file;
    }
}

TEST(ContentTest, BanksStaySmall) {
    size_t size = 0;
    for (const char* name : banks) size += readBank(name).size();
    EXPECT_LT(size, 4u << 20);
}

struct GameSoundsTest : testing::Test, Bench {
    GameSoundsTest() {
        for (const char* name : banks) EXPECT_NE(engine.loadBank(readBank(name)), 0u) << name;
    }
    /// The loudest sample while the time passes in frames.
    float listen(double seconds) {
        float most = 0;
        for (double time = 0; time < seconds; time += 0.02) {
            pass(0.02);
            most = std::max(most, loudest(heard));
        }
        return most;
    }
};

TEST_F(GameSoundsTest, ARunOfTwentyGemsDoesNotClip) {
    post("Gem_Bgm_ingame_play");
    listen(1);
    float most = 0;
    for (int gem = 0; gem < 20; ++gem) {
        EXPECT_NE(post("Gem_othregion_place_single"), 0u);
        EXPECT_NE(post("Gem_store_place"), 0u);
        most = std::max(most, listen(0.08));
    }
    EXPECT_GT(most, 0.2f);
    EXPECT_LT(most, 0.9f);
}

TEST_F(GameSoundsTest, TheMusicSwitchSilencesOnlyTheMusic) {
    post("Bgm_play");
    EXPECT_GT(listen(2), 0.05f);
    post("muteBGM");
    post("Bgm_stop");
    listen(0.1);
    EXPECT_EQ(listen(1), 0);
    post("Click");
    EXPECT_GT(listen(0.1), 0.1f);
    post("unmuteBGM");
    post("Bgm_play");
    EXPECT_GT(listen(2), 0.05f);
    post("Gem_Bgm_ingame_stop");
    listen(1);
    EXPECT_EQ(listen(1), 0);
}

}  // namespace
}  // namespace sound
