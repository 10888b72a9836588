#pragma once

#include <functional>

#include "JigsawGame/model/BoardData.h"

namespace json {
class Value;
}

namespace ns_JigsawPlay {

/// Holds the board of one picture at a time.
class IJigsawModel {
public:
    virtual ~IJigsawModel() = default;

    /// False, with an empty board, when the file can't be read. What is broken in a readable one is left out.
    virtual bool loadJigsaw(const std::string& file) = 0;
    virtual const BoardData& getBoardData() const = 0;
};

/// Reads a picture from a tile map in JSON and its tile sets in XML. Files that they name are found by name alone.
class JigsawModel final : public IJigsawModel {
public:
    bool loadJigsaw(const std::string& file) override;
    const BoardData& getBoardData() const override { return _board; }

private:
    void _clearBoardData() { _board = {}; }
    void _addTileSet(const json::Value& entry);
    void _addLayer(const json::Value& entry, const std::string& file);
    static bool _parseTsxFile(const std::string& file, TileSetInfo& tileSet);
    void _parseBkLayer(const json::Value& entry, const TileSetInfo& tileSet, LayerData& layer) const;
    void _parseColorLayer(const json::Value& entry, const TileSetInfo& tileSet, LayerData& layer) const;
    /// Places the layer's cells; `dress` adds to each that isn't empty what it shows.
    void _parseGrid(const json::Value& entry, int firstGid, LayerData& layer,
                    const std::function<void(GridData&)>& dress) const;

    /// From the name of a layer to that of its tile set.
    static const std::unordered_map<std::string, std::string> _layerOnTsxMap;

    BoardData _board;
};

}  // namespace ns_JigsawPlay
