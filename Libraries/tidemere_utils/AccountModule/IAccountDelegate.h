#pragma once

/// What the account module asks the game.
class IAccountDelegate {
public:
    virtual ~IAccountDelegate() = default;
    /// How far the player is on this phone.
    virtual int getLevelID() = 0;
};
