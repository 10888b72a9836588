#pragma once

#include "ActivityLib/Base/ALBaseConf.h"
#include "ActivityLib/Base/ALBaseDelegate.h"
#include "ActivityLib/Base/ALBaseUserData.h"

namespace vornutils {
class QUQuiverLayer;
}

namespace actlib {

class ALBaseDetailPage;
class ALBaseEntry;
class ALBaseSystem;
class ALCtlBots;

/// The heart of an event: its clock, and the links through which all its parts reach each other.
///
/// A cycle is the span in which the event is open. Within it the player plays rounds. Both may be followed by a
/// cool-down. Neither starts without the server's time; times are seconds since 1970.
class ALBaseRuntime : public engine::Ref {
public:
    ALBaseRuntime();
    ~ALBaseRuntime() override;

    ALBaseSystem* system = nullptr;
    engine::RefPtr<ALBaseEntry> entry;       ///< While the event is on the map.
    ALBaseDetailPage* detailPage = nullptr;  ///< While it is open.
    engine::RefPtr<ALBaseConf> conf;
    engine::RefPtr<ALBaseUserData> userData;
    ALBaseDelegate* delegate = nullptr;
    engine::RefPtr<ALCtlBots> bots;  ///< Of the last round, until the next one starts. May be null.

    bool active = false;  ///< A round is running, or may start now.
    bool entryOnLeft = false;

    // ---- What the system's next `update` shows. Whoever sets one tells the delegate `needUpdate`.

    bool startupPagePending = false;
    int resourcesToShow = 0;
    bool resourcesDoubled = false;
    bool entryRewardsPending = false;
    bool detailPagePending = false;
    /// Has the system's next `update` show one of these.
    void askFor(bool& pendingPage);

    // ---- The clock

    /// The server's, or else the device's.
    int64_t getTimeNow() const;
    /// When a round or cycle that ends now has ended. That is the server's time; without it the device's, as far as
    /// that lies within the duration.
    int64_t endOf(int64_t start, int duration) const;
    /// The same for the running round, but never later than its time.
    int64_t endOfRound() const;
    /// Opens or closes the cycle as the time says, and sets `active`.
    virtual void checkTime();
    /// False when neither a cycle nor a round can begin within the next two seconds.
    bool mayOpenSoon() const;
    /// At the program's start: takes up the running round.
    virtual void doAfterInit();

    virtual bool startANewCycle();
    /// 0 means now.
    virtual void endCycle(int64_t time);
    virtual bool isCycleTimeOut();
    /// Whether the cycle is over. Ends one whose time has passed, unless a round still runs. Without the server's time
    /// the device's decides, and nothing is stored: it may be wrong.
    bool closeCycle();
    /// Less than 0 when the time is over.
    int getSecondsLeftInCycle() const;

    virtual bool startANewRound();
    /// 0 means now. Ends the cycle too when its time is over.
    virtual void endRound(int64_t time);
    /// Started and not ended, whatever the time.
    virtual bool roundIsValid();
    virtual bool isRoundTimeout();
    virtual bool isInRoundCooldown();
    int getSecondsLeftInRound() const;

    /// From now on `roundTimeout` comes once, within a second after the round's time.
    void startTimeoutChecking();
    virtual void roundTimeout() {}
    /// Asks for the detail page of a round whose time is over, until it has been open.
    void checkIfNeedPopupDetailPg();

    virtual void updateCfg(const std::string& text) {}

    // ---- Opponents

    virtual int getBotsCnt() { return conf->getPlayersCnt() - 1; }
    /// Moves their scores on to now, and tells the detail page.
    void syncBotsWithNetworkTime();

    // ---- Icon and pages. Each continuation comes once, when the page has gone.

    /// Makes the icon and keeps it in `entry`.
    virtual ALBaseEntry* createEntry();
    /// An event's own is `open(new ItsPage, done)`.
    virtual void showDetailPage(Continuation done) = 0;
    virtual std::string getDetailPageResName() { return conf->getDetailPageResName(); }
    virtual void showStartupPage(Continuation done);
    /// For variables of the event's own.
    virtual void setQuiver4StartupPage(vornutils::QUQuiverLayer* page) {}
    virtual void showInfoPage();
    /// Marks the entry reward as given, and hands it out.
    virtual void giveEntryRewards(Continuation done);

    /// Starts a `CtlRewardProcess` on a scene. Store the mark that says so in the same call.
    void handOut(const std::string& scene, const RewardList& rewards, Continuation done,
                 const std::function<void(vornutils::QUQuiverLayer*)>& setUp = nullptr);
    /// Pays without showing anything.
    void giveSilently(const RewardList& rewards);
    /// The delegate's `behavStat` under this event's name.
    void report(int code, int value = 0);

protected:
    /// For `createEntry`.
    template <class Entry>
    ALBaseEntry* makeEntry() {
        entry = engine::make<Entry>();
        return entry.get();
    }
    /// Shows a new page on the running scene.
    void open(ALBaseDetailPage* page, Continuation done);
    /// For how long the opponents have played, up to the round's end.
    int secondsOfBots() const;

private:
    int64_t startOfCycle(int64_t now, int secondsIntoWindow) const;
    bool mayStartRound(int64_t now) const;
    bool canSettle();
};

/// 0 while there is none.
int64_t serverTime();
bool isNetworkAvailable();

}  // namespace actlib
