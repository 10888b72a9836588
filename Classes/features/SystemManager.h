#pragma once

#include <memory>

#include "daily_sign_in/DailySignInActivity.h"

class FavoritesSystem;

/// Holds two features of the map: favourites, and the calendar of daily challenges.
class SystemManager {
public:
    static SystemManager* getInstance();

    /// From `initDelegates` on. They have no cards, and the game never starts them.
    FavoritesSystem* favorites = nullptr;
    /// None until it has been read, and in a game without it.
    std::unique_ptr<dsi_activity::DailySignInActivity> dailySignIn;
    bool dailySignInLoaded = false;  ///< Reading has ended, whatever it brought.

    /// Begins to read the calendar.
    void initDelegates();
    /// Puts the calendar's icon on the map as soon as both are there. Again is harmless.
    void registerUIMods() { tryCreateDailySignInIcon(); }
    void tryCreateDailySignInIcon();
    /// Reads the calendar of another group.
    void rebuildDailySignInForABGroupChange();

private:
    void _initDailySignInAsync();

    int _loadGeneration = 0;  ///< Answers to earlier requests don't count.
};
