#pragma once

#include <functional>
#include <string>

namespace Vellora {

class ITutorialView;

/// Leads the player through the steps of the one level that explains the game.
class ITutorialController {
public:
    virtual ~ITutorialController() = default;

    virtual void init(ITutorialView* view) = 0;
    /// Whether the file holds at least one step. A file that says nothing of a tutorial changes nothing.
    virtual bool load(const std::string& file) = 0;
    /// False on other levels than the file's, without steps, and without a view.
    virtual bool tryStart(int level) = 0;

    virtual bool isActive() const = 0;
    /// From 0.
    virtual int getCurrentStep() const = 0;
    virtual bool isCurrentStepBoardGridGuide() const = 0;
    virtual bool isCurrentStepSlotStripGuide() const = 0;

    /// The player did something that counts: ends the step if it was done inside the guide's area.
    virtual void advanceByGameplay() = 0;
    /// Ends the step once its condition holds. Forgotten with each `reset`.
    virtual void setStepAdvanceCondition(int step, std::function<bool()> condition) = 0;
    /// Asks the condition of the current step. While a guide leaves, it waits for the next one.
    virtual void notifyResultEvent() = 0;

    virtual void reset() = 0;
    virtual void setOnComplete(std::function<void()> callback) = 0;
};

}  // namespace Vellora
