/*
 * Ties a callback to a node's time on stage: the component listens for language changes between
 * onEnter and onExit.
 */
#include "text/LabelI18nComponent.h"

#include "engine/nodes/Node.h"

// The callback must not be empty: it is called unchecked, and an empty std::function throws.
void LabelI18nComponent::add(engine::Node& node, std::function<void()> onLanguageChangedCallback) {
    const auto component = engine::make<LabelI18nComponent>();
    component->setName("LabelI18nComponent");
    component->_onLanguageChangedCallback = std::move(onLanguageChangedCallback);
    node.addComponent(component.get());
}

void LabelI18nComponent::onEnter() {
    LocalizationMgrV2::getInstance().addListener(this);
}

void LabelI18nComponent::onExit() {
    LocalizationMgrV2::getInstance().removeListener(this);
}

void LabelI18nComponent::onLanguageChanged(const std::string&) {
    _onLanguageChangedCallback();
}
