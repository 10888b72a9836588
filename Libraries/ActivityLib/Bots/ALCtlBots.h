#pragma once

#include "ActivityLib/Bots/ALBotData.h"
#include "engine/values/Ref.h"

namespace actlib {

class ALBaseRuntime;

/// The opponents of a round. How each will do is drawn at the start and stored, so they go on while the game is closed.
class ALCtlBots : public engine::Ref {
public:
    /// The stored ones, or else so many new ones. The caller holds one reference.
    static ALCtlBots* create(ALBaseRuntime* runtime, int count);
    void init(ALBaseRuntime* runtime, int count);

    /// New ones in the place of these. Does not store them.
    void createBots(int count);
    /// Lets them race to a target, within the round's time. Stage types 1 and 2 are slower than all others.
    void initBots4SpaceLike(int players, int target, int stageType);
    void setBotsStrategy(int) {}

    /// Sets and stores the scores of so many seconds after they were made.
    void updateBotsData(int elapsed);
    /// Sets the scores of so many seconds after the bots were made, and stores nothing.
    void moveTo(int elapsed);
    void saveBots();

    /// In the order in which they were made.
    std::vector<ALBotData>& getBotsData() { return _bots; }
    /// From 1 on. A tie goes to the player.
    int rankOf(int score) const;

private:
    std::vector<ALBotData> _bots;
    ALBaseRuntime* _runtime = nullptr;
};

}  // namespace actlib
