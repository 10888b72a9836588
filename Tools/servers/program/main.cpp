// Runs the servers and prints what arrives, by themselves or for as long as a game runs beside them.

#include <csignal>
#include <cstdio>
#include <filesystem>

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "ShelfCommands.h"
#include "base/Numbers.h"
#include "servers/Servers.h"

namespace fs = std::filesystem;
using servers::Fault;

namespace {

constexpr char usage[] = R"(servers [OPTIONS] [--run PROGRAM ARGUMENTS...]
servers patch NAME FOLDER [--zip]   the folder becomes the next version of that patch
servers patch NAME --off            switches it off
servers set ID KEY TYPE VALUE       a stored setting for every player: int, bool, float or string
  --shelf DIR           where patches and sets lie
  --server NAME=VALUE   tells a service something, such as time_ahead=600
  --fault PATTERN=KIND  slow[:SECONDS], hang, fail[:STATUS], nonsense, endless or cut; the pattern * is every path
  --server-data DIR     where the services keep their files
  --content DIR         the assets, of which the game gets a copy that names these servers
  --run PROGRAM         starts it with that copy and all other arguments, and ends with it
)";

// `command` is the program to run with its arguments; `shelfCommand` gathers the words that no
// option claimed.
struct Options {
    std::vector<std::string> settings, command, shelfCommand;
    std::map<std::string, Fault> faults;
    std::string folder, assets, shelf;
};

bool addFault(const std::string& text, Options& options) {
    static const std::map<std::string, Fault::Kind> kinds = {{"slow", Fault::Slow},       {"hang", Fault::Hang},
                                                             {"fail", Fault::Fail},       {"nonsense", Fault::Nonsense},
                                                             {"endless", Fault::Endless}, {"cut", Fault::CutOff}};
    const size_t middle = text.rfind('='), colon = text.find(':', middle);
    const auto kind = middle == text.npos ? kinds.end() : kinds.find(text.substr(middle + 1, colon - middle - 1));
    if (kind == kinds.end()) return false;
    Fault& fault = options.faults[text.substr(0, middle)] = {kind->second};
    // The number goes into both fields, and the kind decides which one counts: `seconds` for
    // "slow:5", `status` for "fail:404". Without a colon the defaults of `Fault` stay.
    if (colon != text.npos) fault.status = int(fault.seconds = base::leadingNumber(text.substr(colon + 1)));
    return true;
}

std::optional<Options> read(const std::vector<std::string>& arguments) {
    // Two levels up from the program itself, so that the defaults don't depend on the working
    // directory: build/bin/servers finds build/assets.
    const fs::path build = fs::read_symlink("/proc/self/exe").parent_path().parent_path();
    Options options{.folder = build / "servers", .assets = build / "assets"};
    for (size_t i = 0; i < arguments.size(); ++i) {
        // On a match `i` moves on to the value, which the branches then read. An option that comes
        // last, without a value, isn't taken and falls through as a plain word.
        const auto takes = [&](const char* name) { return arguments[i] == name && i + 1 < arguments.size() && ++i; };
        if (takes("--server")) {
            options.settings.push_back(arguments[i]);
        } else if (takes("--fault")) {
            if (!addFault(arguments[i], options)) return std::nullopt;
        } else if (takes("--server-data")) {
            options.folder = fs::absolute(arguments[i]);
        } else if (takes("--shelf")) {
            options.shelf = fs::absolute(arguments[i]);
        } else if (takes("--content")) {
            options.assets = fs::absolute(arguments[i]);
        } else if (!options.command.empty() || takes("--run")) {
            // The options above are tried first, even behind "--run": "--run ./game --fault *=hang
            // --fast" sets the fault here and leaves "./game --fast" as the command.
            options.command.push_back(arguments[i]);
        } else {
            options.shelfCommand.push_back(arguments[i]);
        }
    }
    // Waits for the end of the loop, as "--server-data" may move the folder that this default lies
    // in.
    if (options.shelf.empty()) options.shelf = options.folder + "/shelf";
    options.settings.insert(options.settings.begin(), "shelf=" + options.shelf);
    return options;
}

