#pragma once

#include <functional>

/// How levels and the map reach the events. A map without anchors for their icons makes all of it do nothing.
namespace events {

// ---- Numbered levels. Daily challenges are not reported, and neither is going home.

/// After the raised level has been saved.
void levelWon(int level);
/// A restart counts as one.
void levelLost(int level);
/// For a challenge. True when the cat's daily task had asked for it; then it is nobody else's.
bool dailyLevelWon();

// ---- The map

/// From the next frame on it counts as entered. The events' pass starts once nothing stands in its way.
void mapShown();
/// Ends the pass. Pages that are owed wait for the next one.
void mapHidden();
bool isMapEntered();
/// Whether a pass is running or still to come.
bool isMapBusy();

/// No pass starts until the answer has been called or dropped. Pages that cover the map are waited for anyway.
std::function<void()> hold();

}  // namespace events
