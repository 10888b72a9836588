#pragma once

#include <functional>

#include "JigsawGame/model/JigsawItem.h"
#include "JigsawGame/model/JigsawModel.h"
#include "JigsawGame/model/JigsawStore.h"

namespace ns_JigsawPlay {

/// The player's progress and what follows from it: the album, its dates and levels, the current picture's pieces.
///
/// The album always reaches the current picture: when the pictures run out, it doubles, and they come again.
class IGameModel {
public:
    using PieceAdded = std::function<void(bool justCompleted, JigsawCellConfig* cells)>;
    using PictureFull = std::function<void(const std::string& fullImage)>;

    virtual ~IGameModel() = default;

    /// None of them is owned. Takes the progress from the store.
    virtual void init(JigsawCellConfig* cells, JigsawConfig* pictures, IStore* store, IJigsawModel* files) = 0;
    /// Builds the album anew. Finished pictures without a stored date get today's.
    virtual void setUserInfo(JigsawUserInfo info) = 0;
    virtual JigsawUserInfo getUserInfo() const = 0;

    // ---- The album. Empty when no picture is configured.

    virtual std::vector<JigsawItem> getJigsawAlbum() const = 0;
    /// The index must lie in the album.
    virtual JigsawItem getJigsawItem(int index) const = 0;
    /// One date for each finished picture.
    virtual std::vector<std::string> getRewardTimes() const = 0;
    virtual const std::vector<int>& getStartLevels() const = 0;
    virtual const std::vector<int>& getEndLevels() const = 0;

    // ---- The current picture

    virtual void loadJigsaw(const std::string& file) = 0;
    virtual const BoardData& getBoardData() const = 0;
    /// 0 for a picture that can't be read, which is never finished.
    virtual int getTotalCellCount() const = 0;
    virtual int getStartLevel() const = 0;
    virtual int getEndLevel() const = 0;
    virtual JigsawCell getCellRes(const std::string& color) const = 0;
    virtual JigsawCellConfig* getCellConfig() const = 0;

    // ---- A won level

    /// What a picture gets as its date when it is finished.
    virtual void setCurrentDate(const std::string& date) = 0;
    /// Counts one piece, goes on to the next picture when it was the last, and saves.
    virtual void addJigsawCell() = 0;
    /// Tells the callbacks of the piece that was added last: first that it was added, then of a full picture.
    virtual void addJigsawCellAnimation() = 0;
    virtual void setCB_addJigsawCell(PieceAdded callback) = 0;
    virtual void setCB_jigsawFull(PictureFull callback) = 0;
};

}  // namespace ns_JigsawPlay
