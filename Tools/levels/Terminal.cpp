#include "Terminal.h"

#include <iostream>
#include <sstream>

#include <unistd.h>

#include "levels/making/LevelText.h"
#include "levels/playing/Player.h"

using Vellora::BoardModel;
using Vellora::PieceState;

namespace {

struct Rgb {
    int r, g, b;
};

/// The colours of the gems, in the order of their letters.
constexpr Rgb paints[] = {{90, 90, 90},    {224, 49, 68},  {47, 168, 99}, {52, 104, 222}, {246, 203, 62},
                          {240, 130, 172}, {242, 136, 43}, {122, 79, 54}, {92, 205, 216}};

const char* const help =
    "Tap a gem or a cell with its row and column, a slot of the strip with s and its number.\n"
    "Rows and columns count from 0, from the lower left. Also: hint, quit.\n";

std::string background(Rgb c) {
    return "\033[48;2;" + std::to_string(c.r) + ";" + std::to_string(c.g) + ";" + std::to_string(c.b) + "m";
}

/// A cell in the colour that it wants, with its gem's letter. Gems in place are capitals, held ones stand in brackets.
std::string drawCell(const BoardModel& board, int index, bool hasColors) {
    const int wanted = board.isBoardIndex(index) ? board.getCellColor(index) : 0;
    const int gem = board.getGemColor(index);
    if (wanted < 0 && gem < 0) return "   ";
    const auto state = board.getCell(index).state;
    std::string letter = gem < 0 ? "." : std::string(1, levels::colorLetters[size_t(gem)]);
    if (state != PieceState::Correct) letter[0] = char(std::tolower(letter[0]));
    const std::string text = state == PieceState::Selected ? "[" + letter + "]" : " " + letter + " ";
    if (!hasColors) return text;
    const std::string ink = state == PieceState::Correct ? "\033[38;2;255;255;255m" : "\033[1;38;2;20;20;30m";
    return background(paints[wanted]) + ink + text + "\033[0m";
}

std::string drawLine(const std::string& label, const BoardModel& board, int first, int count, bool hasColors) {
    std::string line = label;
    for (int i = first; i < first + count; ++i) line += drawCell(board, i, hasColors);
    return line + "\n";
}

std::string numbers(int count) {
    std::string line = "    ";
    for (int i = 0; i < count; ++i) line += (i < 10 ? " " : "") + std::to_string(i) + " ";
    return line + "\n";
}

std::string drawBoard(const BoardModel& board, bool hasColors) {
    std::string text;
    char label[16];
    for (int row = board.getRows() - 1; row >= 0; --row) {
        snprintf(label, sizeof label, " %2d ", row);
        text += drawLine(label, board, row * board.getCols(), board.getCols(), hasColors);
    }
    text += numbers(board.getCols()) + "\n";
    for (int slot = 0; slot < board.getSlotCapacity(); slot += Vellora::SlotsPerRow)
        text += drawLine("  s ", board, board.getSlotIndex(slot),
                         std::min(Vellora::SlotsPerRow, board.getSlotCapacity() - slot), hasColors);
    return text + numbers(Vellora::SlotsPerRow);
}

/// What a line names, or -1.
int readIndex(const BoardModel& board, const std::string& line) {
    std::istringstream words(line);
    int row = -1;
    int column = -1;
    if (line.starts_with("s")) {
        words.ignore(1);
        return words >> row ? board.getSlotIndex(row) : board.getSlotIndex(0);
    }
    return words >> row >> column ? board.rowColToIndex(row, column) : -1;
}

std::string nameOf(const BoardModel& board, int index) {
    if (board.isSlotIndex(index)) return "s " + std::to_string(board.getSlotPosition(index));
    return std::to_string(board.indexToRow(index)) + " " + std::to_string(board.indexToCol(index));
}

}  // namespace

bool playInTerminal(levels::Table& table, const std::string& title) {
    const bool hasColors = isatty(STDOUT_FILENO);
    std::cout << title << "\n" << help;
    int taps = 0;
    for (std::string line;;) {
        std::cout << "\n" << drawBoard(table.board(), hasColors);
        if (table.isWon()) {
            std::cout << "\nWon with " << taps << " taps.\n";
            return true;
        }
        std::cout << "> " << std::flush;
        if (!std::getline(std::cin, line) || line == "quit" || line == "q") return false;
        if (line == "hint") {
            const int index = levels::nextTap(table.board());
            std::cout << (index < 0 ? "Nothing helps any more." : nameOf(table.board(), index)) << "\n";
            continue;
        }
        const int index = readIndex(table.board(), line);
        if (index < 0) {
            std::cout << help;
            continue;
        }
        table.tap(index);
        ++taps;
    }
}
