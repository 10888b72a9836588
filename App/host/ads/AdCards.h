#pragma once

#include "host/ads/AdLook.h"

namespace desktop {

class CardView;

/// How the card of an ad was closed.
enum AdChoice : int { Cross, Collect };

// Both fill the screen, and run by the clock while the game behind them gets no time.

/// Its "cross" comes after 2 s.
void drawInterstitial(CardView& view, const Ad& ad);
/// A bar fills in 5 s; then its "cross" gives way to "Collect".
void drawVideo(CardView& view, const Ad& ad);

}  // namespace desktop
