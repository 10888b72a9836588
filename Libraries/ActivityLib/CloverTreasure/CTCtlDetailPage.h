#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/CloverTreasure/CTCtlProgressBar.h"
#include "ActivityLib/Tips/CtlTableViewTip.h"

namespace actlib {

class CTCtlRuntime;

/// The clover's page: the bar, and a card for each step with the last on top. Closed after the round's time, it takes
/// the event off the map.
class CTCtlDetailPage : public ALBaseDetailPage {
public:
    void showAt(engine::Node* parent) override;
    void initQuiverVars() override;
    void doAfterDisplayed() override {}
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void closed() override;

    void constructTableData();

private:
    CTCtlRuntime& clover() const;
    void play();

    engine::RefPtr<CTCtlProgressBar> _bar;
    engine::RefPtr<CtlTableViewTip> _tips = engine::make<CtlTableViewTip>();
    engine::Node* _listContainer = nullptr;
    RowList _rows;
};

}  // namespace actlib
