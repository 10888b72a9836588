#include <cstdio>
#include <filesystem>

#include "Terminal.h"
#include "base/Log.h"
#include "base/SafeFile.h"
#include "levels/making/Check.h"
#include "levels/making/Scramble.h"

namespace {

const char* const usage =
    "levels play NUMBER                    plays a level in the terminal\n"
    "levels check                          plays every level and shows what it takes\n"
    "levels build FOLDER                   checks the levels and writes the game's files\n"
    "levels patch TEXTS FOLDER             the same with other texts for some levels; writes what differs\n"
    "levels scramble FILE SEED EXCHANGES   lays the gems of a level anew\n"
    "\n"
    "Levels are read from Content/levels, or from the folder given last as --from FOLDER.\n";

int check(const levels::LevelSet& set, bool showsAll) {
    int bad = 0;
    for (const auto& verdict : checkLevels(set)) {
        const bool isGood = verdict.problem.empty();
        bad += !isGood;
        if (isGood && !showsAll) continue;
        fprintf(isGood ? stdout : stderr, "%4d  %-16s %2d x %-2d  %d colours  %3d taps  %s\n", verdict.id,
                verdict.name.c_str(), verdict.columns, verdict.rows, verdict.colors, verdict.taps,
                isGood ? "won" : verdict.problem.c_str());
    }
    fputs(set.problems.c_str(), stderr);
    return bad || !set.problems.empty();
}

int build(const levels::LevelSet& set, const std::string& folder, const levels::GameFiles& packaged = {}) {
    if (check(set, false)) return 1;
    for (const auto& [name, text] : set.files) {
        if (packaged.contains(name) && packaged.at(name) == text) continue;
        // The lists stand for all files that are written with them, so only they are always new.
        if (packaged.empty() && !name.ends_with(".lvgroup") && base::readFile(folder + "/" + name) == text) continue;
        if (!base::replaceFile(folder + "/" + name, text)) {
            fprintf(stderr, "Can't write %s/%s\n", folder.c_str(), name.c_str());
            return 1;
        }
    }
    return 0;
}

int play(const levels::LevelSet& set, int number) {
    Vellora::Outside::install(std::make_unique<levels::FilesInMemory>(set.files));
    levels::Table table;
    if (!table.enter(number)) {
        fprintf(stderr, "There is no level %d.\n", number);
        return 1;
    }
    const int id = number < 0 ? number : table.level().levelId;
    return playInTerminal(table, set.names.at(id)) ? 0 : 1;
}

int scramble(const std::string& path, uint32_t seed, int exchanges) {
    std::string problem;
    auto level = levels::readLevelText(base::readFile(path).value_or(""), problem);
    if (!level) {
        fprintf(stderr, "%s: %s\n", path.c_str(), problem.c_str());
        return 1;
    }
    levels::scramble(*level, seed, exchanges);
    return base::replaceFile(path, writeLevelText(*level)) ? 0 : 1;
}

}  // namespace

int main(int count, char** values) {
    base::log::setLowest(base::log::Priority::Warning);
    std::vector<std::string> arguments(values + 1, values + count);
    std::string folder = "Content/levels";
    if (arguments.size() >= 2 && arguments[arguments.size() - 2] == "--from") {
        folder = arguments.back();
        arguments.resize(arguments.size() - 2);
    }
    const std::string verb = arguments.empty() ? "" : arguments[0];
    const auto number = [&](size_t i) { return std::atoi(arguments[i].c_str()); };

    if (verb == "scramble" && arguments.size() == 4) return scramble(arguments[1], uint32_t(number(2)), number(3));
    if (verb == "check" && arguments.size() == 1) return check(levels::makeGameFiles(folder), true);
    if (verb == "build" && arguments.size() == 2) return build(levels::makeGameFiles(folder), arguments[1]);
    if (verb == "patch" && arguments.size() == 3)
        return build(levels::makeGameFiles(folder, arguments[1]), arguments[2], levels::makeGameFiles(folder).files);
    if (verb == "play" && arguments.size() == 2 && number(1) != 0)
        return play(levels::makeGameFiles(folder), number(1));
    fputs(usage, stderr);
    return 2;
}
