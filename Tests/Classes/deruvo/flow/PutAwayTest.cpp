#include <fstream>

#include "GameStage.h"
#include "base/Chance.h"
#include "base/SafeFile.h"
#include "deruvo/controllers/BoardController.h"
#include "deruvo/model/CoinModel.h"
#include "deruvo/model/GameModel.h"
#include "deruvo/model/StorageModel.h"
#include "engine/events/EventDispatcher.h"

using namespace Vellora;

namespace {

/// Whoever ends in the middle of something finds at the next start what they would have found by waiting.
struct PutAwayTest : GameStage {
    enum class End { Background, Home, Kill };
    static constexpr float LongEnough = 9;

    struct Story {
        const char* name;
        std::function<void()> play, decide;  ///< Up to the moment, and what happens then.
        int level = 16;
        std::string file;
    };

    IGameModel& model() { return *shell->game().getModel(); }
    BoardModel& board() { return shell->board(); }

    void enter(const Story& story) {
        if (!story.file.empty())
            shell->play(story.file, story.level);
        else
            shell->play(story.level);
    }

    /// The level as the player finds it: gems, strip, boosters and coins.
    std::string whatIsThere() {
        std::string text = "strip " + std::to_string(board().getSlotCapacity());
        for (const char* prop : {"wand", "broom", "magnet"})
            text += " " + std::to_string(model().getPropModel()->getPropCount(prop));
        text += " coins " + std::to_string(model().getCoinModel()->getCoins()) + " ";
        for (const int gem : board().getGridData()) text += gem < 0 ? "." : std::to_string(gem);
        return text;
    }

    void end(End end) {
        if (end == End::Background) engine::EventDispatcher::get().dispatchCustomEvent("appEnterBackground");
        if (end == End::Home) shell->game().requestAbortLevel(), shell->leave();
        model().getStorageModel()->finishSaves();
    }

    /// Ends it so long after the decision, and answers what is there at the next start.
    std::string comeBack(const Story& story, End how, float moment) {
        const std::string file = engine::Files::get().getWritablePath() + "VQ_SaveData.json";
        engine::Files::get().remove(file);
        start();
        base::chance::seed(1);
        enter(story);
        seconds(1);
        story.play();
        shell->game().finishSaves();
        story.decide();
        seconds(moment);
        end(how);
        const std::string saved = base::readFile(file).value_or("");
        const std::string won = shell->reports.find("finished") == std::string::npos ? "" : "won ";
        start();  // The old puzzle saves as it ends, which a killed one can't.
        EXPECT_TRUE(base::replaceFile(file, saved));
        enter(story);
        return won + whatIsThere();
    }

    // ---- What a player does

    /// In exchange for the gems that lie there.
    void bringHome(const std::function<bool(const CellData&)>& belongs) {
        const auto isWrong = [this](int i) { return board().getGemColor(i) != board().getCellColor(i); };
        for (int i = 0; i < board().getBoardCellCount(); ++i)
            for (int other = 0; belongs(board().getCell(i)) && isWrong(i) && other < board().getCellCount(); ++other)
                if (board().getGemColor(other) == board().getCellColor(i) && isWrong(other))
                    board().swapPieces(i, other);
    }
    void finishAColor() {
        int cell = 0;
        while (board().getCell(cell).state != PieceState::Wrong) ++cell;
        bringHome([color = board().getCellColor(cell)](const CellData& each) { return each.cellColor == color; });
    }
    void fillArea() {
        bringHome([](const CellData& each) { return each.inTimeChallengeArea; });
    }
    /// Parks misplaced gems.
    void fillStrip(int count) {
        for (int i = 0, slot = 0; slot < count; ++i)
            if (board().getCell(i).state == PieceState::Wrong && board().isCellOccupied(i))
                board().movePiece(i, board().getSlotIndex(slot++));
        shell->game().getBoardController()->refreshGemVisuals();
        seconds(1);
    }
    void useProp(int type) { shell->game().getBoardController()->enterPropMode(type); }
    void dropWand() {
        useProp(1);
        int cell = 0;
        while (board().getCell(cell).state != PieceState::Wrong) ++cell;
        shell->game().getBoardController()->updatePropTarget(cell);
    }
    /// A level that lacks one exchange.
    std::string writeLastMove() {
        std::ofstream(dataFolder() + "/layout.json") << R"({"row": 1, "column": 4, "layers": [
            {"name": "", "type": "celllayer",  "data": [2, 3, 2, 3]},
            {"name": "", "type": "stonelayer", "data": [2, 3, 3, 2]}]})";
        const std::string file = dataFolder() + "/level.json";
        std::ofstream(file) << R"({"基本信息": {"布局文件ID": ")" << dataFolder() << R"(/layout.json"}})";
        return file;
    }

    const std::vector<Story> stories{
        {"a finished colour", [] {}, [this] { finishAColor(); }, 6},
        {"the broom", [this] { fillStrip(11); }, [this] { useProp(2); }},
        {"the magnet", [] {}, [this] { useProp(3); }},
        {"the wand", [this] { fillStrip(5); }, [this] { dropWand(); }},
        {"a time area", [this] { playOn(1); }, [this] { fillArea(); }, 19, "限时关卡.json"},
        {"the magnet that wins", [] {}, [this] { useProp(3); }, 30, writeLastMove()},
    };
};

TEST_F(PutAwayTest, FindsWhatWaitingBrings) {
    for (const Story& story : stories) {
        const std::string waited = comeBack(story, End::Background, LongEnough);
        for (const End how : {End::Background, End::Home})
            for (const float moment : {0.1f, 0.5f, 1.5f})
                EXPECT_EQ(comeBack(story, how, moment), waited) << story.name << " " << int(how) << " " << moment;
    }
}

TEST_F(PutAwayTest, AKillWithoutWarningCostsNothingEither) {
    for (const Story& story : stories) {
        const Story nothing{story.name, story.play, [] {}, story.level, story.file};
        const std::string before = comeBack(nothing, End::Background, 0.1f);
        const std::string waited = comeBack(story, End::Background, LongEnough);
        for (const float moment : {0.1f, 0.3f, 0.5f, 1.5f}) {
            const std::string found = comeBack(story, End::Kill, moment);
            EXPECT_TRUE(found == before || found == waited) << story.name << " " << moment << "\n"
                                                            << before << "\n"
                                                            << found << "\n"
                                                            << waited;
        }
    }
}

}  // namespace
