#pragma once

#include "drovik/script/VornBehaviacTree.h"
#include "drovik/script/waiters/Waiters.h"

namespace drovik {

/// Runs another tree, in this scene or in a sub-scene. The waiting tree sees a success once that one has ended, however
/// it did, and a failure when there is none.
class SubTreeWaiter : public WaitableStateBase, public vorn::VornBehaviacTreeDelegate {
public:
    /// `target` is the manager that runs the tree; without one the waiter fails.
    static SubTreeWaiter* create(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree,
                                 const std::map<std::string, bool>& bools,
                                 const std::map<std::string, std::string>& texts, const std::string& treeName,
                                 QuiverVornManager* target) {
        return createWaiter<SubTreeWaiter>(manager, fatherTree, vorn::TreeArguments{bools, texts}, treeName, target);
    }
    SubTreeWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, vorn::TreeArguments arguments,
                  std::string treeName, QuiverVornManager* target);
    ~SubTreeWaiter() override;

    void run(QuiverErrorInfo& error) override;
    void onTreeRunningEnd(vorn::VornBehaviacTree* tree, int status, const std::string& treeName) override;

private:
    vorn::TreeArguments _arguments;
    std::string _treeName;
    engine::WeakPtr<QuiverVornManager> _target;
    engine::WeakPtr<vorn::VornBehaviacTree> _subTree;
};

/// Runs a tree again and again, each time as a new instance, until that tree says `onLoopEnd`.
class LoopWaiter : public WaitableStateBase, public vorn::VornBehaviacTreeDelegate {
public:
    static LoopWaiter* create(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree,
                              const std::map<std::string, bool>& bools, const std::map<std::string, std::string>& texts,
                              const std::string& bodyName) {
        return createWaiter<LoopWaiter>(manager, fatherTree, vorn::TreeArguments{bools, texts}, bodyName);
    }
    LoopWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, vorn::TreeArguments arguments,
               std::string bodyName);
    ~LoopWaiter() override;

    void run(QuiverErrorInfo& error) override;
    void onTreeRunningEnd(vorn::VornBehaviacTree* tree, int status, const std::string& treeName) override;

    /// Rounds begun.
    int getLoopTimes() const { return _loopTimes; }
    /// For the body: no round follows this one.
    void onLoopEnd();

private:
    /// Rounds that end at once follow each other inside the call. After so many in a row the next one waits for the
    /// tick, so that a body that never ends its loop doesn't stop the game.
    static constexpr int MaxRoundsAtOnce = 1000;

    void runRounds();
    bool startRound(bool atOnce);

    vorn::TreeArguments _arguments;
    std::string _bodyName;
    engine::WeakPtr<vorn::VornBehaviacTree> _bodyTree;
    int _loopTimes = 0;
    bool _running = false;  ///< Inside `runRounds`.
    bool _roundEnded = false;
};

}  // namespace drovik
