#include "Soak/Player.h"

#include <filesystem>

#include <sys/mman.h>

#include "Support/Sockets.h"
#include "base/Numbers.h"
#include "daily_sign_in/data/DataSerializeService.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDirector.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Settings.h"
#include "engine/stage/Director.h"
#include "engine/stage/Steps.h"
#include "events/DailyDelegateImpl.h"
#include "puzzle/LevelHost.h"
#include "puzzle/MetaGameController.h"

namespace {

constexpr size_t RememberedSteps = 60;

bool contains(const std::string& name, std::initializer_list<const char*> words) {
    return std::ranges::any_of(words, [&](const char* word) { return name.find(word) != name.npos; });
}

/// What leads out of a page is pressed late, and what leads into a level last.
int turnOf(const std::string& name) {
    if (name.ends_with("/go")) return 2;
    return contains(name,
                    {"close", "leave", "beside", "anywhere", "guanBi", "forfeit", "next", "home", "cross", "btnX"});
}

/// Two pages may give their ways out the same name, but not the same place.
std::string countedAs(const Pressable& button) {
    return turnOf(button.name) == 1 ? button.name + std::to_string(int(button.place.y)) : button.name;
}

Vellora::GameController& puzzle() {
    return *Vellora::GameDirector::create()->getController();
}

int daysInCalendar() {
    dsi_activity::DataSerializeService::Records calendars;
    dsi_activity::DataSerializeService().load(calendars);
    size_t days = 0;
    for (const auto& [id, calendar] : calendars)
        for (const auto& [month, won] : calendar.signInDays) days += won.size();
    return int(days);
}

/// What a kill in the middle of writing leaves, and a server that doesn't answer.
bool isExpected(const std::string& complaint) {
    return contains(complaint, {"the last record is torn", "hot update: The run has failed: Read"});
}

bool isPlaying() {
    return MetaGameController::getInstance()->isMetaGameStarted() && !puzzle().isGameEnded();
}

}  // namespace

/// Rings once in a start.
class Player::Alarm : public testing::EmptyTestEventListener {
public:
    explicit Alarm(Player& player) : _player(player) { testing::UnitTest::GetInstance()->listeners().Append(this); }
    ~Alarm() override { testing::UnitTest::GetInstance()->listeners().Release(this); }

private:
    void OnTestPartResult(const testing::TestPartResult& result) override {
        if (result.failed() && !std::exchange(_rang, true)) _player.tellFailure();
    }
    Player& _player;
    bool _rang = false;
};

