#pragma once

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "engine/nodes/Node.h"

/// A board that draws nothing: it notes what it is asked for, and gems arrive when the test says so.
class FakeBoardView : public Vellora::IBoardView {
public:
    FakeBoardView() { _node->onEnter(); }
    ~FakeBoardView() override { _node->onExit(); }

    // ---- What the test does and sees

    void tap(const std::vector<int>& candidates) { _onCellClick(candidates); }
    void dropWand(int index) { _onWandAction(index); }
    void requestSlots() { _onSlotUnlockRequest(); }

    /// Lets everything that is under way arrive, and what starts thereby.
    void land() {
        while (!_underWay.empty())
            for (const auto& done : std::exchange(_underWay, {}))
                if (done) done();
    }

    std::set<int> selected;
    std::string calls;  ///< Words, in order.
    std::vector<std::pair<int, int>> flights;
    bool isSuppressed = false;

    // ---- The board view

    void show(const Data&) override {}
    void removeUI() override {}
    engine::Node* getBoardNode() const override { return hasNode ? _node.get() : nullptr; }
    engine::Node* getGridRoot() const override { return nullptr; }
    engine::Rect getCellWorldPosAndSize(int) const override { return {}; }
    bool getBoardGridCellWorldRect(int, int, engine::Rect*) const override { return false; }
    bool isCellInSight(int) const override { return true; }
    float getBoardBottomWorldY() const override { return 0; }
    void updateSelection(int index, bool on) override {
        if (on)
            selected.insert(index);
        else if (!isSuppressed)
            selected.erase(index);
    }
    void setSuppressSelectionEffects(bool suppress) override {
        if (std::exchange(isSuppressed, suppress) && !suppress) selected.clear();
    }
    void unsuppressKeepingSelection(const std::set<int>& indices) override {
        isSuppressed = false;
        selected = indices;
    }
    void updateGemImage(int, const std::string&) override {}
    void createGem(int, int) override {}
    void removeGem(int) override {}
    void setCellsOpen(const std::vector<int>&, bool) override {}
    void setGemResourceResolver(PictureOf) override {}
    void setGemWrongResourceResolver(PictureOf) override {}
    void setBaseResourceResolver(PictureOf) override {}
    float playPartialCompleteEffect(const std::vector<int>& indices, bool, Done, float) override {
        note("complete" + std::to_string(indices.size()));
        return 0;
    }
    float playDiagonalSweepEffect(const std::vector<int>&, int, int, float, Done) override { return 0; }
    void playSingleGemSweep(int) override {}
    void playSlotUnlockAnim(int row, Done done) override {
        note("row" + std::to_string(row));
        _underWay.push_back(done);
    }
    void playColorMatchCellUnlock(int first, int count, int anchor) override {
        note("open" + std::to_string(first) + "," + std::to_string(count) + "," + std::to_string(anchor));
    }
    void playMoveAnim(int from, int to, Done done, bool) override {
        selected.erase(from);
        flights.emplace_back(from, to);
        _underWay.push_back(done);
    }
    void preRelocateGemNode(int from, int to) override {
        if (selected.erase(from)) selected.insert(to);
    }
    void ensureGemVisible(int) override {}
    void putGemsToRest() override { selected.clear(); }
    void playSwapAnim(int, int, Done done, bool) override { _underWay.push_back(done); }
    void playBatchTeleportAnim(const std::vector<std::pair<int, int>>& moves, std::function<void(int)>) override {
        note("teleport" + std::to_string(moves.size()));
    }
    void playMagnetEffect(Done) override { note("magnet"); }
    void playBroomEffect(Done) override { note("broom"); }
    void playBroomEmptyInputEffect(Done) override { note("nothing to sweep"); }
    void playInvalidOperationAnim(int) override { note("refused"); }
    void playExtrusionAnim(int) override {}
    void cancelAllAnimations() override {}
    void setCameraFocus(int, int, float) override {}
    void focusOnBlockRange(const std::vector<int>&) override {}
    void setZoom(float) override {}
    float getZoom() const override { return 1; }
    float getMinScale() const override { return 1; }
    void setDragLocked(bool) override {}
    void setOnCellClick(CellClick callback) override { _onCellClick = callback; }
    void setOnBlankClick(Done) override {}
    void setOnSlotUnlockRequest(Done callback) override { _onSlotUnlockRequest = callback; }
    void setOnSwapRequest(std::function<void(int, int)>) override {}
    void setOnFlyEffectRequest(FlyEffect) override {}
    void setOnCellUnlockFlyingQuery(std::function<bool()>) override {}
    bool isCellUnlockFlying() const override { return false; }
    void setWandNode(engine::Node*) override {}
    void setWandMode(bool on) override { note(on ? "wand" : "no wand"); }
    void resetWandPosition() override {}
    void setOnWandAction(std::function<void(int)> callback) override { _onWandAction = callback; }
    void playWandEffect(Done done) override { _underWay.push_back(done); }

    bool hasNode = true;

private:
    void note(const std::string& word) { calls += (calls.empty() ? "" : " ") + word; }

    base::RefPtr<engine::Node> _node = base::make<engine::Node>();
    std::vector<Done> _underWay;
    CellClick _onCellClick;
    Done _onSlotUnlockRequest;
    std::function<void(int)> _onWandAction;
};
