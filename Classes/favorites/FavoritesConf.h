#pragma once

#include <string>
#include <vector>

/// What a card shows.
struct FavoritesItem {
    std::string picName, plistName, picTitle, desc;
};

/// A card with its place in the album. Each stands for 25 levels, and is unlocked when they are won.
struct FavoritesCardParam : FavoritesItem {
    static constexpr int Levels = 25;

    int index = 0;
    bool locked = true;

    int firstLevel() const { return index * Levels + 1; }
    int lastLevel() const { return (index + 1) * Levels; }
};

/// The cards of the album, in their order. A file that can't be read has none.
class FavoritesConf {
public:
    explicit FavoritesConf(const std::string& file);

    const std::vector<FavoritesCardParam>& getFavorites() const { return _cards; }
    /// The first card for a level that has none; an empty one when there is no card at all.
    FavoritesCardParam getFavoritesByLv(int level) const;

private:
    std::vector<FavoritesCardParam> _cards;
};
