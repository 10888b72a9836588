#pragma once

namespace Vellora {

class IGameController;
class IGameModel;
class IShopPopupView;

/// This game has no shop: nothing opens.
class ShopController {
public:
    void init(IGameController* controller, IGameModel* game, IShopPopupView* view) {
        _controller = controller;
        _game = game;
        _view = view;
    }
    void open() {}

private:
    IGameController* _controller = nullptr;
    IGameModel* _game = nullptr;
    IShopPopupView* _view = nullptr;
};

/// Nor does it sell lives.
class EnergyPopupController {
public:
    void init() {}
    void open() {}
    void close() {}
};

}  // namespace Vellora
