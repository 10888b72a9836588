#pragma once

/// A custom event for tools: the player's data can be changed, and nothing shows it yet.
constexpr char BeforeFirstScreen[] = "appWillShowFirstScreen";

/// Brings up everything, step by step, then the first screen: the puzzle for a new player, else the load view. Files
/// and window are ready.
void wareloom_StartGame();

void wareloom_applicationDidEnterBackground();
void wareloom_applicationWillEnterForeground();
