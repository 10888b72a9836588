// A tick of a thousand trees, each of which asks an action that runs and a wait that isn't over.

#include "../Verdicts.h"
#include "behavior/Agent.h"
#include "behavior/Workspace.h"

namespace {

// Its action stays Running, so the tree has to ask it again in every tick and can't finish through
// it.
struct Guard : behavior::Agent {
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

}  // namespace

int main() {
    behavior::Workspace workspace([](const std::string&) { return std::optional<std::string>(Waiting); });
    behavior::AgentType type("Guard", [] { return base::make<Guard>(); });
    type.add(behavior::method<&Guard::watch>("watch"));
    workspace.addType(std::move(type));

    // Declared after the workspace that makes them, so the agents are gone before it is.
    std::vector<base::RefPtr<behavior::Agent>> agents(1000);
    for (auto& agent : agents) {
        agent = workspace.makeAgent("Guard");
        agent->setTree("guard");
    }
    bool areWaiting = true;
    const auto tick = [&] {
        // The step stands to the right of &=, so it is taken even after another agent has failed
        // to wait. With && the later ones would be skipped and the tick would look cheaper.
        for (auto& agent : agents) areWaiting &= agent->step() == behavior::Status::Running;
    };
    // The fastest of 100 ticks counts; 0.2 ms for a thousand trees leave 0.2 us for each.
    bench::atMost("a tick of 1,000 waiting trees", bench::fastestOf(100, tick), 0.2, "ms");
    bench::works("they all wait", areWaiting);
    return bench::hasFailed;
}
