/*
 * Looks up the settings of an event by its name in one shared configuration. Settings of a tile
 * lie a level deeper, so their paths join the tile and the key with a colon: tile "egg" has its
 * limit at "egg:max".
 */
#include "config/ActivityConf.h"

#include "base/Numbers.h"
#include "vorn_utils/QCore/texts/Texts.h"

void ActivityConf::initWith(const vornutils::BaseConf* conf) {
    if (_instance) return;
    _instance = new ActivityConf;
    _instance->_conf = conf;
}

int ActivityConf::number(const std::string& event, const std::string& path) const {
    return int(base::leadingInteger(text(event, path)));
}

std::string ActivityConf::getEfxRes(const std::string& event, const std::string& tile) const {
    return text(event, tile + ":efx_collect");
}

TileParam ActivityConf::getTileParam(const std::string& event, const std::string& tile) const {
    TileParam param;
    const std::string ids = text(event, tile + ":tile_id");
    // Without ids the list stays empty, and the parser is never given an empty text.
    if (!ids.empty()) param.tileIds = vornutils::parseAsIntList(ids);
    param.levelInterval = number(event, tile + ":level_interval");
    param.stratege = number(event, tile + ":stratege");
    param.max = number(event, tile + ":max");
    param.min = number(event, tile + ":min");
    return param;
}