/// The signals that end the wait. Blocked before any thread is started, they reach none but the one that waits.
sigset_t blockEndings() {
    sigset_t endings;
    sigemptyset(&endings);
    for (const int signal : {SIGINT, SIGTERM, SIGCHLD}) sigaddset(&endings, signal);
    sigprocmask(SIG_BLOCK, &endings, nullptr);
    return endings;
}

/// 0 when it can't be started.
pid_t spawn(std::vector<std::string> command) {
    std::vector<char*> words;
    // The pointers lead into `command`, this function's own copy, which lives until the spawn is
    // done.
    for (std::string& word : command) words.push_back(word.data());
    words.push_back(nullptr);
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    // Without this the child would inherit the blocked signals, and SIGINT or SIGTERM wouldn't end
    // it.
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSIGMASK);  // to none
    pid_t child = 0;
    // `posix_spawn` doesn't search PATH, so the first word has to be a path to the program.
    return posix_spawn(&child, words[0], nullptr, &attributes, words.data(), environ) == 0 ? child : 0;
}

int runBeside(std::vector<std::string> command, const std::string& content, const sigset_t& endings) {
    command.insert(command.end(), {"--content", content});
    const pid_t game = spawn(command);
    if (!game) return std::fprintf(stderr, "Could not start %s.\n", command[0].c_str()), 1;
    int signal = 0, status = 0;
    // Asks before each wait whether the game has ended. An end between the two isn't missed:
    // SIGCHLD is blocked and stays pending until `sigwait` takes it.
    while (waitpid(game, &status, WNOHANG) == 0) {
        // SIGINT and SIGTERM are handed on to the game, and the loop goes on until it has really
        // ended. SIGCHLD just leads to the next look.
        if (sigwait(&endings, &signal) == 0 && signal != SIGCHLD) kill(game, signal);
    }
    // A game that was ended by a signal has no exit code of its own and counts as 1.
    return WIFEXITED(status) ? WEXITSTATUS(status) : 1;
}

int runAlone(const std::string& content, const sigset_t& endings) {
    std::printf("A game reaches them with: ./play --content \"%s\"\n", content.c_str());
    int signal = 0;
    // `sigwait` returns 0 when a signal came, which makes an ordinary end exit code 0.
    return sigwait(&endings, &signal);
}

}  // namespace

int main(int argc, char** argv) {
    const std::optional<Options> options = read({argv + 1, argv + argc});
    if (options) {
        // Commands for the shelf are done before any server starts. They work on its folder alone.
        if (const auto code = runShelfCommand(options->shelfCommand, servers::Shelf(options->shelf), options->assets))
            return *code;
    }
    // Words left over here are no command, "--help" among them; on its own that one exits with 0,
    // other misuse with 2.
    if (!options || !options->shelfCommand.empty())
        return std::fputs(usage, stdout), argc == 2 && argv[1] == std::string("--help") ? 0 : 2;
    const sigset_t endings = blockEndings();
    // Into a pipe or file, stdout would otherwise hold lines back until its buffer is full.
    std::setvbuf(stdout, nullptr, _IOLBF, 0);

    servers::Servers servers(options->folder, options->settings);
    for (const auto& [pattern, fault] : options->faults) servers.setFault(pattern, fault);
    servers.arrivals.append([](const std::string& line) { std::printf("→ %s\n", line.c_str()); });
    // The process id keeps runs that share a data folder from using the same copy.
    const std::string content = servers.folder() + "content-" + std::to_string(getpid());
    // Has to follow the making of `servers`, as the copy names their address and the port is known
    // only then.
    if (!servers.writeContent(options->assets, content))
        return std::fprintf(stderr, "Could not copy the assets in %s.\n", options->assets.c_str()), 1;

    std::printf("The servers listen at %s.\n", servers.host().c_str());
    const int code =
        options->command.empty() ? runAlone(content, endings) : runBeside(options->command, content, endings);
    std::error_code ignored;
    // The game has ended by now and no longer needs the copy. A failure to remove it doesn't
    // change the exit code.
    fs::remove_all(content, ignored);
    return code;
}
