/*
 * Flattens the piece layers of a board into one list, walking the grid's rows backwards and
 * dropping cells whose gid is 0, so the list's size is the number of pieces to win.
 */
#include "JigsawGame/model/BoardData.h"

#include <algorithm>

namespace ns_JigsawPlay {

std::vector<GridData> BoardData::getFillOrder() const {
    std::vector<GridData> pieces;
    for (const LayerData& layer : layers) {
        if (layer.name != PieceLayer) continue;
        for (auto row = layer.grid.rbegin(); row != layer.grid.rend(); ++row)
            std::ranges::copy_if(*row, std::back_inserter(pieces), &GridData::gid);
    }
    return pieces;
}

}  // namespace ns_JigsawPlay
