#include "Support/KillSwitch/KillSwitch.h"

#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdio>

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

std::atomic<int> changesLeft = 0;

}  // namespace

void countChange() {
    if (changesLeft > 0 && --changesLeft == 0) raise(SIGKILL);
}

void killAt(int change) {
    changesLeft = change;
}

std::string brokenTarget;

// These stand before the system's own functions, for the program and for the libraries that it uses.
#define COUNTED extern "C" __attribute__((visibility("default"))) int

COUNTED rename(const char* from, const char* to) noexcept {
    countChange();
    if (brokenTarget == to) return errno = EIO, -1;
    return int(syscall(SYS_renameat, AT_FDCWD, from, AT_FDCWD, to));
}

COUNTED mkdir(const char* path, mode_t mode) noexcept {
    countChange();
    return int(syscall(SYS_mkdirat, AT_FDCWD, path, mode));
}

COUNTED unlink(const char* path) noexcept {
    countChange();
    return int(syscall(SYS_unlinkat, AT_FDCWD, path, 0));
}

COUNTED unlinkat(int folder, const char* path, int flags) noexcept {
    countChange();
    return int(syscall(SYS_unlinkat, folder, path, flags));
}

// A killed process loses nothing that it wrote, so nobody has to wait for the disk.
COUNTED fsync(int) {
    return 0;
}
COUNTED fdatasync(int) {
    return 0;
}

bool runApart(const std::function<void()>& work) {
    std::fflush(nullptr);
    const pid_t child = fork();
    if (child == 0) {
        work();
        killAt(0);
        std::fflush(nullptr);
        _exit(testing::Test::HasFailure());
    }
    int status = 0;
    waitpid(child, &status, 0);
    if (!WIFEXITED(status)) return false;
    EXPECT_EQ(WEXITSTATUS(status), 0) << "Checks in another process have failed.";
    return true;
}
