// The restart that follows a restored save.

#include "host/Restart.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include <unistd.h>

#include "base/Log.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "host/Phone.h"

namespace desktop {

namespace {

bool isAsked = false;
char** startArguments = nullptr;
/// The paths among the arguments count from here, and the program has moved into its data folder since.
std::filesystem::path startFolder;

void startAnew() {
    if (!isAsked) return;
    std::error_code problem;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", problem);
    std::filesystem::current_path(startFolder, problem);
    std::fflush(nullptr);
    close_range(STDERR_FILENO + 1, ~0u, CLOSE_RANGE_CLOEXEC);
    execv(program.c_str(), startArguments);
    std::perror("The game could not start anew");
}

void install(Phone& phone) {
    phone.answer(Platform, "restartApplication", [](int value) {
        base::log::info("host", "restart with %d", value);
        engine::Scheduler::get().runOnMainThread([] {
            isAsked = true;
            engine::Director::get().end();
        });
    });
}

const Service service("restart", install);

}  // namespace

/// What is registered first runs last, when all that the game has made has ended.
void allowRestart(std::span<char*> arguments) {
    if (std::ranges::count(arguments, std::string_view("--steps"))) return;
    std::error_code ignored;
    startFolder = std::filesystem::current_path(ignored);
    startArguments = arguments.data();
    std::atexit(startAnew);
}

}  // namespace desktop
