#pragma once

#include "tidemere_utils/NewSettingModule/SettingView.h"

class InGamePauseSystem;

/// The pause popup: turns what its scene tells into calls of its system.
class InGamePauseView : public SettingView {
public:
    /// Empty and autoreleased. The system is not owned.
    static InGamePauseView* create(InGamePauseSystem* system);
    bool init(InGamePauseSystem* system);
    using SettingView::create;

    void onNotifyDevelopment(const vornutils::QuiverNotifyData& told) override;
    void onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& request) override;

private:
    void _start() override;

    InGamePauseSystem* _system = nullptr;
};
