#pragma once

#include "ActivityLib/Base/pages/Pages.h"

namespace actlib {

struct PBSystemData;

/// The piggy bank's page, on which it can be broken. It holds itself until it is shown; then its layer does.
class PBCtlDetailPage : public engine::Ref {
public:
    static PBCtlDetailPage* create(PBSystemData* bank, bool justFilled);
    void init(PBSystemData* bank, bool justFilled);

    /// Comes once, when the page has gone. Set it before `showAt`.
    Continuation closeCallback;

    /// Null means the running scene.
    void showAt(engine::Node* parent);
    void onNotifyDevelopment(const QuiverNotifyData& told);
    void onCloseClicked();

private:
    void setVariables();
    void breakBank();
    void leaveAfter(float seconds);
    void report(int code);

    PBSystemData* _bank = nullptr;
    Page* _layer = nullptr;
    bool _justFilled = false;
    bool _closing = false;
};

}  // namespace actlib
