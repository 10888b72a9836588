#pragma once

#include "ActivityLib/Base/pages/Pages.h"

class FavoritesCtlRuntime;

/// A row of the album with two cards, which stands on its origin. Its scene says how large it is.
class FavoritesBar : public engine::Node {
public:
    static FavoritesBar* create(FavoritesCtlRuntime* runtime);
    /// The scene is read only once.
    void initWith(int firstCardIndex);

private:
    void onNotifyDevelopment(const vornutils::QuiverNotifyData& told);
    void addCard(int index, engine::Node* place);

    FavoritesCtlRuntime* _runtime = nullptr;
    actlib::Page* _layer = nullptr;
    int _firstCardIndex = 0;
};