Player::Player() {
    void* shared = mmap(nullptr, sizeof(Diary), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    _diary = new (shared) Diary;
    setHost("networks", Videos::Networks);
}

Player::~Player() {
    munmap(_diary, sizeof(Diary));
}

void Player::live(const std::function<void()>& story) {
    if (HasFailure()) return;
    start([&] {
        const Alarm alarm(*this);
        _purse.emplace();
        EXPECT_EQ(Purse::coins(), diary().coins) << "The end of the last start has changed them.";
        engine::EventDispatcher::get().addCustomListener(
            engine::EventDispatcher::AfterDraw, [this](auto*) { watch(); }, 3);
        if (_wrongDate) outliveWrongDate();
        story();
        EXPECT_TRUE(hasServers() || tests::countSockets() == 0) << "Somebody has tried to reach a server.";
        for (const std::string& complaint : complaints())
            if (!isExpected(complaint)) ADD_FAILURE() << complaint;
        for (const std::string& line : lines()) EXPECT_FALSE(WrongDate::tellsOfNegativeTime(line)) << line;
    });
    _wrongDate.reset();
}

void Player::prepareEvents() {
    Events::prepareEvents();
    if (_wrongDate) _wrongDate->begin();
}

void Player::outliveWrongDate() {
    comeToMap();
    playNextLevel();
    openEachIcon();
    WrongDate::end();
    wait(3);  // until an interstitial whose end was lost is given up
    comeToMap();
    WrongDate::expectNothingLocked();
}

void Player::tellFailure() {
    const std::string file = std::filesystem::temp_directory_path() / "soak.png";
    engine::Steps().picture(file);
    std::printf("A picture of it: %s\nBefore it:", file.c_str());
    for (const std::string& step : _done) std::printf(" %s", step.c_str());
    std::printf("\nIn reach:");
    for (const Pressable& button : inReach()) std::printf(" %s", button.name.c_str());
    std::printf("\n");
}

// ---- Fingers

void Player::press(const Pressable& button) {
    _done.push_back(button.name);
    if (_done.size() > RememberedSteps) _done.pop_front();
    ++_pressed[countedAs(button)];
    _purse->look();
    tap(button.place);
}

void Player::pressSomething() {
    if (_videos.keepPlayer()) return;
    const std::vector<Pressable> buttons = inReach();
    const auto rank = [this](const Pressable& button) {
        return std::pair(_pressed[countedAs(button)], turnOf(button.name));
    };
    const auto next = std::ranges::min_element(buttons, {}, rank);
    if (next != buttons.end()) press(*next);
}

// ---- Levels

/// In every frame.
void Player::watch() {
    constexpr unsigned FramesOfAContext = 997;
    if (engine::Director::get().getTotalFrames() % FramesOfAContext == 0) engine::Steps().loseContext();
    _purse->watch();
    _videos.watch();
    diary().coins = Purse::coins();
    const bool isWon = MetaGameController::getInstance()->isMetaGameStarted() && puzzle().isGameEnded();
    if (isPlaying()) _playsForCat = DailyDelegateImpl::getInstance()->isPlaying();
    if (std::exchange(_sawWin, isWon) || !isWon) return;
    if (!LevelHost::get().isDailyChallenge())
        ++diary().level;
    else if (!_playsForCat)
        ++diary().days;
}

void Player::playNextLevel() {
    tap("play");
    wait(1);
    ASSERT_TRUE(isPlaying()) << "The map's button is dead.";
    comeToMap();
}

// ---- The map

std::vector<Pressable> Player::iconsOnMap() const {
    std::vector<Pressable> buttons = inReach();
    const auto isLevelButton = [](const Pressable& button) { return button.name.ends_with("/play"); };
    if (std::ranges::none_of(buttons, isLevelButton)) return {};
    std::erase_if(buttons,
                  [&](const Pressable& button) { return isLevelButton(button) || button.name.ends_with("settings"); });
    return buttons;
}

void Player::comeToMap() {
    constexpr int Patience = 1200, Quiet = 4, LongestLevel = 400;
    int quiet = 0;
    for (int look = 0; look < Patience && quiet < Quiet; ++look) {
        wait(0.5f);  // before each look, so that no page opens behind the last one
        const auto buttons = inReach();
        const bool isFree = std::ranges::any_of(buttons, [](const auto& each) { return each.name.ends_with("/play"); });
        quiet = isFree ? quiet + 1 : 0;
        const bool hasPlayed = isPlaying() && !sees("host_card") && playOn(LongestLevel) < LongestLevel;
        if (!hasPlayed && quiet == 0) pressSomething();  // which also puts away a wand in hand
    }
    _pressed.clear();
    ASSERT_EQ(quiet, Quiet) << "The map doesn't give its buttons back.";
    compareMap();
}

void Player::compareMap() {
    EXPECT_EQ(text("play/number"), std::to_string(diary().level));
    const std::string picture = text("sill");  // as "Level 6 - 12"
    const int firstLevel = int(base::leadingInteger(picture.substr(std::min(picture.size(), picture.find(' ') + 1))));
    const int pieces = engine::Settings::get().getInt("JIGSAW_PROGRESS");
    EXPECT_EQ(diary().levelsBefore + firstLevel + pieces, diary().level) << picture;

    EXPECT_EQ(daysInCalendar(), diary().days);
    EXPECT_EQ(_purse->takeUnshown(), "") << "Coins that nobody was shown.";
    EXPECT_EQ(coins(), Purse::coins()) << "The counter lags behind.";
    std::printf("level %d, day %d, %d coins:", diary().level, diary().days, coins());
    for (const std::string& step : _done) std::printf(" %s", step.c_str());
    std::printf("\n");
    _done.clear();
}

void Player::openEachIcon() {
    std::set<std::string> opened;
    for (;;) {
        const std::vector<Pressable> icons = iconsOnMap();
        const auto next =
            std::ranges::find_if(icons, [&](const auto& icon) { return opened.insert(icon.name).second; });
        if (next == icons.end() || HasFatalFailure()) return;
        press(*next);
        wait(1);
        comeToMap();
    }
}
