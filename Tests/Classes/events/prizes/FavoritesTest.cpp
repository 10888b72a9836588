/*
 * Tests the favorites, postcards that open with the player's level, and the flights of coins and
 * cards to the map. The first test goes from the level table to the page and checks that closing
 * frees it; the second checks that flights come one after another and leave the map as it was.
 */
#include "Support/Events/Events.h"
#include "engine/pictures/TextureCache.h"
#include "events/FavoritesPlay.h"
#include "favorites/FavoritesSystem.h"
#include "features/SystemManager.h"
#include "main_view/CtlMainView.h"
#include "system/WareloomSystem.h"

using Favorites = Events;

TEST_F(Favorites, TheLevelSaysWhichCardsOpen) {
    open("favorites");
    start([&] {
        waitForMap();
        FavoritesSystem& favorites = *SystemManager::getInstance()->favorites;
        // A card covers 25 levels: 25 still gives card 0, 26 gives card 1 and 100 gives card 3.
        // Levels outside, such as -30 and 101, give card 0.
        for (const auto& [level, card] : {std::pair(-30, 0), {25, 0}, {26, 1}, {100, 3}, {101, 0}})
            EXPECT_EQ(favorites.getRuntime().conf.getFavoritesByLv(level).index, card) << level;
        EXPECT_EQ(FavoritesConf("").getFavoritesByLv(1).picName, "");

        WL::wlUserData& player = *WL::WareloomSystem::getInstance()->getUserData();
        player.setLevel(25);
        tap("favorites");
        EXPECT_TRUE(waitFor("locked", 1));
        // At level 50 card 1, for levels 26 to 50, is still shut and shows no large picture, while
        // card 0 opens.
        player.setLevel(50);
        tap("favorites");
        tapOnceThere("card1/paper");
        EXPECT_EQ(text("card1/levels"), "Levels 26 - 50");
        EXPECT_FALSE(sees("large"));
        tap("card0/paper");
        EXPECT_EQ(text("large/title"), "Home before dark");
        tapOnceThere("anywhere");
        tapOnceThere("postcards/close");
        waitForMap();
        EXPECT_FALSE(favorites.getRuntime().detailPage);
        // The large picture must leave the cache together with the page.
        EXPECT_FALSE(engine::TextureCache::get().getTextureForKey("favorites/cottage.png"));

        favorites.removeEntry();
        EXPECT_FALSE(engine::Steps::find("favorites"));
    });
}

TEST_F(Favorites, CoinsAndCardsFlyAndTheMapComesBack) {
    open("favorites");
    start([&] {
        waitForMap();
        eventplay::flyCoins();
        EXPECT_EQ(WL::WareloomSystem::getInstance()->getUserData()->getCoin(), 50);
        // The player owns the 50 coins at once, but the number on the map follows only after the
        // flight.
        EXPECT_EQ(coins(), 0);
        eventplay::flyCard();
        wait(3);
        EXPECT_EQ(coins(), 50);

        const engine::Node* home = engine::Steps::find("collection")->getParent();
        eventplay::flyPostcard();
        // The cover flies second and calls for another postcard when it is done, which makes three
        // cards to tap away.
        WL::mainView()->collectCoverV2(engine::Node::create(), eventplay::flyPostcard);
        for (int cards = 0; cards < 3; ++cards) {
            tapOnceThere("anywhere");
            EXPECT_FALSE(sees("play"));
            tap("anywhere");
            wait(3);
        }
        EXPECT_TRUE(sees("play"));
        EXPECT_FALSE(engine::Steps::find("flying_card"));
        // The button must be back under the parent it had before the flights.
        EXPECT_EQ(engine::Steps::find("collection")->getParent(), home);
    });
}
