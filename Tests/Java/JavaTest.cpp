/*
 * Runs Java programs on the built game library, each in a process of its own, and checks what they
 * print and leave behind. The command lines come from runJava, which takes its paths from
 * environment variables and has the VM log the native methods it links. From that log
 * expectEntriesCalled tells whether the library's exported entries were used. The predicate
 * drivesTheGame splits the entries between two tests: one plays a level through the engine's, the
 * other crosses all the rest.
 */
#include <filesystem>
#include <sstream>

#include <gmock/gmock.h>

#include "Support/Game/Game.h"
#include "Support/Game/NextTap.h"
#include "base/SafeFile.h"
#include "base/Texts.h"
#include "deruvo/flow/GameDirector.h"
#include "engine/files/Files.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"
#include "servers/services/Offers.h"
#include "system/WareloomSystem.h"

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::Not;

namespace {

/// What the build tells this test.
std::string variable(const char* name) {
    // An unset variable fails the test but does not end it; the empty text keeps the string from
    // being built on null.
    const char* value = std::getenv(name);
    EXPECT_TRUE(value) << "Run this through ctest, which sets " << name << ".";
    return value ? value : "";
}

// Brings its own leading space, so words can be strung together as they are. The quotes keep
// spaces within one argument; the text must hold no single quote itself.
std::string word(const std::string& text) {
    return " '" + text + "'";
}

struct JavaTest : Game {
    /// Answers all that it wrote.
    std::string run(const std::string& command) {
        const std::string file = folder() + "/output";
        // Errors go to the same file as plain output, so a failing command shows its messages in
        // the test's report.
        const int status = std::system((command + " >" + word(file) + " 2>&1").c_str());
        const std::string output = base::readFile(file).value_or("");
        EXPECT_EQ(status, 0) << output;
        return output;
    }

    std::string runJava(const std::string& program, const std::string& library, const std::string& arguments,
                        const std::string& assets = engine::builtAssetsFolder()) {
        // Preloading is set through env, so it applies to the Java process and not to this test or
        // the shell. AddressSanitizer must leave segmentation faults alone, because the VM handles
        // some of its own. The arguments are appended unquoted, so callers pass them with leading
        // spaces and any quotes they need.
        const std::string output =
            run("env SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=none ASAN_OPTIONS=handle_segv=0:detect_leaks=0" +
                word("LD_PRELOAD=" + variable("JAVA_PRELOAD")) + word(variable("JAVA")) +
                " -Xcheck:jni -XX:+UseSerialGC -XX:TieredStopAtLevel=1 -Xmx256m" +
                word("-Xlog:jni+resolve=debug:file=" + folder() + "/linked") + " -cp" + word(variable("JAVA_CLASSES")) +
                " runner." + program + word(library) + word(assets) + word(folder()) + arguments);
        // The checks of -Xcheck:jni may print a warning and let the program go on, so a status of
        // 0 is not enough.
        EXPECT_THAT(output, Not(testing::ContainsRegex("WARNING|Warning|FATAL")));
        return output;
    }

    /// The VM links an entry when it is first called, and has noted that.
    void expectEntriesCalled(const std::function<bool(const std::string&)>& isMeant) {
        const std::string linked = base::readFile(folder() + "/linked").value_or("");
        std::istringstream symbols(run("nm -D --defined-only --format=just-symbols" + word(variable("GAME"))));
        int count = 0;
        for (std::string symbol; symbols >> symbol;) {
            if (!symbol.starts_with("Java_") || !isMeant(symbol)) continue;
            // Java_a_B_c becomes a.B.c, the way the log writes it. This holds for names without
            // underscores, which JNI encodes as _1.
            std::string method = symbol.substr(symbol.find('_') + 1);
            std::ranges::replace(method, '_', '.');
            // The spaces keep a name from being found inside a longer one.
            EXPECT_NE(linked.find(" " + method + " "), linked.npos) << symbol << " was never called.";
            ++count;
        }
        // Without this a filter that matches no symbol would pass unnoticed.
        EXPECT_GT(count, 0);
    }

    static bool drivesTheGame(const std::string& symbol) { return symbol.starts_with("Java_org_engine_cpp_Engine_"); }

