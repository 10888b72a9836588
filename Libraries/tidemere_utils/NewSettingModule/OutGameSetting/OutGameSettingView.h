#pragma once

#include <map>

#include "tidemere_utils/NewSettingModule/SettingView.h"

namespace engine {
class ScrollView;
}
class OutGameSettingSystem;

/// The settings popup: turns what its scene tells into calls of its system, and fills the scene's list of languages.
///
/// For the list the scene binds a frame, and then twelve anchors from the top down.
class OutGameSettingView : public SettingView {
public:
    /// Empty and autoreleased. The system is not owned.
    static OutGameSettingView* create(OutGameSettingSystem* system);
    bool init(OutGameSettingSystem* system);
    using SettingView::create;

    void hide() override;
    void updateGuildSwitch(bool isChatOn);

    /// What scenes call the language of that code; empty for one that they don't know.
    static std::string getLanguageValue(const std::string& code);

    void onNotifyDevelopment(const vornutils::QuiverNotifyData& told) override;
    void onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& request) override;

private:
    void _start() override;
    void _bind(const std::string& name, engine::Node* node);

    void _initLanguageSelector();
    void _showLanguageSelector();
    float _itemHeight() const;
    /// In the list's container.
    engine::Vec2 _placeOf(size_t item) const;
    void _onLanguageTapped(const engine::Node& button);
    void _tellLanguage();

    OutGameSettingSystem* _system = nullptr;
    std::map<std::string, std::string> _languageNames;  ///< By code, which is the order of the list.
    std::string _selectedLanguage;
    engine::WeakPtr<drovik::QuiverVornManager> _languageManager;

    // What lies in the scene, and is forgotten with it
    engine::Node* _displayArea = nullptr;
    engine::ScrollView* _languageScrollView = nullptr;
    std::vector<engine::Node*> _languageAnchors;
    std::vector<vornutils::QUQuiverLayer*> _languageItems;  ///< Each is named after its code.
};
