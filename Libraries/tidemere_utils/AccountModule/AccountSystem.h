#pragma once

#include <memory>

#include "tidemere_utils/AccountModule/IAccountDelegate.h"

namespace engine {
class Node;
}
class AccountController;

/// Lets the player sign in and keep the progress in the cloud. Every call returns at once; what follows is shown on
/// pages below the given node.
class AccountSystem {
public:
    /// At every launch, before anything reads progress: makes a save live that the run before has downloaded.
    static void commitRestoredSave();

    /// One at a time. The caller owns it.
    static AccountSystem* create();
    /// Null without one.
    static AccountSystem* getInstance() { return _instance; }
    ~AccountSystem();

    /// Not owned.
    void setDelegate(IAccountDelegate* delegate);

    /// Tells the player, once, when the commit of this launch has failed.
    void showFailedRestore(engine::Node* parent);

    /// The player asks for it. Takes over a save that is under way.
    void onSaveProgress(engine::Node* parent);
    /// Only once the player has saved, and while no save is under way. Shows nothing but a conflict and a restore.
    void onAutoSaveProgress(engine::Node* parent);

private:
    AccountSystem();

    static inline AccountSystem* _instance = nullptr;
    static inline bool _hasRestoreFailed = false;
    std::unique_ptr<AccountController> _controller;
};