    /// How the plain player wins the level, a line for each tap: the frames before it, and its place in pixels.
    std::string recordTaps() {
        const engine::View& view = *engine::Director::get().getView();
        wait(1);
        Vellora::GameController& game = *Vellora::GameDirector::create()->getController();
        constexpr int Patience = 90;  // frames, enough for any flight
        std::string taps;
        // Waits before the first tap and after each one, so a place is chosen when the board is at
        // rest. It ends when nextTap has no place to offer.
        for (frames(Patience); const auto place = tests::nextTap(game); frames(Patience)) {
            // Taps are written in pixels from the top, while places count from the bottom: with a
            // frame 2080 high and a scale of 1, y = 80 becomes 2000.
            taps += base::format("%d %f %f\n", Patience, place->x * view.getScaleX(),
                                 view.getFrameSize().height - place->y * view.getScaleY());
            tap(*place);
        }
        return taps;
    }
};

TEST_F(JavaTest, AJavaProgramWinsTheFirstLevel) {
    // The same player twice: one shows where to tap, the other is Java's.
    const std::string taps = folder() + "/taps", saved = folder() + "/files", copy = folder() + "/copy";
    start([] {});
    // The files are copied before the level is played and put back afterwards, so Java's player
    // begins where the recorded one did. Otherwise it would find the level already won.
    fs::copy(saved, copy, fs::copy_options::recursive);
    start([&] { base::replaceFile(taps, recordTaps()); });
    fs::remove_all(saved);
    fs::rename(copy, saved);

    const std::string announced = folder() + "/announced/";
    base::replaceFile(announced + "early.txt", "found");
    const std::string output =
        runJava("Play", variable("GAME"), word(announced) + word(taps) + word(variable("JAVA_SDL")));
    EXPECT_THAT(output, HasSubstr("main: startUpHook"));
    expectEntriesCalled(drivesTheGame);

    // Starts the game once more, on the files that the Java process left: level 2 shows that its
    // win was saved.
    start([] {
        EXPECT_EQ(WL::WareloomSystem::getInstance()->getUserData()->getLevel(), 2);
        EXPECT_EQ(engine::Files::get().readText("early.txt"), "found") << "the announced folder is kept";
    });
}

TEST_F(JavaTest, AProcessMayEndInALevel) {
    const std::string output = runJava("Leave", variable("GAME"), "");
    EXPECT_THAT(output, AllOf(HasSubstr("/no/assets"), HasSubstr("/proc/none")));
}

TEST_F(JavaTest, AThreadAsksForHouseAdsWhileTheyArrive) {
    servers::Servers servers(folder() + "/servers", {"offers=on"});
    servers.route(servers::HouseAdListPattern, [&](const servers::Request& request) {
        const json::Value wanted = servers::houseAdRecord(request)["DeviceID"];
        // What the start asks changes nothing, however late it is answered.
        if (wanted == "device of Java") return servers::Reply{R"({"status": 0})"};
        json::List items = servers::sampleHouseAds(servers);
        // The device's id doubles as the wanted ad's, so asking as 72 leaves just the item whose
        // adsId is 72.
        std::erase_if(items, [&](const json::Value& item) { return item["adsId"] != wanted; });
        return servers::houseAdList(items);
    });
    ASSERT_TRUE(servers.writeContent(engine::builtAssetsFolder(), folder() + "/copy"));

    runJava("AskForAds", variable("GAME"), " 7001 71 72 73 71 72 73 71 72 73", folder() + "/copy");
    // Each of the three ids is asked for three times, yet three archives are fetched in all and
    // not nine.
    EXPECT_EQ(servers.requests(servers::HouseAdArchivePattern).size(), 3u);
}

TEST_F(JavaTest, EveryMethodAndEveryEntryIsCrossed) {
    std::string classes;
    for (const auto& entry : fs::recursive_directory_iterator(variable("JAVA_HOST"))) {
        if (entry.path().extension() != ".java") continue;
        // The path below the host's folder gives the class: a/B.java becomes a.B.
        std::string name = entry.path().lexically_relative(variable("JAVA_HOST")).replace_extension();
        std::ranges::replace(name, '/', '.');
        classes += word(name);
    }
    runJava("Cross", variable("GAME_WITH_CROSSINGS"), classes);
    expectEntriesCalled(std::not_fn(drivesTheGame));
}

}  // namespace
