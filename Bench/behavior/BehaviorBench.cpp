/*
 * Times one step of a thousand agents that share the text of one waiting tree. The method is bound
 * to the agent type before the type moves into the workspace, which then makes the agents; they
 * get their tree and a first step outside the measured loop.
 */
#include <benchmark/benchmark.h>

#include "behavior/Agent.h"
#include "behavior/Workspace.h"

namespace {

class Guard : public behavior::Agent {
public:
    behavior::Status watch(const std::string&) { return behavior::Status::Running; }
};

constexpr const char* Waiting = R"(
    <tree agent="Guard">
      <sequence>
        <wait>0</wait>
        <parallel>
          <sequence><action call="watch">the gate in the north wall</action></sequence>
          <loop times="3"><wait>1000</wait></loop>
        </parallel>
      </sequence>
    </tree>)";

/// One round is a thousand trees, each of which asks an action that runs and a wait that isn't over.
void thousandWaitingTrees(benchmark::State& state) {
    // Hands out the same text whatever the name, so the "guard" of setTree below needs no file.
    behavior::Workspace workspace([](const std::string&) { return std::optional<std::string>(Waiting); });
    behavior::AgentType type("Guard", [] { return base::make<Guard>(); });
    type.add(behavior::method<&Guard::watch>("watch"));
    workspace.addType(std::move(type));

    std::vector<base::RefPtr<behavior::Agent>> agents(1000);
    for (auto& agent : agents) {
        agent = workspace.makeAgent("Guard");
        // A tree that failed or ended would be cheap to step, so anything but Running stops the
        // benchmark.
        if (!agent->setTree("guard") || agent->step() != behavior::Status::Running) state.SkipWithError("no tree");
    }
    for (auto _ : state)
        for (auto& agent : agents) benchmark::DoNotOptimize(agent->step());
}

}  // namespace

BENCHMARK(thousandWaitingTrees)->Unit(benchmark::kMicrosecond);
