#include "events/EventPlay.h"

#include <cstdio>
#include <filesystem>

#include "ActivityLib/Daily/DailyRounds.h"
#include "base/Busy.h"
#include "base/Clock.h"
#include "base/Numbers.h"
#include "config/GameConf.h"
#include "config/VornABTest.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/StoredTogether.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "engine/stage/Steps.h"
#include "events/ActivityManager.h"
#include "events/EventTable.h"
#include "events/FavoritesPlay.h"
#include "events/Wiring.h"
#include "map/MapUIController.h"
#include "puzzle/MetaGameController.h"
#include "start/StartGame.h"
#include "system/WareloomSystem.h"

#ifdef HAS_DEBUG_OVERLAY
#include <imgui.h>

#include "overlay/DebugOverlay.h"
#endif

namespace eventplay {

namespace {

constexpr int Group = 27;
constexpr char OpenJob[] = "win_first_level", Favorites[] = "favorites";
constexpr std::string_view WeekendEvents[] = {"island_treasure", "manor_cup", "darts"};

struct Verb {
    const char* name;
    std::string (*run)();
};
template <void (*Flight)()>
std::string fly() {
    Flight();
    return "";
}

constexpr Verb Verbs[] = {{"win", win},
                          {"lose", lose},
                          {"hour", hour},
                          {"day", day},
                          {"coins", fly<flyCoins>},
                          {"card", fly<flyCard>},
                          {"postcard", fly<flyPostcard>}};

WL::wlUserData& player() {
    return *WL::WareloomSystem::getInstance()->getUserData();
}

/// Nothing without the option; "" without its value.
std::optional<std::string> valueOf(const auto& words, std::string_view option) {
    auto found = std::ranges::find(words, option);
    if (found == words.end()) return std::nullopt;
    return ++found == words.end() ? "" : std::string(*found);
}

std::optional<double> readDate(const std::string& date) {
    std::tm fields{};
    fields.tm_hour = 12;
    const int count = std::sscanf(date.c_str(), "%4d-%2d-%2d%*1[ T]%2d:%2d", &fields.tm_year, &fields.tm_mon,
                                  &fields.tm_mday, &fields.tm_hour, &fields.tm_min);
    if (count < 3 || fields.tm_mon < 1 || fields.tm_mon > 12) return std::nullopt;
    fields.tm_year -= 1900;
    --fields.tm_mon;
    return base::clock::fromLocal(fields);
}

int levelOf(const EventRow& event) {
    if (event.name == "daily") {
        const auto rounds = actlib::readDailyRounds(GameConf::getInstance()->getDailyCfgFn());
        return rounds.empty() ? 1 : rounds.front().triLevel;
    }
    const vornutils::BaseConf file((GameConf::getInstance()->*event.file)().c_str());
    for (const char* key : {"activeLv", "active_lv"})
        if (file.hasConf("global", key)) return int(base::leadingInteger(file.getConf("global", key)));
    return 1;
}

void bringPlayerTo(int level) {
    if (player().getLevel() >= level) return;
    player().setLevel(level);
    const auto winOnMap = [](float) {
        if (!WL::mainView()) return;
        engine::Scheduler::get().unschedule(OpenJob, OpenJob);
        win();
    };
    engine::Scheduler::get().schedule(winOnMap, OpenJob, OpenJob, 0.f);
}

/// As if the player had left the map for a level and come back.
std::string playLevel(void (*finish)(int level)) {
    if (!WL::mainView() || MetaGameController::getInstance()->isMetaGameStarted()) return "The map isn't there.";
    events::mapHidden();
    finish(player().getLevel());
    MapUIController::getInstance()->refreshMeta();
    events::mapShown();
    return "";
}

std::string sleep(double seconds) {
    engine::Application::get()->enterBackground();
    base::clock::jump(seconds);
    engine::Application::get()->enterForeground();
    return "";
}

void addButtons() {
#ifdef HAS_DEBUG_OVERLAY
    engine::DebugOverlay::get().add("event", [] {
        ImGui::Begin("Event", nullptr, ImGuiWindowFlags_AlwaysAutoResize);
        for (const Verb& verb : Verbs) {
            if (ImGui::Button(verb.name)) verb.run();
            ImGui::SameLine();
        }
        ImGui::End();
    });
#endif
}

}  // namespace

// ---- Arguments

Arguments::Arguments(std::span<char*> words) : _words(words.begin(), words.end()) {
    const auto date = valueOf(words, "--at"), event = valueOf(words, "--event");
    if (date && !readDate(*date)) {
        _sound = false;
        std::fputs("--at needs a date such as 2026-03-04 or \"2026-03-04 18:30\".\n", stderr);
    } else if (event && !findEvent(*event) && *event != Favorites) {
        _sound = false;
        std::puts("The events, for ./play event NAME. F1 shows buttons that win, lose and let time pass.");
        for (const EventRow& row : eventTable()) std::printf("  %s\n", std::string(row.name).c_str());
        std::printf("  %s, with the steps coins, card and postcard\n", Favorites);
    } else if (event && !valueOf(words, "--data")) {
        _folder = std::filesystem::temp_directory_path() / "event-XXXXXX";
        _sound = mkdtemp(_folder.data()) != nullptr;
        _words.insert(_words.end(), {_option.data(), _folder.data()});
    }
}

Arguments::~Arguments() {
    std::error_code ignored;
    if (!_folder.empty()) std::filesystem::remove_all(_folder, ignored);
}

// ---- Before the launch

void prepare(const std::vector<std::string>& arguments) {
    for (const Verb& verb : Verbs) engine::Steps::addVerb(verb.name, [&verb](const auto&) { return verb.run(); });
    engine::Steps::addVerb("map", [](const auto&) { return waitUntilMapIsBuilt(); });
    const auto event = valueOf(arguments, "--event");
    setDate(valueOf(arguments, "--at").value_or(event ? usualDate(*event) : ""));
    if (!event) return;
    if (!valueOf(arguments, "--group")) VornABTest::setGroupOfNewPlayer(Group);
    open(*event);
    engine::EventDispatcher::get().addCustomListener(BeforeFirstScreen, [](auto*) { addButtons(); });
}

void open(const std::string& event) {
    ActivityManager::getInstance()->switchOnOnly({event});
    if (event == Favorites) return openFavorites();
    const EventRow* row = findEvent(event);
    if (!row) return;
    engine::EventDispatcher::get().addCustomListener(BeforeFirstScreen, [row](auto*) { bringPlayerTo(levelOf(*row)); });
}

std::string usualDate(const std::string& event) {
    return std::ranges::count(WeekendEvents, event) > 0 ? "2026-03-06" : "2026-03-04";
}

bool setDate(const std::string& date) {
    const auto time = readDate(date);
    if (time) base::clock::jump(*time - base::clock::wallSeconds());
    return time.has_value();
}

std::string waitUntilMapIsBuilt() {
    if (WL::mainView()) return "";
    for (int frame = 0; frame < 60 * 60 && !WL::mainView(); ++frame) {
        engine::Director::get().playFrame();
        base::Busy::waitUntilIdle(1);
    }
    engine::Director::get().playFrame();
    return WL::mainView() ? "" : "The map doesn't come.";
}

// ---- On the map

std::string win() {
    if (events::dailyLevelWon()) {
        MetaGameController::getInstance()->quitMetaGame(true);
        return "";
    }
    return playLevel([](int level) {
        const engine::StoredTogether together;
        player().setLevel(level + 1);
        player().saveDataNoDelay();
        events::levelWon(level);
    });
}

std::string lose() {
    return playLevel(events::levelLost);
}

std::string hour() {
    return sleep(3600);
}

std::string day() {
    const double now = std::floor(base::clock::wallSeconds());
    std::tm tomorrow = base::clock::toLocal(now);
    ++tomorrow.tm_mday;
    return sleep(base::clock::fromLocal(tomorrow) - now);
}

}  // namespace eventplay
