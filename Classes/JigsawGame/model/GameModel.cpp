/*
 * Turns a picture index and a piece count into all that is shown of the player's progress. Setting
 * that pair rebuilds the album and its level ranges; a won piece changes it, may move it on to the
 * next picture, and saves it. Counting a piece and announcing it are separate steps joined by
 * `_justCompleted`, so the announcement runs when the index has already moved on.
 */
#include "JigsawGame/model/GameModel.h"

#include "JigsawGame/model/Util.h"
#include "base/Log.h"

namespace ns_JigsawPlay {
namespace {

/// Nobody wins that many levels, and the album is built whole.
constexpr int MostPictures = 100'000;

JigsawStatus statusOf(size_t place, size_t current) {
    return place < current ? JigsawStatus::Finished : place == current ? JigsawStatus::Current : JigsawStatus::Locked;
}

}  // namespace

void GameModel::init(JigsawCellConfig* cells, JigsawConfig* pictures, IStore* store, IJigsawModel* files) {
    _cellConfig = cells;
    _jigsawConfig = pictures;
    _store = store;
    _jigsawModel = files;
    _loadedFile.reset();
    setUserInfo(_store->getJigsawProgress());
    _inited = true;
}

void GameModel::setUserInfo(JigsawUserInfo info) {
    const bool isPicture = info.currentIndex >= 0 && info.currentIndex <= MostPictures;
    if (!isPicture || info.progress < 0) {
        base::log::warning(LogTag, "There is no picture %d with %d pieces.", info.currentIndex, info.progress);
        // A negative piece count alone keeps the picture: {7, -2} becomes {7, 0}. A bad index
        // drops both, so {-1, 4} becomes {0, 0}.
        info = {isPicture ? info.currentIndex : 0, 0};
    }
    _userInfo = info;
    _rewardTimes = _store->getRewardTimes();
    // Reads `_userInfo`, so it must follow the assignment above.
    _buildAlbum();
    // A date too many would shift those of all later pictures.
    if (!_album.empty()) _rewardTimes.resize(info.currentIndex, Util::getCurrentDate());
}

void GameModel::_buildAlbum() {
    const std::vector<JigsawData>& pictures = _jigsawConfig->getData();
    const size_t current = _userInfo.currentIndex;
    // With 3 pictures and index 7 the size goes 3, 6, 12. Without the test for 0, an empty
    // configuration would loop forever.
    size_t size = pictures.size();
    while (size > 0 && size <= current) size *= 2;

    _album.clear();
    for (size_t place = 0; place < size; ++place) {
        const size_t index = place % pictures.size();
        _album.push_back({pictures[index], statusOf(place, current), int(index)});
    }
    _calculateLevelRange();
}

void GameModel::_calculateLevelRange() {
    _startLevels.clear();
    _endLevels.clear();
    int64_t levels = 0;
    // Ranges join without gaps: counts of 5 and 8 give levels 1 to 5 and 6 to 13.
    for (const JigsawItem& item : _album) {
        _startLevels.push_back(int(levels + 1));
        levels += item.levelCount;
        _endLevels.push_back(int(levels));
    }
}

void GameModel::loadJigsaw(const std::string& file) {
    _jigsawModel->loadJigsaw(file);
    _loadedFile = file;
    _calculateTotalFillableCells();
}

void GameModel::_calculateTotalFillableCells() {
    _totalCellCount = _album.empty() ? 0 : int(getBoardData().getFillOrder().size());
    if (_totalCellCount > 0 && _userInfo.progress >= _totalCellCount)
        base::log::warning(LogTag, "%d pieces are stored for a picture of %d.", _userInfo.progress, _totalCellCount);
}

/// Two levels may be won without the board being drawn in between.
void GameModel::_needCurrentPicture() {
    if (_album.empty()) return;
    const std::string& file = _album[_userInfo.currentIndex].resource;
    // The name is kept even if reading failed, so a broken file isn't read again for each piece.
    // An unset name differs from every file, which forces the first load.
    if (_loadedFile != file) loadJigsaw(file);
}

void GameModel::addJigsawCell() {
    if (!_inited) return;
    _needCurrentPicture();
    if (_userInfo.progress < std::numeric_limits<int>::max()) ++_userInfo.progress;
    // A total of 0 never completes. Testing with >= lets a picture with too many stored pieces
    // finish at the next win.
    _justCompleted = _totalCellCount > 0 && _userInfo.progress >= _totalCellCount;
    if (_justCompleted) {
        _rewardTimes.push_back(_currentDate);
        // Surplus pieces aren't carried over. `_totalCellCount` still belongs to the finished
        // picture until the next one is loaded.
        _userInfo = {_userInfo.currentIndex + 1, 0};
        _buildAlbum();
    }
    _store->saveJigsawProgress(_userInfo, _rewardTimes);
}

void GameModel::addJigsawCellAnimation() {
    // Cleared before the callbacks run, so a repeated call doesn't announce the same full picture
    // twice.
    const bool completed = std::exchange(_justCompleted, false);
    if (_cbAddJigsawCell) _cbAddJigsawCell(completed, _cellConfig);
    // The index was raised on completion: when picture 4 is finished it is 5, and the full image
    // is that of item 4.
    if (completed && _cbJigsawFull) _cbJigsawFull(_album[_userInfo.currentIndex - 1].fullImage);
}

}  // namespace ns_JigsawPlay
