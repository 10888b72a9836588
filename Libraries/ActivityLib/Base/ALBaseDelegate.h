#pragma once

#include <string>
#include <vector>

#include "ActivityLib/Base/Continuation.h"
#include "engine/values/Geometry.h"

namespace engine {
class Node;
}

namespace actlib {

/// All that an event needs of the game around it. An event that needs more derives an interface of its own, virtually.
class ALBaseDelegate : public engine::Ref {
public:
    // ---- The icon on the map. The layer is null for an event without one.

    /// False refuses it, and the event with it.
    virtual bool addEntry(engine::Node* layer) = 0;
    virtual void entryRemoved(engine::Node* layer) = 0;

    // ---- Cycles and rounds

    virtual bool canBeginNewCircle() = 0;
    virtual void roundStarted() = 0;
    virtual void roundEnded() = 0;
    /// The highest level that the player has reached.
    virtual int getMaxLvId() = 0;

    // ---- Rewards. Each is given and saved inside the call; what flies only shows it.

    /// Where a reward of this kind flies to. May be null.
    virtual engine::Node* getNd4Reward(const std::string& name) = 0;
    /// Coins that fly from a place in the world. `done` comes when they have landed, perhaps inside the call.
    virtual void giveReward2Coin(engine::Vec2 from, int amount, Continuation done) = 0;
    virtual void giveReward(const std::string& name, const std::string& count) = 0;
    virtual void giveRewardSilently(const std::string& name, const std::string& count) = 0;

    /// Starts the next level.
    virtual void playMetaGame() = 0;

    // ---- The player, and the faces of opponents

    virtual std::string getUserName() = 0;
    virtual int getUserPictureId() = 0;
    virtual int getUserPictureSize() = 0;
    /// Appends them.
    virtual void fetchPictureIds(std::vector<int>& ids) = 0;
    virtual std::string getPictureName(int id) = 0;
    virtual std::string getPicturesPlist(int id) = 0;

    /// Asks for the system's `update` when the map is ready next. A quiet step shows no page.
    virtual void needUpdate(bool quiet) = 0;
    virtual engine::Size getDesignResolutionSize() = 0;
    virtual void behavStat(const std::string& event, int code, int value) = 0;

    /// Whether the player has left the map in the middle of the event's steps. The rest then waits for the next call.
    virtual bool isUpdateInterrupted() const { return false; }
};

/// The codes of `behavStat` that all events share, and the values of the last two.
namespace stat {
constexpr int CycleStarted = 1, RoundStarted = 2, Collected = 8, PageShown = 20, PageClosed = 21;
constexpr int StartupPage = 1, DetailPage = 2;
}  // namespace stat

}  // namespace actlib
