#pragma once

#include "ActivityLib/Base/pages/Pages.h"
#include "favorites/FavoritesConf.h"

/// A card of the album. Unlocked, it holds its picture while it is on stage, and a tap shows it large.
class FavoritesCard : public engine::Node {
public:
    static FavoritesCard* create(int index, const FavoritesCardParam& card);
    ~FavoritesCard() override;

    /// The card's button, or null.
    engine::Node* getItemSizeNode() const { return _button; }

    void onEnter() override;
    void onExit() override;

private:
    bool _init(int index, const FavoritesCardParam& card);
    void onNotifyDevelopment(const vornutils::QuiverNotifyData& told);
    void showLarge();

    FavoritesCardParam _card;
    engine::Node* _button = nullptr;
    engine::Node* _pictureHolder = nullptr;
    engine::WeakPtr<actlib::Page> _displayLayer;
};
