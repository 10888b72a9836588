#pragma once

#include <deque>
#include <map>
#include <optional>

#include "Soak/Purse.h"
#include "Soak/Reach.h"
#include "Soak/Videos.h"
#include "Soak/WrongDate.h"
#include "Support/Events/Events.h"

/// One player who has the whole game: all events, jigsaw and calendar, and ads that fill. Nothing but touches, time and
/// the phone's cards plays it.
///
/// Whenever the map is free, it has to agree with what the player has seen: levels won, pieces and coins.
class Player : public Events {
protected:
    Player();
    ~Player() override;

    /// What the player has seen. It outlives each start, however that ends.
    struct Diary {
        int level = 1, days = 0, coins = 0;  ///< The days are those won in the calendar.
        int levelsBefore = 0;                ///< Which brought no piece of the jigsaw, as the player was made later.
    };
    Diary& diary() { return *_diary; }

    /// The next start begins with it, and a night later it is right.
    void setWrongDate(std::optional<WrongDate> date) { _wrongDate = date; }
    /// One start of the game. The first failure leaves a picture and tells what was done before it.
    void live(const std::function<void()>& story);

    /// Puts the phone away within two seconds of a booster, a finished colour, a win or a claim, and the system ends
    /// the game there. The next start has to find what it finds if the player waits: the same is played twice.
    /// (PutAway.cpp)
    void bePutAway(unsigned seed);

    // ---- Inside a start

    /// Plays what has begun, answers all that shows, and comes back to a map whose buttons work.
    void comeToMap();
    void playNextLevel();
    /// Opens each icon on the map, and uses its page.
    void openEachIcon();

    std::vector<Pressable> iconsOnMap() const;
    void press(const Pressable& button);
    void tellFailure();

    void prepareEvents() override;

private:
    class Alarm;

    void doWhatTakesAMoment(unsigned seed);
    std::string comeBackAfter(unsigned seed, float moment);
    void outliveWrongDate();
    void watch();
    void pressSomething();
    void compareMap();

    Diary* _diary;
    std::optional<Purse> _purse;
    std::optional<WrongDate> _wrongDate;
    Videos _videos;
    bool _sawWin = false;
    bool _playsForCat = false;            ///< Its levels are daily ones, as those of the calendar.
    std::map<std::string, int> _pressed;  ///< Since the map was free.
    std::deque<std::string> _done;        ///< The last steps.
};
