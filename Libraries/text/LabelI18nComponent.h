#pragma once

#include <functional>

#include "engine/nodes/Component.h"
#include "text/LocalizationMgr.h"

/// Calls its owner back when the player's language changes while the owner is on stage. What is off stage misses it.
class LabelI18nComponent : public engine::Component, public I18nListener {
public:
    /// Gives a node such a component.
    static void add(engine::Node& node, std::function<void()> onLanguageChangedCallback);

    void onEnter() override;
    void onExit() override;
    void onLanguageChanged(const std::string& code) override;

private:
    std::function<void()> _onLanguageChangedCallback;
};
