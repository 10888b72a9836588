#pragma once

#include <functional>
#include <string>

#include <gtest/gtest.h>

/// For tests that run inside a real Java VM, on the main thread of the started game.
namespace crossing {

/// What this thread has called in Java since it last asked, as "first(1, a); second()".
std::string takeCalls();

/// Calls once from a thread of the pool and once from this one. Java must hear that each time.
void expectCall(const std::string& heard, const std::function<void()>& call);

/// Returns when it is done. `host::call` reaches an entry from there as Java does: by its declaration in the host
/// class.
void onJavaThread(std::function<void()> work);

/// Lets the game do what was posted.
void frame();

}  // namespace crossing
