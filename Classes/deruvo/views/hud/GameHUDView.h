#pragma once

#include "deruvo/controllers/interfaces/IGameHUDView.h"
#include "deruvo/views/SceneScripts.h"

namespace Vellora {

/// The main scene. It tells the view which of its nodes and inner scenes play which part, and which buttons are
/// pressed; the view gives it numbers.
class GameHUDView : public IGameHUDView {
public:
    /// `parent` holds the scene; not owned.
    explicit GameHUDView(engine::Node* parent) : _parent(parent) {}
    ~GameHUDView() override { removeUI(); }

    /// Who else hears the scene, before the callbacks below: of its inner scenes, and of all that it reports.
    void setHooks(ScenePopup::OnSubScene onSubScene, ScenePopup::OnNotify onNotify);

    void show(const Data& data) override;
    void removeUI() override;
    void hideAllUI() override;
    void updateCoins(int newCoins, int oldCoins) override;
    void updateLives(int lives) override;
    void updateProp(const std::string& propId, int count) override;
    void updatePropState(const std::string& propId, PropState state) override;

    void setCallbackClickPause(Callback callback) override { _onPause = std::move(callback); }
    void setCallbackClickShop(Callback callback) override { _onShop = std::move(callback); }
    void setCallbackClickProp(std::function<void(const std::string&)> callback) override {
        _onProp = std::move(callback);
    }
    void setCallbackClickSlotUnlock(Callback callback) override { _onSlotUnlock = std::move(callback); }

    engine::Node* getBoardParentNode() override;
    engine::Node* getPropUseLayer() override;
    engine::Node* getElementFlyLayer() override;
    engine::Node* getPropNode(const std::string& name) override;
    engine::Node* getBufferZoneNode() override;
    drovik::QuiverVornManager* getCacheAreaQuiver() override { return _scenes.strip; }
    drovik::QuiverVornManager* getBroomAnimQuiver() override { return _scenes.broomAnimation; }
    SlotAnchors getSlotAnchors() override;
    void clearSlotAnchorCache() override;

    /// Puts a coin bar beside the main scene. Without one, coins aren't shown.
    void _initCoinBar(const Data& data);

private:
    friend struct GameHUDHelpers;

    /// Inner scenes; null while there is none.
    struct Scenes {
        drovik::QuiverVornManager* coinBar = nullptr;
        drovik::QuiverVornManager* lifeBar = nullptr;
        drovik::QuiverVornManager* strip = nullptr;
        drovik::QuiverVornManager* broomAnimation = nullptr;
        std::map<std::string_view, drovik::QuiverVornManager*> props;  ///< By the id of the booster.
    };
    using Nodes = std::map<std::string, engine::WeakPtr<engine::Node>>;  ///< By the part that they play.

    void _showCreateNew(const Data& data);
    void _showUpdateExisting(const Data& data);
    void _handleLayerNotify(const vornutils::QuiverNotifyData& data);
    void _handleSubNotify(const std::string& name, drovik::QuiverVornManager* scene);
    engine::Node* getNode(const std::string& part) const;
    /// The node, after asking the scene for it if need be.
    engine::Node* needNode(const std::string& part, const std::string& question);
    PropConfig getPropConfig(std::string_view propId) const;
    int getPropCount(std::string_view propId) const;

    engine::Node* _parent;
    Data _data;
    int _pendingCoins = -1;
    Callback _onPause, _onShop, _onSlotUnlock;
    std::function<void(const std::string&)> _onProp;
    ScenePopup::OnSubScene _subSceneHook;
    ScenePopup::OnNotify _notifyHook;
    ScenePopup _layer, _coinBar;
    std::string _file;
    Scenes _scenes;
    Nodes _nodes;
    SlotAnchors _slotAnchors, _slotAnchorsBefore;
};

}  // namespace Vellora
