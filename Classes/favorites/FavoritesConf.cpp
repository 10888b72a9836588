#include "favorites/FavoritesConf.h"

#include "engine/files/Files.h"
#include "json/Value.h"

FavoritesConf::FavoritesConf(const std::string& file) {
    const json::Value album = json::parse(engine::Files::get().readText(file));
    for (const json::Value& card : album["favorites"].asList()) {
        const auto text = [&](const char* key) { return card[key].asText(); };
        _cards.push_back({{text("picName"), text("plistName"), text("picTitle"), text("desc")}, int(_cards.size())});
    }
}

FavoritesCardParam FavoritesConf::getFavoritesByLv(int level) const {
    if (_cards.empty()) return {};
    const auto index = size_t((int64_t(level) - 1) / FavoritesCardParam::Levels);
    return _cards[index < _cards.size() ? index : 0];
}
