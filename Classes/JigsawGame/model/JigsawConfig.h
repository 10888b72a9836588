#pragma once

#include <string>
#include <unordered_map>
#include <vector>

namespace ns_JigsawPlay {

/// One picture, as it is configured.
struct JigsawData {
    std::string thumbnail;
    std::string fullImage;
    std::string resource;  ///< The picture file, which holds the board.
    int id = 0;            ///< From 0; the player sees one more.
    int levelCount = 0;    ///< Only shown: the board's pieces decide when a picture is finished.
};

/// The pictures, in the order in which they come.
class JigsawConfig {
public:
    void setData(std::vector<JigsawData> pictures) { _data = std::move(pictures); }
    const std::vector<JigsawData>& getData() const { return _data; }

private:
    std::vector<JigsawData> _data;
};

/// The frames that show the pieces of one colour.
struct JigsawCell {
    std::string color;
    std::string passedImage;
    std::string altImage;
};

/// The frames of all colours.
class JigsawCellConfig {
public:
    void setData(const JigsawCell& cell) { _cells[cell.color] = cell; }

    /// An unknown colour gets the default frames, and keeps them.
    const JigsawCell& getCellRes(const std::string& color) {
        const JigsawCell plain{color, "立体箭头_拼图活动_色块1.png", "立体箭头_拼图活动_色块2.png"};
        return _cells.try_emplace(color, plain).first->second;
    }

private:
    std::unordered_map<std::string, JigsawCell> _cells;
};

}  // namespace ns_JigsawPlay
