#include "engine/stage/Program.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <iterator>
#include <sstream>

#include <fcntl.h>
#include <sys/file.h>

#include "base/Numbers.h"
#include "engine/drawing/Unseen.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "engine/stage/Run.h"
#include "engine/stage/Steps.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

constexpr char usage[] = R"(  --size WxH         the window, in pixels
  --safe-area W,H    parts of it that nothing covers, such as 1,0.95
  --data DIR         holds the writable folder and, beside it, the built-in settings
  --content DIR      the folder that "assets/" stands for
  --offscreen        without a window, as fast as it can, each frame taking the same time
  --steps FILE       plays a file of steps, then ends; with 1 when a step failed
  --seconds N        ends after so much time
  --picture FILE     leaves a picture of the end
)";

std::vector<std::string> ownArguments;

struct Options {
    std::string data, content = builtAssetsFolder(), steps, picture;
    double seconds = 0;
};

Size toSize(const std::string& text) {
    const size_t middle = text.find_first_of("x,");
    const std::string second = middle == std::string::npos ? text : text.substr(middle + 1);
    return {float(base::leadingNumber(text)), float(base::leadingNumber(second))};
}

std::string absolute(const std::string& path) {
    std::error_code ignored;
    return fs::absolute(path, ignored).string();
}

std::string usualDataFolder() {
    const char* home = std::getenv("HOME");
    return std::string(home ? home : "/tmp") + "/.local/share/gem-puzzle";
}

bool lists(const std::string& ownUsage, const std::string& option) {
    std::istringstream words(ownUsage);
    const std::istream_iterator<std::string> begin(words), end;
    return std::find(begin, end, option) != end;
}

/// False, with one line, for an option that nobody knows or that lacks its value.
bool read(int argc, char** argv, const std::string& ownUsage, Options& options) {
    for (int i = 1; i < argc; ++i) {
        const std::string name = argv[i];
        if (name == "--offscreen") {
            View::setup().offscreen = true;
            continue;
        }
        std::string* path = name == "--data"      ? &options.data
                            : name == "--content" ? &options.content
                            : name == "--steps"   ? &options.steps
                            : name == "--picture" ? &options.picture
                                                  : nullptr;
        const bool known = path || name == "--size" || name == "--safe-area" || name == "--seconds";
        if (!known) {
            if (name.starts_with("--") && !lists(ownUsage, name)) {
                std::fprintf(stderr, "There is no option %s; --help lists them.\n", name.c_str());
                return false;
            }
            ownArguments.push_back(name);
            continue;
        }
        if (++i == argc) {
            std::fprintf(stderr, "%s needs a value.\n", name.c_str());
            return false;
        }
        if (path) *path = absolute(argv[i]);
        if (name == "--size") View::setup().size = toSize(argv[i]);
        if (name == "--safe-area") View::setup().safeArea = toSize(argv[i]);
        if (name == "--seconds") options.seconds = base::leadingNumber(argv[i]);
    }
    const Size size = View::setup().size;
    if (size.width < 1 || size.height < 1)
        std::fprintf(stderr, "--size needs a width and a height, such as 540x1040.\n");
    return size.width >= 1 && size.height >= 1;
}

/// Two games on one saved game would damage it. The lock is the process's own and ends with it, however it ends; a
/// folder that can't be locked is played in all the same.
bool takeDataFolder() {
    const int folder = open(".", O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0 || flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
    std::error_code ignored;
    std::fprintf(stderr, "Another game runs with the folder %s; --data names another one.\n",
                 fs::current_path(ignored).c_str());
    return false;
}

int play(const Options& options, const std::function<std::string()>& ownPlay) {
    Steps steps;
    std::string failure;
    if (!ownPlay) isScreenUnseen = View::setup().offscreen;
    if (ownPlay) {
        failure = ownPlay();
    } else if (!options.steps.empty()) {
        failure = steps.playFile(options.steps);
    } else if (options.seconds > 0) {
        steps.wait(float(options.seconds));
    } else {
        while (!Director::get().isEnding()) Director::get().playFrame();
    }
    if (failure.empty() && !options.picture.empty()) failure = steps.picture(options.picture);
    if (!failure.empty()) std::fprintf(stderr, "%s\n", failure.c_str());
    return failure.empty() ? 0 : 1;
}

}  // namespace

const std::vector<std::string>& programArguments() {
    return ownArguments;
}

std::string builtAssetsFolder() {
    if (const char* folder = std::getenv("ASSETS")) return folder;
    std::error_code ignored;
    return (fs::read_symlink("/proc/self/exe", ignored).parent_path().parent_path() / "assets").string();
}

int runProgram(int argc, char** argv, const std::string& ownUsage,
               const std::function<std::unique_ptr<Application>()>& makeApplication,
               const std::function<std::string()>& ownPlay) {
    if (std::find(argv, argv + argc, std::string_view("--help")) != argv + argc)
        return std::fputs((ownUsage + usage).c_str(), stdout) < 0;
    Options options;
    if (!read(argc, argv, ownUsage, options)) return 2;
    if (!Run::prepare(options.data.empty() ? usualDataFolder() : options.data, options.content)) return 1;
    if (!takeDataFolder()) return 1;
    const Run run(makeApplication());
    return run.isLaunched() ? play(options, ownPlay) : 1;
}

}  // namespace engine
