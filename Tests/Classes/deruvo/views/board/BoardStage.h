#pragma once

#include "Classes/deruvo/model/Boards.h"
#include "Support/Stage.h"
#include "deruvo/controllers/EngineOutside.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/views/board/BoardView.h"

/// A stage with the game's files. Sounds are noted, not played.
template <class Stage>
class BoardStageOn : public Stage {
protected:
    using Done = Vellora::IBoardView::Done;

    explicit BoardStageOn(engine::Size window = {1080, 2080}) : Stage(window) {
        Vellora::GlobalConfig::resetToDefaults();
        Vellora::GlobalConfig::currentLevelId = 12;
        Vellora::Outside::install(
            std::make_unique<Vellora::EngineOutside>([this](const std::string& name) { sounds.push_back(name); }));
    }
    ~BoardStageOn() override { Vellora::Outside::install(nullptr); }

    /// Shows a board drawn as text, row 0 first, alone on the stage. Slots follow the cells in `gems`.
    Vellora::BoardView& show(const boards::Grid& cells, const boards::Grid& gems, const std::string& slots = "") {
        Vellora::IBoardView::Data data{.rows = int(cells.size()), .cols = int(cells[0].size())};
        for (const auto& row : cells)
            for (const char letter : row) data.cellColors.push_back(boards::colorOf(letter));
        for (const auto& row : gems)
            for (const char letter : row) data.gridData.push_back(boards::colorOf(letter));
        for (const char letter : slots) data.gridData.push_back(boards::colorOf(letter));
        if (!view)
            view = this->add(Vellora::BoardView::create(), "board", this->scene()->getContentSize().asPoint() / 2);
        view->setOnCellClick([this](const std::vector<int>& cells) { clicks.push_back(cells); });
        view->setOnBlankClick([this] { ++blankClicks; });
        view->show(data);
        return *view;
    }

    /// The gem that is known there; null without one.
    engine::Node* gemAt(int index) const {
        const auto rect = view->getCellWorldPosAndSize(index);
        const auto isThere = [&](const auto& node) {
            return node->getTag() >= 0 && node->getPositionIn(nullptr) == rect.origin;
        };
        for (const engine::Node* home : {view->getGridRoot(), static_cast<engine::Node*>(view)})
            for (const auto& child : home->getChildren())
                if (rect.size.width > 0 && isThere(child)) return child.get();
        return nullptr;
    }

    /// The colours of the gems on the board; "." for none.
    std::string gems() const {
        std::string text;
        for (int i = 0; i < view->getLayout().getCellCount(); ++i)
            text += gemAt(i) ? std::to_string(gemAt(i)->getTag()) : ".";
        return text;
    }

    /// The middle of a cell.
    engine::Vec2 placeOf(int index) const {
        engine::Rect cell;
        view->getBoardGridCellWorldRect(index / view->getLayout().cols, index % view->getLayout().cols, &cell);
        return cell.center();
    }

    Vellora::BoardView* view = nullptr;
    std::vector<std::string> sounds;
    std::vector<std::vector<int>> clicks;
    int blankClicks = 0;
};

using BoardStage = BoardStageOn<tests::Stage>;
/// Smaller, since every pixel takes its time.
struct DrawnBoardStage : BoardStageOn<tests::DrawnStage> {
    DrawnBoardStage() : BoardStageOn({270, 520}) {}
};
