#pragma once

#include "ActivityLib/Daily/UI/DailyLayer.h"
#include "ActivityLib/VornTable/VornTableDataModel.h"
#include "ActivityLib/VornTable/VornTableView.h"

namespace actlib {

class IGSnapshot;

/// The album: a page for each round that has begun, newest first, and two that are still to come.
class LySnapshots : public DailyLayer {
public:
    static LySnapshots* create() { return engine::create<LySnapshots>(); }
    static LySnapshots* Layer() { return open<LySnapshots>("lyMaoMi_shouJi_chaTu"); }
    ~LySnapshots() override;
    void onNodeLoaded(engine::Node* node, drovik::NodeLoader* loader) override;
    void onEnter() override;

    /// Before it has come in: the new picture then opens a box.
    void playGuide() { _guide = true; }
    /// While something lies over it, it neither scrolls nor closes.
    void lock() { _list->touchEnabled = false; }
    void unlock() { _list->touchEnabled = true; }
    void onClickClose(QCoreBtn* button, int tag);

private:
    void addRow(engine::Node* row);
    IGSnapshot* makeItem(int round);

    VornTableDataModel _model;
    std::vector<engine::Size> _sizes;
    engine::RefPtr<VornTableView> _list;
    bool _guide = false;
};

using LySnapshotsLoader = DailyLoader<LySnapshots>;

}  // namespace actlib
