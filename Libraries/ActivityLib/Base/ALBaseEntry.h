#pragma once

#include "ActivityLib/Base/pages/Pages.h"

namespace actlib {

class ALBaseRuntime;
class TokenFlight;

/// An event's icon on the map: counts down, opens the event's pages, and takes in the tokens of won levels.
class ALBaseEntry : public engine::Ref {
public:
    ALBaseEntry();
    ~ALBaseEntry() override;

    /// Null for an event without an icon, and after `exit`.
    engine::RefPtr<Page> layer;

    /// Reads the scene, whose "初始化" runs when it first comes on stage.
    virtual void init(ALBaseRuntime* runtime);
    virtual void refresh();
    /// At most ten tokens fly in from the side. Without icon or token `done` comes at once.
    virtual void showCollectAnim(int count, bool doubled, Continuation done);
    /// Ends the flight; its `done` never comes.
    virtual void skipCollecting();
    /// Lets go of the layer, and the runtime lets go of this. A flight's `done` comes in the next frame.
    virtual void exit();

    virtual void doAfterDetailClosed() {}
    virtual void doBeforeExit() {}
    /// Before each of the scene's functions "初始化", "刷新" and "收集完成".
    virtual void setQuiverVars();
    virtual void doWhileDisplayed() {}
    virtual void onNotifyDevelopment(const QuiverNotifyData& told);

protected:
    ALBaseRuntime* runtime = nullptr;
    Continuation collectCallback;

private:
    void onClick();
    void openPage();
    int secondsLeft() const;
    void collected();

    engine::RefPtr<TokenFlight> _flight;
};

}  // namespace actlib
