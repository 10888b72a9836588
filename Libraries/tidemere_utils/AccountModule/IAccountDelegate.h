#pragma once

/// What the account module asks the game.
class IAccountDelegate {
public:
    virtual ~IAccountDelegate() = default;
    /// How far the player is on this phone.
    virtual int getLevelID() = 0;
    /// Whether a question that nobody has asked for may come up now. It waits otherwise.
    virtual bool isScreenFree() { return true; }
};
