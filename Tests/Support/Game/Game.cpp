#include "Support/Game/Game.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include <fontconfig/fontconfig.h>
#include <sys/wait.h>
#include <unistd.h>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

#include "JigsawGame/JigsawGameController.h"
#include "Support/Game/NextTap.h"
#include "base/Busy.h"
#include "base/Chance.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "config/VornABTest.h"
#include "deruvo/flow/GameDirector.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "engine/drawing/Unseen.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/nodes/ShowsText.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "engine/stage/Lockstep.h"
#include "engine/stage/Program.h"
#include "events/ActivityManager.h"
#include "host/Phone.h"
#include "local_storage/spaces/DataSave.h"
#include "player/wlUserData.h"
#include "servers/Servers.h"
#include "start/AppDelegate.h"

using engine::Steps;

namespace {

/// A test plays on the same day whenever it runs: from noon of 4 March 2026, UTC, each start a little later.
constexpr double FirstStart = 1772625600, BetweenStarts = 5;
double nextStart = FirstStart;

constexpr char PhoneOptions[] = "--ads --cloud --host --priced";

std::string makeFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "game-XXXXXX").string();
    return mkdtemp(name.data()) ? name : std::string();
}

void waitForWork() {
    constexpr double Patience = 100;
    if (base::Busy::waitUntilIdle(Patience)) return;
    ADD_FAILURE() << "A worker or a request has not come to an end.";
    engine::Director::get().end();
}

/// The font library forgets a few bytes as it reads its settings. It does so here, unseen: else each process of a test
/// searches all debug information for who it was, which takes a quarter of its time.
void readFontSettings() {
#ifdef __SANITIZE_ADDRESS__
    const __lsan::ScopedDisabler unseen;
    FcInit();
#endif
}

void inNewProcess(const std::function<int()>& work) {
    readFontSettings();
    std::fflush(nullptr);
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) std::exit(work());
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << "The game ended with " << status << ".";
}

int runProgram(std::vector<std::string> words, const std::function<std::unique_ptr<engine::Application>()>& make,
               const std::function<void()>& story) {
    std::vector<char*> pointers;
    for (std::string& word : words) pointers.push_back(word.data());
    const auto play = [&] {
        story();
        return std::string();
    };
    return engine::runProgram(int(pointers.size()), pointers.data(), PhoneOptions, make, play);
}

/// The part of a launch after which settings and files can be written.
struct SavedData : engine::Application {
    bool applicationDidFinishLaunching() override {
        engine::Files::get().addSearchPath("bin", true);
        return DataSave::getInstance();
    }
};

}  // namespace

Game::Game() : _folder(makeFolder()) {
    nextStart = FirstStart;
}

Game::~Game() {
    std::error_code ignored;
    std::filesystem::remove_all(_folder, ignored);
}

void Game::prepareEvents() {
    ActivityManager::getInstance()->switchOnOnly({});
}

void Game::setHost(const std::string& name, const std::string& value) {
    if (_isRunning)
        desktop::Phone::get().settings().set(name, value);
    else
        addArguments({"--host", name + "=" + value});
}

void Game::addArguments(const std::vector<std::string>& arguments) {
    _arguments.insert(_arguments.end(), arguments.begin(), arguments.end());
}

void Game::useServers(std::function<void(servers::Servers&)> prepare) {
    _prepareServers = prepare ? std::move(prepare) : [](servers::Servers&) {};
}

void Game::beginAt(int level) {
    store([=] {
        WL::wlUserData player;
        player.setLevel(level);
        player.saveDataNoDelay();
    });
}

void Game::store(const std::function<void()>& change) {
    inNewProcess([&] {
        const auto makeApplication = [] {
            base::clock::step(nextStart);
            desktop::Phone::install();
            return std::make_unique<SavedData>();
        };
        return runProgram(arguments(_assets), makeApplication, change) || HasFailure();
    });
}

void Game::start(const std::function<void()>& story) {
    inNewProcess([&] { return run(story); });
    nextStart += BetweenStarts;
}

/// Answers the folder of the assets that name them.
std::string Game::startServers() {
    _servers = std::make_unique<servers::Servers>(_folder + "/servers");
    _prepareServers(*_servers);
    const std::string assets = _servers->folder() + "assets";
    EXPECT_TRUE(_servers->writeContent(_assets, assets));
    return assets;
}

std::vector<std::string> Game::arguments(const std::string& assets) const {
    const std::string size = std::to_string(int(_window.width)) + "x" + std::to_string(int(_window.height));
    std::vector<std::string> all = {"game", "--offscreen", "--data", _folder, "--content", assets, "--size", size};
    all.insert(all.end(), {"--host", "networks=* fill=0"});  // no card comes, unless a test wants ads
    all.insert(all.end(), _arguments.begin(), _arguments.end());
    return all;
}

