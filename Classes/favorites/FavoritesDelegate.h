#pragma once

namespace engine {
class Node;
}

/// What the favourites need of the game.
class FavoritesDelegate {
public:
    virtual ~FavoritesDelegate() = default;

    /// False refuses the icon.
    virtual bool addEntry(engine::Node* icon) = 0;
    virtual void entryRemoved(engine::Node* icon) = 0;
    /// The level that comes next.
    virtual int getMaxLvId() = 0;
};

/// Puts the icon on the map's place for collections.
class FavoritesDelegateImpl : public FavoritesDelegate {
public:
    static FavoritesDelegateImpl* getInstance();

    bool addEntry(engine::Node* icon) override;
    void entryRemoved(engine::Node*) override {}
    int getMaxLvId() override;
};
