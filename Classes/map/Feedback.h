#pragma once

/// What a press is answered with.
namespace feedback {

void sound(const char* event);
void vibrate();
/// Both.
void click();

}  // namespace feedback
