#pragma once

namespace engine {
class Node;
}

/// What the settings popup of the map asks the game.
class OutGameSettingDelegateImpl {
public:
    /// Under which the account module shows its pages.
    void setParentNode(engine::Node* node) { _parentNode = node; }

private:
    engine::Node* _parentNode = nullptr;
};

/// The newer settings popup of the map. None stands for a game without it.
class OutGameSettingSystem {
public:
    static OutGameSettingSystem* create() { return nullptr; }

    /// Not owned.
    void setDelegate(OutGameSettingDelegateImpl* delegate) {}
    void setParentNodes(engine::Node* entrance, engine::Node* popup) {}
    void show() {}
};
