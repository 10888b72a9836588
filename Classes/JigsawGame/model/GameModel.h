/*
 * Keeps the player's place among the pictures, with album, dates and level ranges derived from it.
 * The configurations, store and picture files are borrowed pointers set by `init`, and the getters
 * for board and colours go straight through them, so `init` has to come first. Board and piece
 * total belong to the picture loaded last, which may lag behind the current one until `loadJigsaw`
 * or the next added piece.
 */
#pragma once

#include <optional>

#include "JigsawGame/model/IGameModel.h"

namespace ns_JigsawPlay {

class GameModel final : public IGameModel {
public:
    void init(JigsawCellConfig* cells, JigsawConfig* pictures, IStore* store, IJigsawModel* files) override;
    void setUserInfo(JigsawUserInfo info) override;
    JigsawUserInfo getUserInfo() const override { return _userInfo; }

    std::vector<JigsawItem> getJigsawAlbum() const override { return _album; }
    JigsawItem getJigsawItem(int index) const override { return _album[index]; }
    std::vector<std::string> getRewardTimes() const override { return _rewardTimes; }
    // Both level lists are cleared and refilled with the album, so references to their elements
    // don't outlive a finished picture.
    const std::vector<int>& getStartLevels() const override { return _startLevels; }
    const std::vector<int>& getEndLevels() const override { return _endLevels; }

    void loadJigsaw(const std::string& file) override;
    const BoardData& getBoardData() const override { return _jigsawModel->getBoardData(); }
    int getTotalCellCount() const override { return _totalCellCount; }
    // An album that isn't empty is longer than the current index, so emptiness is the one case to
    // check.
    int getStartLevel() const override { return _album.empty() ? 0 : _startLevels[_userInfo.currentIndex]; }
    int getEndLevel() const override { return _album.empty() ? 0 : _endLevels[_userInfo.currentIndex]; }
    JigsawCell getCellRes(const std::string& color) const override { return _cellConfig->getCellRes(color); }
    JigsawCellConfig* getCellConfig() const override { return _cellConfig; }

    void setCurrentDate(const std::string& date) override { _currentDate = date; }
    void addJigsawCell() override;
    void addJigsawCellAnimation() override;
    void setCB_addJigsawCell(PieceAdded callback) override { _cbAddJigsawCell = std::move(callback); }
    void setCB_jigsawFull(PictureFull callback) override { _cbJigsawFull = std::move(callback); }

private:
    void _buildAlbum();
    void _calculateLevelRange();
    void _calculateTotalFillableCells();
    void _needCurrentPicture();

    JigsawCellConfig* _cellConfig = nullptr;
    JigsawConfig* _jigsawConfig = nullptr;
    IStore* _store = nullptr;
    IJigsawModel* _jigsawModel = nullptr;

    JigsawUserInfo _userInfo;
    std::vector<std::string> _rewardTimes;
    std::vector<JigsawItem> _album;
    std::vector<int> _startLevels, _endLevels;

    // The file last asked for, readable or not; unset after `init`.
    std::optional<std::string> _loadedFile;
    int _totalCellCount = 0;
    // Stored as it stands when a picture is finished, so it must be set before the last piece is
    // added.
    std::string _currentDate;
    // Set by `addJigsawCell` and consumed by `addJigsawCellAnimation`. Each added piece overwrites
    // it.
    bool _justCompleted = false;
    bool _inited = false;
    PieceAdded _cbAddJigsawCell;
    PictureFull _cbJigsawFull;
};

}  // namespace ns_JigsawPlay
