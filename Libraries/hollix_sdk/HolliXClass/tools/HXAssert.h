#pragma once

#include <string>

enum AssertLevel : int { AssertSilent = 0, AssertDialog = 1 };

/// The title of the dialog below.
extern const char* kDialogTitle;

/// Says what should hold, and does nothing either way.
inline void HXASSERT(bool condition, const std::string& message) {}

/// For a build that is put together wrongly. With `AssertDialog`, the phone shows the message of a condition that
/// fails, with one button that ends the game. The caller goes on meanwhile.
void HXASSERT(bool condition, const std::string& message, AssertLevel level);
