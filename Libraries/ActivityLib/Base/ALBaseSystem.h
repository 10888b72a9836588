#pragma once

#include <map>

#include "ActivityLib/Base/ALBaseRuntime.h"

namespace actlib {

/// What a level has yielded, by the name of the resource.
using Collected = std::map<std::string, int>;

/// The face that an event shows to the game: it hears of levels, and shows its news when the map is ready.
class ALBaseSystem : public engine::Ref {
public:
    /// For an event's `create`: its four parts, linked. The caller holds one reference. Null, with a line in the log,
    /// for a file that is broken or can't work.
    template <class System, class Runtime, class Conf = ALBaseConf, class UserData = ALBaseUserData>
    static System* assemble(const std::string& configFile) {
        vornutils::BaseConf* file = EventFile::read(configFile);
        if (!file) return nullptr;
        const auto conf = engine::make<Conf>(file);
        if (!canWork(*conf)) return nullptr;
        auto* system = new System;
        system->runtime = engine::make<Runtime>();
        system->runtime->system = system;
        system->runtime->conf = conf;
        system->runtime->userData = engine::make<UserData>(conf->getKey4UserData());
        return system;
    }
    ~ALBaseSystem() override;

    engine::RefPtr<ALBaseRuntime> runtime;

    // ---- In the order in which the game calls them

    virtual void setDelegate(ALBaseDelegate* delegate) { runtime->delegate = delegate; }
    /// Puts the icon on the map when the event is open.
    virtual void init(bool entryOnLeft);
    virtual void levelFinished(int level, bool won, bool doubled, const Collected& collected);
    /// Shows what is pending, one after the other: start-up page, tokens, entry reward, detail page. `done` comes once,
    /// unless the player leaves the map before.
    virtual void update(Continuation done);
    /// Between the tokens and what follows them.
    virtual void doAfterResCollected(Continuation done) { run(done); }
    virtual void skipCollectingRes();
    virtual void showDetailPage(Continuation done) { runtime->showDetailPage(std::move(done)); }
    /// Takes the icon away, too.
    virtual void endRound();
    virtual void removeEntry();
    /// For whoever acts on the event: once its cycle is over and its last round settled, the icon goes, and comes back
    /// if the next cycle is open. Before that nothing happens, and the answer is false.
    bool renew();

    // ---- How it stands

    virtual std::string getName();
    virtual bool isActive() { return runtime->active; }
    /// Whether a round has started since the last cycle ended.
    virtual bool participated();
    virtual bool hasFinished();
    virtual int64_t getTSActivated() { return runtime->userData->getTSActivated(); }
    /// Whether `update` has a page to show.
    bool owesPage() const;

    // ---- For tools

    /// False while a round is running.
    virtual bool updateCfg(const std::string& text);
    virtual void addActCoin(int count) { runtime->userData->someResourcesGot(count); }
    void setDuration(const std::string& duration);

protected:
    /// Makes the icon and offers it to the delegate. Refused, the event is inactive and the answer false.
    bool placeEntry();

private:
    static bool canWork(const ALBaseConf& conf);
    bool leaveOldCycle();
    void openWith(int level, bool won);
    void startRoundByWin();
    void count(bool doubled, const Collected& collected);
    void askForStartupPage();
    void askForEntryRewards();
    void showResources(Continuation goOn);
    void openNext(const Continuation& goOn);
};

}  // namespace actlib
