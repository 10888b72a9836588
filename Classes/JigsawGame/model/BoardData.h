#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/values/Geometry.h"

namespace ns_JigsawPlay {

/// The layer whose cells are the pieces, and the tile set whose atlas holds the ground.
constexpr char PieceLayer[] = "color", GroundTileSet[] = "grass";

struct TileSetInfo {
    int firstGid = 0;
    std::string name;
    int tileWidth = 0, tileHeight = 0;
    int tileCount = 0;
    int columns = 0;
    std::string image;  ///< The atlas; only the ground has one.
    int imageWidth = 0, imageHeight = 0;
    std::string source;
    std::unordered_map<int, std::string> tileImages, tileColors;  ///< By local id.
};

/// One cell of a layer. In an empty one, all is 0.
struct GridData {
    int gid = 0;
    int localId = 0;
    engine::Vec2 position;     ///< Of its lower left corner, from that of the board.
    engine::Vec2 gridPos;      ///< Row from the top, then column.
    engine::Rect textureRect;  ///< Of the ground.
    std::string color, image;  ///< Of a piece.

    int row() const { return int(gridPos.x); }
    int column() const { return int(gridPos.y); }
};

struct LayerData {
    std::string name;
    int width = 0, height = 0;
    /// Rows from the top, always of the board's size. None in a layer that is neither ground nor pieces.
    std::vector<std::vector<GridData>> grid;
};

/// A picture as a map of tiles.
struct BoardData {
    int width = 0, height = 0;
    int tileWidth = 0, tileHeight = 0;
    std::unordered_map<std::string, TileSetInfo> tileSets;
    std::vector<LayerData> layers;

    /// The pieces in the order in which they are won: rows from the bottom, each from the left.
    std::vector<GridData> getFillOrder() const;
};

}  // namespace ns_JigsawPlay
