#include "deruvo/controllers/screens/TutorialConfig.h"

#include "base/Log.h"
#include "deruvo/data/FileHelper.h"
#include "deruvo/data/JsonHelpers.h"
#include "deruvo/model/BoardModel.h"

namespace Vellora {

namespace {

std::vector<BoardCell> readCells(const rapidjson::Value& step, bool isColumnRowOrder) {
    std::vector<BoardCell> cells;
    const auto* pairs = JsonHelpers::findArray(step, "点击范围");
    if (!pairs) return cells;
    for (const auto& pair : pairs->GetArray()) {
        if (!pair.IsArray() || pair.Size() < 2 || !pair[0].IsNumber() || !pair[1].IsNumber()) continue;
        const int first = int(pair[0].GetDouble()), second = int(pair[1].GetDouble());
        cells.push_back(isColumnRowOrder ? BoardCell{second, first} : BoardCell{first, second});
    }
    return cells;
}

TutorialStepConfig readStep(const rapidjson::Value& value) {
    TutorialStepConfig step;
    const std::string type = JsonHelpers::getStringOrDefault(value, "类型", "");
    if (type == "点击暂存区") step.type = TutorialStepConfig::SlotStrip;
    if (type != "点击棋盘格") return step;
    step.isColumnRowOrder = JsonHelpers::getStringOrDefault(value, "点击范围坐标顺序", "行列") == "列行";
    step.clickCells = readCells(value, step.isColumnRowOrder);
    if (!step.clickCells.empty()) step.type = TutorialStepConfig::BoardGrid;
    return step;
}

}  // namespace

int findTap(const TutorialStepConfig& step, const BoardModel& board) {
    int held = 0;
    while (board.isValidIndex(held) && board.getCell(held).state != PieceState::Selected) ++held;
    const auto takes = [&](int index) {
        if (board.isCellOccupied(index)) return board.getCell(index).state == PieceState::Wrong;
        if (board.isSlotIndex(index)) return board.isBoardIndex(held);
        return board.isCellOccupied(held) && board.getGemColor(held) == board.getCellColor(index);
    };
    const auto isMeant = [&](int index) {
        if (step.type == TutorialStepConfig::SlotStrip) return board.isSlotIndex(index);
        const BoardCell cell{board.indexToRow(index), board.indexToCol(index)};
        return step.type == TutorialStepConfig::Plain || std::ranges::count(step.clickCells, cell) > 0;
    };
    for (int index = 0; board.isValidIndex(index); ++index)
        if (isMeant(index) && takes(index)) return index;
    return -1;
}

bool isWithinReach(const TutorialStepConfig& step, const BoardModel& board) {
    const auto isOpen = [&](BoardCell cell) {
        const int index = board.rowColToIndex(cell.row, cell.col);
        return index >= 0 && board.getCellColor(index) >= 0 && board.getCell(index).state != PieceState::Correct;
    };
    return step.type != TutorialStepConfig::BoardGrid || std::ranges::any_of(step.clickCells, isOpen);
}

bool TutorialConfig::read(const std::string& file) {
    const std::string text = FileHelper::readFile(file);
    if (text.empty()) return false;
    rapidjson::Document root;
    const bool isReadable = JsonHelpers::parse(text, root);
    if (!isReadable) base::log::error("puzzle", "The tutorial %s is no JSON object.", file.c_str());
    const auto* guide = isReadable ? JsonHelpers::findObject(root, "新手引导") : nullptr;
    if (!guide) return false;

    triggerLevel = JsonHelpers::getIntOrDefault(*guide, "触发关卡", 1);
    steps.clear();
    if (const auto* list = JsonHelpers::findArray(*guide, "步骤"))
        for (const auto& step : list->GetArray()) steps.push_back(readStep(step));
    return true;
}

}  // namespace Vellora
