#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"
#include "map/MapUIModule.h"

namespace actlib {
class ALBaseSystem;
}

/// The shell's side of one event: answers what the event asks of the game, and runs its steps when the map is ready.
///
/// Rewards go to the shell alone, never to the puzzle: "coin", "life" and "reward_double".
class ActBaseDelegateImpl : public MapUIModule, public virtual actlib::ALBaseDelegate {
public:
    explicit ActBaseDelegateImpl(std::string name = "", int sourceId = 200)
        : name(std::move(name)), sourceId(sourceId) {}

    std::string name;  ///< The event's key in the activity file.
    int sourceId;      ///< Under which its rewards are recorded.
    actlib::ALBaseSystem* system = nullptr;

    // ---- For the map

    bool needDoWhileMapIsReady(bool& nonBlocking) const override;
    void doWhileMapIsReady(std::function<void()> done) override;
    void skip() override;
    void passEnded() override;
    int getPriority() override { return _nonBlocking ? QuietPriority : PagePriority; }
    bool isOtherExcluded() override { return !_nonBlocking; }

    // ---- For the event

    bool addEntry(engine::Node* layer) override;
    void entryRemoved(engine::Node* layer) override;
    bool canBeginNewCircle() override;
    void roundStarted() override {}
    void roundEnded() override {}
    int getMaxLvId() override;

    engine::Node* getNd4Reward(const std::string& reward) override;
    void giveReward2Coin(engine::Vec2 from, int amount, actlib::Continuation done) override;
    void giveReward(const std::string& reward, const std::string& count) override;
    void giveRewardSilently(const std::string& reward, const std::string& count) override;
    void playMetaGame() override;

    std::string getUserName() override { return ""; }
    int getUserPictureId() override { return 0; }
    int getUserPictureSize() override { return 126; }
    void fetchPictureIds(std::vector<int>& ids) override;
    std::string getPictureName(int id) override;
    std::string getPicturesPlist(int id) override;

    void needUpdate(bool quiet) override;
    engine::Size getDesignResolutionSize() override { return {1080, 2080}; }
    void behavStat(const std::string& event, int code, int value) override;
    bool isUpdateInterrupted() const override { return _interrupted; }

protected:
    static constexpr int QuietPriority = 10, PagePriority = 95;

    bool _nonBlocking = true;
    bool _stepPending = false;

private:
    std::string position() const;
    bool checkPlace(bool hasPlace);
    void addCoins(int amount);
    void record(int kind, int amount) const;

    bool _atWork = false;
    bool _toldOfPlace = false;
    bool _interrupted = false;  ///< From leaving the map at work until the next step.
};
