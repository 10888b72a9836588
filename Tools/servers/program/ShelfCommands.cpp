/*
 * Turns the words of a command line into one call on the shelf, with results on stdout, failures
 * on stderr, and 0 or 1 as exit code.
 */
#include "ShelfCommands.h"

#include <cstdio>

namespace {

int fail(const std::string& reason) {
    std::fprintf(stderr, "%s\n", reason.c_str());
    return 1;
}

}  // namespace

std::optional<int> runShelfCommand(std::vector<std::string> words, const servers::Shelf& shelf,
                                   const std::string& assets) {
    // Taken out before the words are counted, so "--zip" may stand anywhere among them.
    const bool isZipped = std::erase(words, "--zip") > 0;
    if (words.size() == 3 && words[0] == "patch") {
        const std::string &name = words[1], &folder = words[2];
        if (folder == "--off") return shelf.switchOff(name) ? 0 : fail("Could not switch " + name + " off.");
        const auto changes = shelf.addVersion(name, folder, {assets, isZipped});
        if (!changes)
            return fail("Could not put " + folder + " on the shelf. It must be there, and \"" + name +
                        "\" the name of a folder.");
        // An empty text is a success: the version was added, with the same files as the one
        // before.
        std::fputs(changes->empty() ? "changes nothing\n" : changes->c_str(), stdout);
        return 0;
    }
    if (words.size() == 5 && words[0] == "set") {
        const bool isAdded = shelf.addSet(words[1], words[2], words[3], words[4]);
        return isAdded
                   ? 0
                   : fail("Could not add " + words[1] + ". It needs an id of its own, and a value that fits its type.");
    }
    // A wrong number of words ends here as well, as do no words at all, with which the caller
    // starts the servers.
    return std::nullopt;
}
