#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/nodes/Node.h"
#include "map/MapView.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

namespace engine {
class Event;
}

class CoinBursts;
class OutGameSettingSystem;
class OutGameSettingDelegateImpl;

/// The map: the level that comes next, coins, settings, and the places where other features stand.
///
/// Its scene tells which of its nodes serve what. They belong to the scene and may be missing.
class CtlMainView : public engine::Ref, public MapView {
public:
    /// Builds the map below the node. The caller holds one reference.
    static CtlMainView* create(engine::Node* root);
    ~CtlMainView() override;

    void setVisible(bool visible);
    void enableAllBtns(bool enabled) override;
    /// While masked, no touch reaches the map. Pages in front of it work.
    void setMasked(bool masked) { _mask->setVisible(masked); }
    void setTouchDisabled(bool disabled) override { _touchDisabled = disabled; }

    /// Puts the jigsaw on the map now. Otherwise that waits for the map's first frame on stage.
    void enterJigsaw();

    void refreshLvBtn();
    void refreshCoin();

    void onClickBtnLv() override;
    bool isFree() const override;
    /// Tells the player why a level didn't start, if it didn't.
    void showStartHint(int startResult);
    void onClickBtnSetting();
    bool onTouchBegan(engine::Touch*, engine::Event*) { return true; }
    void createCardImgAt(engine::Node* node) { _progressNode = node; }

    // ---- Rewards that arrive

    /// Gives 50 coins, which fly from a place in the world.
    void collectCoin(engine::Vec2 from);
    void flyCoins(engine::Vec2 from, int amount, std::function<void()> done) override;
    /// Brings the counter in front of all pages, until it has been restored as often.
    void raiseCoinBar();
    void restoreCoinBar();
    /// A card that is on stage flies into the collection's icon, and is gone. `done` may be empty.
    void collectCoverV1(engine::Node* card, std::function<void()> done);
    /// As `collectCoverV1` after the card was shown on a postcard, for which the map steps back. Others wait for it.
    void collectCoverV2(engine::Node* card, std::function<void()> done);

    // ---- Places for others

    engine::Node* getFavoritesEntry() const override { return _favoritesEntry; }
    engine::Node* getDailyEntry() const override { return _dailyEntry; }
    engine::Node* getPopupNode() const override { return _popupLayer; }
    engine::Node* getTopNode() const { return nullptr; }
    engine::Node* getCoinBar() const { return _coinBar; }
    engine::Node* getLevelButton() const { return _levelButton; }
    /// For the icons of events, from the top.
    const std::vector<engine::Node*>& getNodesListLeft() const { return _leftAnchors; }
    const std::vector<engine::Node*>& getNodesListRight() const { return _rightAnchors; }
    /// For an event that is a wide bar.
    engine::Node* getEventBarNode() const { return _eventBar; }
    engine::Node* getDailyTaskNode() const override { return _dailyTaskNode; }
    engine::Node* getStarBarNode() const override { return _starBar; }

private:
    void init(engine::Node* root);
    void _onNotifyDevelopment(const vornutils::QuiverNotifyData& told);
    void setVariable(const char* name, const std::string& value) { _mainLayer->setCoderDataVar(name, value); }
    void run(const char* function) { _mainLayer->runBehaviacWhitFunName(function); }

    void showLevel();
    void showCollectionCount();
    void _applyDeruvoEntryVisibility();
    void _refreshRewardCollectionEntryVisibility();

    engine::Vec2 placeOfCollection() const;
    void showPostcard(engine::Node* card, const std::function<void()>& done);
    void flyPostcard(engine::Node* layer, const std::function<void()>& done);
    void postcardLanded(const std::function<void()>& done);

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
    engine::Node* _levelButton = nullptr;
    std::deque<std::function<void()>> _postcards;  ///< The first is on its way, the others are still to be shown.
    engine::Node* _postcardNode = nullptr;         ///< Until it flies.
    engine::Node* _eventBar = nullptr;
    engine::Node *_dailyTaskNode = nullptr, *_starBar = nullptr;
    std::vector<engine::Node*> _leftAnchors, _rightAnchors;

    engine::Node* _mask = nullptr;
    std::unique_ptr<CoinBursts> _coinBursts;

    bool _touchDisabled = false;
    bool _rememberedContinue = false;  ///< As it was before a daily challenge.

    std::unique_ptr<OutGameSettingSystem> _settingSystem;
    std::unique_ptr<OutGameSettingDelegateImpl> _settingDelegate;
};
