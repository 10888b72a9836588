#include "levels/making/Check.h"

#include "deruvo/controllers/screens/TutorialConfig.h"
#include "deruvo/data/GlobalConfig.h"
#include "levels/making/LevelText.h"
#include "levels/playing/Player.h"
#include "levels/table/Table.h"

namespace levels {

using Vellora::LevelData;

namespace {

/// A level can be finished exactly when every colour has as many gems as cells, within each block.
std::string findImbalance(const LevelData& level) {
    std::map<std::pair<int, int>, int> surplus;  // By block and colour.
    for (const auto& cell : level.cells) {
        const int block = level.playMode == "Sequential" ? cell.blockId : 0;
        if (cell.cellColor >= 0) --surplus[{block, cell.cellColor}];
        if (cell.gemColor >= 0) ++surplus[{block, cell.gemColor}];
    }
    for (const auto& [place, count] : surplus) {
        if (count == 0) continue;
        std::string text = std::to_string(std::abs(count)) + (count > 0 ? " too many " : " too few ") + "gems of ";
        text += colorLetters[size_t(place.second)];
        return place.first ? text + " in block " + std::to_string(place.first) : text;
    }
    return {};
}

void play(Table& table, Verdict& verdict) {
    constexpr int patience = 5000;
    while (!table.isWon()) {
        const int index = nextTap(table.board());
        if (index < 0 || verdict.taps == patience) {
            verdict.problem = "stuck after " + std::to_string(verdict.taps) + " taps";
            return;
        }
        table.tap(index);
        ++verdict.taps;
    }
    if (verdict.taps == 0) verdict.problem = "solved from the start";
}

/// Does the tutorial's steps, if this is its level.
void playTutorial(Table& table, Verdict& verdict) {
    Vellora::TutorialConfig tutorial;
    tutorial.read(Vellora::GlobalConfig::tutorialConfigFileName);
    if (verdict.id != tutorial.triggerLevel) return;
    table.enter(verdict.id);
    int number = 0;
    for (const auto& step : tutorial.steps) {
        if (step.type == Vellora::TutorialStepConfig::Plain) return;  // What follows is up to the player.
        ++number;
        const int tap = findTap(step, table.board());
        if (tap < 0) {
            verdict.problem = "step " + std::to_string(number) + " of the tutorial can't be done";
            return;
        }
        table.tap(tap);
    }
}

Verdict judge(Table& table, int id, const std::string& name) {
    Verdict verdict{.id = id, .name = name};
    if (!table.enter(id)) {
        verdict.problem = "can't be read back";
        return verdict;
    }
    const LevelData& level = table.level();
    verdict.rows = level.rows;
    verdict.columns = level.columns;
    std::set<int> colors;
    for (const auto& cell : level.cells)
        if (cell.cellColor >= 0) colors.insert(cell.cellColor);
    verdict.colors = int(colors.size());
    verdict.problem = findImbalance(level);
    if (verdict.problem.empty()) play(table, verdict);
    if (verdict.problem.empty()) playTutorial(table, verdict);
    return verdict;
}

}  // namespace

std::vector<Verdict> checkLevels(const LevelSet& set) {
    auto before = Vellora::Outside::install(std::make_unique<FilesInMemory>(set.files));
    std::vector<Verdict> verdicts;
    {
        Table table;
        for (const auto& [id, name] : set.names) verdicts.push_back(judge(table, id, name));
    }
    Vellora::Outside::install(std::move(before));
    std::sort(verdicts.begin(), verdicts.end(), [](const Verdict& a, const Verdict& b) {
        return std::pair(a.id < 0, std::abs(a.id)) < std::pair(b.id < 0, std::abs(b.id));
    });
    return verdicts;
}

}  // namespace levels
