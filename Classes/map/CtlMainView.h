#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/nodes/Node.h"
#include "vorn_utils/QCore/QUQuiverLayer.h"

namespace engine {
class Event;
}

class OutGameSettingSystem;
class OutGameSettingDelegateImpl;

/// The map: the level that comes next, coins, settings, and the places where other features stand.
///
/// Its scene tells which of its nodes serve what. They belong to the scene and may be missing.
class CtlMainView : public engine::Ref {
public:
    /// Builds the map below the node. The caller holds one reference.
    static CtlMainView* create(engine::Node* root);
    ~CtlMainView() override;

    void setVisible(bool visible);
    void enableAllBtns(bool enabled);
    /// While disabled, the level button does nothing.
    void setTouchDisabled(bool disabled) { _touchDisabled = disabled; }

    /// Puts the jigsaw on the map now. Otherwise that waits for the map's first frame on stage.
    void enterJigsaw();

    void refreshLvBtn();
    void refreshCoin();

    void onClickBtnLv();
    /// Tells the player why a level didn't start, if it didn't.
    void showStartHint(int startResult);
    void onClickBtnSetting();
    bool onTouchBegan(engine::Touch*, engine::Event*) { return true; }
    void createCardImgAt(engine::Node* node) { _progressNode = node; }

    // ---- Places for others

    engine::Node* getFavoritesEntry() const { return _favoritesEntry; }
    engine::Node* getDailyEntry() const { return _dailyEntry; }
    engine::Node* getPopupNode() const { return _popupLayer; }
    engine::Node* getTopNode() const { return nullptr; }
    // This map has no places for the icons of events.
    std::vector<engine::Node*> getNodesListLeft() const { return {}; }
    std::vector<engine::Node*> getNodesListRight() const { return {}; }

private:
    void init(engine::Node* root);
    void _onNotifyDevelopment(const vornutils::QuiverNotifyData& told);
    void setVariable(const char* name, const std::string& value) { _mainLayer->setCoderDataVar(name, value); }
    void run(const char* function) { _mainLayer->runBehaviacWhitFunName(function); }

    void showLevel();
    void showCollectionCount();
    void _applyDeruvoEntryVisibility();
    void _refreshRewardCollectionEntryVisibility();

    engine::RefPtr<vornutils::QUQuiverLayer> _mainLayer;
    engine::Node* _overlayNode = nullptr;  ///< In front of the map; holds its popups.

    engine::Node* _progressNode = nullptr;
    engine::Node* _favoritesEntry = nullptr;
    engine::Node* _favoritesEntryParent = nullptr;
    engine::Node* _dailyEntry = nullptr;
    engine::Node* _coinBar = nullptr;
    engine::Node* _popupLayer = nullptr;
    engine::Node* _effectLayer = nullptr;
    engine::Node* _showcaseButton = nullptr;
    engine::Node* _jigsawNode = nullptr;

    bool _touchDisabled = false;
    bool _rememberedContinue = false;  ///< As it was before a daily challenge.

    std::unique_ptr<OutGameSettingSystem> _settingSystem;
    std::unique_ptr<OutGameSettingDelegateImpl> _settingDelegate;
};
