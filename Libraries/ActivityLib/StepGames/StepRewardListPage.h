#pragma once

#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/Base/pages/SceneHandle.h"
#include "ActivityLib/StepGames/StepsRuntime.h"
#include "ActivityLib/Tips/CtlTableViewTip.h"

namespace actlib {

/// All steps of a mini-game with their rewards, the last on top. It lies over the detail page, and ends with its layer.
class StepRewardListPage : public engine::Ref {
public:
    /// Shown already; callers keep nothing. Null without a detail page or without its scene.
    static StepRewardListPage* create(ALBaseRuntime* runtime);
    ~StepRewardListPage() override;

    void onNotifyDevelopment(const QuiverNotifyData& told);
    void onCloseCliked();

private:
    /// False without its scene.
    bool init(ALBaseRuntime* runtime);
    void constructTableData(float width);
    void showTable();

    StepsRuntime* _runtime = nullptr;
    Page* _listLayer = nullptr;
    BoundNode _listNode;
    engine::RefPtr<CtlTableViewTip> _tipCtl = engine::make<CtlTableViewTip>();
    RowList _stepRows;
};

using MocoRewardListPage = StepRewardListPage;
using MagicRewardListPage = StepRewardListPage;

}  // namespace actlib
