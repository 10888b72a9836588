#pragma once

/// Answers in the place of the phone's Java side, so that the game runs on a desktop.
void installDesktopHost();
