#pragma once

/// Music, sounds and vibration can be switched in several places. The sound facade keeps the switches; from now on each
/// change, whoever made it, reaches the player's data, the vibrator, the sounds of files and the scripts of all scenes.
void shareSwitches();
