#pragma once

/// The favourites, which the game itself never starts: `./play event favorites`.
namespace eventplay {

/// Before the launch: a player with three of four cards, and their icon on the map.
void openFavorites();

// ---- From the middle of the map

void flyCoins();
void flyCard();
void flyPostcard();

}  // namespace eventplay
