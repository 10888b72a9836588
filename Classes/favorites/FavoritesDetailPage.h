#pragma once

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Base/pages/RowList.h"

class FavoritesCtlRuntime;

/// The album: a list of bars with two cards each, opened where the player is. Once it is shown, its layer holds it.
class FavoritesDetailPage : public engine::Ref {
public:
    std::function<void()> done;

    /// Becomes the runtime's page.
    void init(FavoritesCtlRuntime* runtime);
    /// Without its scene the page is closed at once.
    void showAt(engine::Node* parent);
    void closed() { actlib::runOnce(done); }

private:
    void onNotifyDevelopment(const vornutils::QuiverNotifyData& told);
    void _initScrollViewGrid();
    void constructListItems();

    FavoritesCtlRuntime* _runtime = nullptr;
    actlib::Page* _layer = nullptr;
    engine::Node* _frame = nullptr;
    actlib::RowList _bars;
    bool _closing = false;
};
