#pragma once

#include <csignal>

#include <sys/resource.h>

/// While it lives, no file that this process writes grows beyond so many bytes.
class FullDisk {
public:
    explicit FullDisk(rlim_t bytes) {
        getrlimit(RLIMIT_FSIZE, &_before);
        const rlimit full{bytes, _before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_before);
        std::signal(SIGXFSZ, _usual);
    }
    FullDisk(const FullDisk&) = delete;

private:
    rlimit _before{};
    void (*_usual)(int) = std::signal(SIGXFSZ, SIG_IGN);
};
