#pragma once

#include <map>

/// Holds back the two regular reports: the longer a player has had the game, the rarer they go. It belongs to the main
/// thread.
class ServerSendController {
public:
    enum SERVER_TYPE { SERVER_TYPE_RETAINED = 0, SERVER_TYPE_GT_USER = 1 };

    static ServerSendController* getInstance();

    bool isSendCheckOk(SERVER_TYPE type) const;
    /// The rule itself. Times are seconds since 1970, and 0 is never, as is one that lies in the future; the day is a
    /// number of UTC days since then.
    bool isSendCheckOk(int lastSendTime, int unused, int firstLaunchDay, int now) const;
    void onSendSuccess(SERVER_TYPE type);

    /// Both may go at once again, unless it is an ad that covers the game.
    void resetAllOnPause();

private:
    ServerSendController();

    std::map<SERVER_TYPE, int> _lastSendTime;
    int _firstLaunchDay;
};
