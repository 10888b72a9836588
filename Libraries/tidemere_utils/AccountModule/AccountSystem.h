#pragma once

namespace engine {
class Node;
}

/// What the account module asks the game.
class IAccountDelegate {
public:
    virtual ~IAccountDelegate() = default;
    virtual int getLevelID() = 0;
};

/// Lets the player sign in and keep the progress in the cloud. None stands for a game without accounts.
class AccountSystem {
public:
    static AccountSystem* create() { return nullptr; }
    static AccountSystem* getInstance() { return nullptr; }

    void setDelegate(IAccountDelegate* delegate) {}
    /// Pages are shown on the node.
    void onSaveProgress(engine::Node* node) {}
    /// Only when the player has switched automatic saving on.
    void onAutoSaveProgress(engine::Node* node) {}
};
