/*
 * Builds a board from a tile map in JSON and the XML tile sets it names. Loading clears the old
 * board, checks and takes the sizes, then reads all tile sets before the layers, because a layer
 * needs its tile set to turn tile numbers into texture areas, colours and images. Ground and piece
 * layers share one walk over the grid and differ only in the function that dresses a filled cell.
 */
#include "JigsawGame/model/JigsawModel.h"

#include <tinyxml2.h>

#include "JigsawGame/model/Util.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "json/Value.h"

namespace ns_JigsawPlay {
namespace {

using tinyxml2::XMLElement;

// Two sides of 256 make 65,536 cells, so the product of the sides can't overflow and a broken file
// can't ask for a huge grid.
constexpr int LongestSide = 256;

bool isSide(int tiles) {
    return tiles >= 0 && tiles <= LongestSide;
}

/// An empty value when there is none.
template <class Map>
typename Map::mapped_type lookUp(const Map& map, const typename Map::key_type& key) {
    // Uses `find` because `operator[]` would insert the missing key and doesn't work on a const
    // map. The result is a copy, as a missing key has no stored value to refer to.
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type() : found->second;
}

std::string textOf(const XMLElement& element, const char* attribute) {
    // tinyxml2 returns null for a missing attribute, and a string must not be built from null.
    const char* text = element.Attribute(attribute);
    return text ? text : "";
}

void readAtlas(const XMLElement& root, TileSetInfo& tileSet) {
    const XMLElement* image = root.FirstChildElement("image");
    if (!image) return;
    tileSet.image = Util::getFileName(textOf(*image, "source"));
    tileSet.imageWidth = image->IntAttribute("width");
    tileSet.imageHeight = image->IntAttribute("height");
}

void readTiles(const XMLElement& root, TileSetInfo& tileSet) {
    for (auto* tile = root.FirstChildElement("tile"); tile; tile = tile->NextSiblingElement("tile")) {
        const int id = tile->IntAttribute("id");
        if (const XMLElement* image = tile->FirstChildElement("image"))
            tileSet.tileImages[id] = Util::getFileName(textOf(*image, "source"));
        const XMLElement* properties = tile->FirstChildElement("properties");
        const XMLElement* first = properties ? properties->FirstChildElement("property") : nullptr;
        // With a second argument, `Attribute` returns null unless the value matches. Only the
        // first property is looked at, so a tile's colour has to be listed before its other
        // properties.
        if (first && first->Attribute("name", "color")) tileSet.tileColors[id] = textOf(*first, "value");
    }
}

}  // namespace

// A new ground layer must be listed here as well as carry "bk" in its name, or it won't find the
// ground's tile set.
const std::unordered_map<std::string, std::string> JigsawModel::_layerOnTsxMap = {
    {"bk", GroundTileSet}, {"bk2", GroundTileSet}, {"bk3", GroundTileSet}, {PieceLayer, "color"}};

bool JigsawModel::loadJigsaw(const std::string& file) {
    _clearBoardData();
    const json::Value map = json::parse(engine::Files::get().readText(file));
    // The sides are checked before any grid is allocated from them. A side of 0 passes and gives a
    // board without cells.
    if (!map.isObject() || !isSide(map["width"].asInt()) || !isSide(map["height"].asInt())) {
        base::log::warning(LogTag, "The picture \"%s\" can't be read.", file.c_str());
        return false;
    }
    _board.width = map["width"].asInt();
    _board.height = map["height"].asInt();
    _board.tileWidth = map["tilewidth"].asInt();
    _board.tileHeight = map["tileheight"].asInt();
    for (const json::Value& entry : map["tilesets"].asList())
        if (entry.isObject()) _addTileSet(entry);
    for (const json::Value& entry : map["layers"].asList()) _addLayer(entry, file);

    // A wrong number of piece layers is only reported. With none the picture has no pieces to win;
    // with two, `getFillOrder` puts those of the second after those of the first.
    const int found = int(std::ranges::count(_board.layers, PieceLayer, &LayerData::name));
    if (found != 1) base::log::warning(LogTag, "\"%s\" has %d layers of pieces, not one.", file.c_str(), found);
    return true;
}

void JigsawModel::_addTileSet(const json::Value& entry) {
    TileSetInfo tileSet;
    tileSet.firstGid = entry["firstgid"].asInt();
    tileSet.source = Util::getFileName(entry["source"].asText());
    if (!_parseTsxFile(tileSet.source, tileSet))
        base::log::warning(LogTag, "The tile set \"%s\" can't be read.", tileSet.source.c_str());
    // The key is the name inside the XML, not the file's, so parsing must come first. A second set
    // of the same name replaces the first.
    _board.tileSets[tileSet.name] = tileSet;
}

bool JigsawModel::_parseTsxFile(const std::string& file, TileSetInfo& tileSet) {
    const std::string text = engine::Files::get().readText(file);
    tinyxml2::XMLDocument document;
    if (document.Parse(text.data(), text.size()) != tinyxml2::XML_SUCCESS) return false;
    const XMLElement* root = document.RootElement();
    if (!root || std::string_view(root->Name()) != "tileset") return false;

    tileSet.name = textOf(*root, "name");
    tileSet.tileWidth = root->IntAttribute("tilewidth");
    tileSet.tileHeight = root->IntAttribute("tileheight");
    tileSet.tileCount = root->IntAttribute("tilecount");
    tileSet.columns = root->IntAttribute("columns");
    // The ground is cut from one atlas, while the other sets have an image and a colour for each
    // tile.
    if (tileSet.name == GroundTileSet)
        readAtlas(*root, tileSet);
    else
        readTiles(*root, tileSet);
    return true;
}

void JigsawModel::_addLayer(const json::Value& entry, const std::string& file) {
    LayerData layer{entry["name"].asText(), entry["width"].asInt(), entry["height"].asInt(), {}};
    const TileSetInfo tileSet = lookUp(_board.tileSets, lookUp(_layerOnTsxMap, layer.name));
    if (layer.name.find("bk") != std::string::npos)
        _parseBkLayer(entry, tileSet, layer);
    else if (layer.name == PieceLayer)
        _parseColorLayer(entry, tileSet, layer);
    else
        base::log::warning(LogTag, "The layer \"%s\" of \"%s\" is not drawn.", layer.name.c_str(), file.c_str());
    // A layer that isn't drawn is kept too, with an empty grid, so the list holds the file's
    // layers in their order.
    _board.layers.push_back(std::move(layer));
}

void JigsawModel::_parseBkLayer(const json::Value& entry, const TileSetInfo& tileSet, LayerData& layer) const {
    const float width = float(tileSet.tileWidth), height = float(tileSet.tileHeight);
    _parseGrid(entry, tileSet.firstGid, layer, [&](GridData& cell) {
        // In an atlas of 8 columns, local id 19 lies in row 2, column 3; with tiles of 32 by 32
        // its area starts at (96, 64). Without columns the row is 0, which avoids a division by
        // zero.
        const int row = tileSet.columns > 0 ? cell.localId / tileSet.columns : 0;
        const int column = cell.localId - row * tileSet.columns;
        cell.textureRect = {width * float(column), height * float(row), width, height};
    });
}

void JigsawModel::_parseColorLayer(const json::Value& entry, const TileSetInfo& tileSet, LayerData& layer) const {
    // A tile without a colour or image in its set keeps an empty text for it.
    _parseGrid(entry, tileSet.firstGid, layer, [&](GridData& cell) {
        cell.color = lookUp(tileSet.tileColors, cell.localId);
        cell.image = lookUp(tileSet.tileImages, cell.localId);
    });
}

void JigsawModel::_parseGrid(const json::Value& entry, int firstGid, LayerData& layer,
                             const std::function<void(GridData&)>& dress) const {
    // Sized by the board and not by the layer's own sides, so that row and column mean the same in
    // each grid. Every cell starts at 0, which is how the empty ones skipped below stay.
    layer.grid.assign(_board.height, std::vector<GridData>(_board.width));
    const json::Value& data = entry["data"];
    for (int i = 0; i < _board.width * _board.height; ++i) {
        // The data runs row by row from the top: with a width of 5, entry 13 is row 2, column 3. A
        // width of 0 never gets here.
        const int row = i / _board.width, column = i % _board.width;
        GridData& cell = layer.grid[row][column];
        cell.gid = data[size_t(i)].asInt();
        if (cell.gid == 0) continue;
        // Tile numbers count across all sets, local ids from 0 within one: 12 in a set that starts
        // at 10 is 2. The difference is taken in 64 bits because extreme numbers in a file could
        // overflow an int.
        cell.localId = int(int64_t(cell.gid) - firstGid);
        cell.gridPos = {float(row), float(column)};
        // Rows count down from the top but positions go up from the bottom. In a layer of 4 rows
        // with tiles 60 high, row 0 lies at 180 and row 3 at 0.
        cell.position = {float(_board.tileWidth) * float(column),
                         float(_board.tileHeight) * (float(layer.height) - float(row + 1))};
        dress(cell);
    }
}

}  // namespace ns_JigsawPlay
