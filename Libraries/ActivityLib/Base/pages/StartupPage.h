#pragma once

#include "ActivityLib/Base/pages/Pages.h"

namespace actlib {

class ALBaseRuntime;

/// The page that explains an event and starts its round. It lives as long as its layer, and only one button counts.
class StartupPage : public engine::Ref {
public:
    /// `done` comes when the page is closed, or after the reward and the detail page that follow a start.
    static void show(ALBaseRuntime* runtime, Continuation done);

private:
    void onNotifyDevelopment(const QuiverNotifyData& told);
    void play();
    void close();
    void start();
    void waitForServerTime();
    /// Unless the cycle is over, or a won level has started the round before: then the page only closes.
    void startRound();
    void leave();
    /// Runs later, unless the event is gone by then.
    void later(float seconds, Continuation work);

    ALBaseRuntime* _runtime = nullptr;
    Page* _layer = nullptr;
    Continuation _done;
    bool _leaving = false;  ///< Also once a round has started.
    bool _closing = false;
    bool _continueOnStartupClose = true;
    int _netTimeChecks = 0;
};

/// A short line that asks the player to go online.
void showNetworkHint();

}  // namespace actlib
