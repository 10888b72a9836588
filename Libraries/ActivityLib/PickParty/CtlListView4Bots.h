#pragma once

#include <optional>

#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/PickParty/CtlListItem4Bots.h"

namespace actlib {

/// The list of a ranking. The rows in sight slide in, and the player's own can wait at the bottom until its turn.
class CtlListView4Bots : public engine::Ref {
public:
    /// The caller holds one reference.
    static CtlListView4Bots* createAt(engine::Node* area, ALBaseRuntime* runtime);
    ~CtlListView4Bots() override { clear(); }

    void showIn(engine::Node* area, ALBaseRuntime* runtime);
    /// It hears the touches on the list from now on. The rows get it with the next `initBots`.
    void setTipCtl(CtlTableViewTip* tips);
    /// Fills it anew, in this order.
    void initBots(const std::vector<ALBotData>& players, bool showMe);
    /// Pins the player's row, or puts it back.
    void update(float);

private:
    void clear();

    ALBaseRuntime* _runtime = nullptr;
    engine::WeakPtr<CtlTableViewTip> _tips;
    engine::WeakPtr<engine::Node> _area;
    std::optional<RowList> _rows;
    engine::Size _rowSize;

    engine::RefPtr<engine::Node> _ownRow, _ownCell;
    int _ownIndex = 0;
    bool _pinned = false;
};

}  // namespace actlib