int Game::run(const std::function<void()>& story) {
    base::log::setHook([this](base::log::Priority priority, std::string_view tag, std::string_view line) {
        const std::lock_guard guard(_linesMutex);
        _lines.push_back(std::string(tag) + ": " + std::string(line));
        if (priority < base::log::Priority::Warning) return;
        _complaints.push_back(_lines.back());
        if (!_complaintsFile.empty()) std::ofstream(_complaintsFile, std::ios::app) << line << '\n';
    });
    base::chance::seed(1);
    engine::isScreenUnseen = true;
    VornABTest::setGroupOfNewPlayer(_group);
    const auto makeApplication = [this] {
        base::clock::step(nextStart);
        engine::beforePostedWork = waitForWork;
        logScriptErrors();
        desktop::Phone::install();
        _isRunning = true;
        engine::EventDispatcher::get().addCustomListener(
            engine::EventDispatcher::AfterDraw, [](auto*) { waitForWork(); }, 2);
        prepareEvents();
        auto application = std::make_unique<AppDelegate>();
        if (_beforeLaunch) _beforeLaunch();
        return application;
    };
    const int code = runProgram(arguments(_prepareServers ? startServers() : _assets), makeApplication, story);
    _servers.reset();
    base::log::setHook(nullptr);
    return code || HasFailure();
}

// ---- Verbs

void Game::wait(float seconds) {
    EXPECT_EQ(_steps.wait(seconds), "");
}

void Game::frames(int count) {
    for (int i = 0; i < count; ++i) engine::Director::get().playFrame();
}

void Game::settle() {
    // What is posted may post again before it gives anybody work.
    constexpr int QuietFrames = 3;
    for (int quiet = 0; quiet < QuietFrames && !engine::Director::get().isEnding();) {
        const uint64_t before = base::Busy::countSoFar();
        waitForWork();
        desktop::Phone::get().deliverWhatIsDue();
        engine::Director::get().runFrame();
        quiet = base::Busy::countSoFar() == before ? quiet + 1 : 0;
    }
}

void Game::stayAway(double seconds) {
    engine::Application::get()->enterBackground();
    base::clock::jump(seconds);
    engine::Application::get()->enterForeground();
}

void Game::tap(std::string_view name) {
    EXPECT_EQ(_steps.tap(name), "");
    constexpr int LongestDusk = 15;
    for (int i = 0; i < LongestDusk && sees("nightfall"); ++i) frames();
}

void Game::tap(engine::Vec2 place) {
    EXPECT_EQ(_steps.tap(place), "");
}

bool Game::sees(std::string_view name) {
    const engine::Node* node = Steps::find(name);
    return node && Steps::isShown(node);
}

bool Game::waitFor(std::string_view name, float seconds) {
    for (int i = 0; i < seconds * 60 && !sees(name); ++i) frames();
    return sees(name);
}

void Game::tapOnceThere(std::string_view name) {
    ASSERT_TRUE(waitFor(name)) << name;
    wait(0.8f);
    tap(name);
}

void Game::tapWhatComes(const std::vector<std::string>& buttons) {
    constexpr int Patience = 6, MostLooks = 120;
    int quiet = 0;
    for (int look = 0; look < MostLooks && quiet < Patience; ++look) {
        const auto button = std::ranges::find_if(buttons, [&](const std::string& name) { return sees(name); });
        wait(0.5f);
        quiet = button == buttons.end() ? quiet + 1 : 0;
        if (quiet == 0 && sees(*button)) _steps.tap(*button);
    }
    EXPECT_EQ(quiet, Patience) << "A button stays.";
}

std::string Game::text(std::string_view name) {
    const auto* label = dynamic_cast<const engine::ShowsText*>(Steps::find(name));
    return label ? label->getString() : "(no " + std::string(name) + ")";
}

void Game::picture(const std::string& file) {
    EXPECT_EQ(_steps.picture(file), "");
}

int Game::playOn(int taps) {
    Vellora::GameController& game = *Vellora::GameDirector::create()->getController();
    int done = 0;
    for (int quiet = 0; done < taps && quiet < 600 && !game.isGameEnded(); ++quiet) {
        if (const auto place = tests::nextTap(game)) {
            tap(*place);
            ++done;
            quiet = 0;
        }
        frames();
    }
    return done;
}

std::string Game::gems() {
    const auto& game = *Vellora::GameDirector::create()->getController();
    std::string text;
    for (const int color : Vellora::getBoardOf(game.getModel())->getGridData())
        text += color < 0 ? "." : std::to_string(color);
    return text;
}

void Game::winLevel() {
    playOn();
    tapOnceThere("next");
    EXPECT_TRUE(waitFor("play")) << "The map has not come.";
    wait(1);
    waitForJigsaw();
}

void Game::waitForJigsaw() {
    const JigsawGameController& jigsaw = *JigsawGameController::getInstance();
    for (int i = 0; i < 10 * 60 && jigsaw.holdsMap(); ++i) frames();
    EXPECT_FALSE(jigsaw.holdsMap()) << "The map stays locked.";
}

std::string Game::takeReports() {
    const std::lock_guard guard(_linesMutex);
    std::string reports;
    for (; _reported < _lines.size(); ++_reported) {
        const std::string& line = _lines[_reported];
        if (!line.starts_with("sdk: level") && !line.starts_with("ad: ")) continue;
        const size_t begin = line.find(": ") + 2;
        reports += (reports.empty() ? "" : ", ") + line.substr(begin, line.find(" in group") - begin);
    }
    return reports;
}

std::vector<std::string> Game::lines() const {
    const std::lock_guard guard(_linesMutex);
    return _lines;
}

std::vector<std::string> Game::complaints() const {
    const std::lock_guard guard(_linesMutex);
    return _complaints;
}

int Game::countLines(std::string_view part) const {
    return int(std::ranges::count_if(lines(), [&](const std::string& line) { return line.find(part) != line.npos; }));
}
