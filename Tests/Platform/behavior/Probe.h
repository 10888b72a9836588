/*
 * Provides an agent and a workspace with which behaviour trees can be tested without files on
 * disk. A test gets a Probe with its tree set from ProbeWorkspace::run, prepares statuses or
 * functions in it, and afterwards reads in notes what the tree called and in which order. Both
 * kinds of preparation are looked up by the text that the tree passes to the method.
 */
#pragma once

#include <deque>
#include <map>

#include "behavior/Agent.h"
#include "behavior/Workspace.h"

/// An agent that writes down what its tree does and answers what the test tells it.
class Probe : public behavior::Agent {
public:
    static behavior::AgentType type() {
        behavior::AgentType type("Probe", [] { return base::make<Probe>(); });
        type.add(behavior::method<&Probe::note>("note"));
        type.add(behavior::method<&Probe::poll>("poll"));
        type.add(behavior::method<&Probe::call>("call"));
        type.add(behavior::method<&Probe::isOpen>("isOpen"));
        type.add(behavior::method<&Probe::twice>("twice"));
        type.add(behavior::method<&Probe::join>("join"));
        type.add(behavior::property<&Probe::count>("count"));
        type.add(behavior::property<&Probe::speed>("speed"));
        type.add(behavior::property<&Probe::name>("name"));
        return type;
    }

    void note(const std::string& text) { notes += text; }

    /// The next of the answers given for this name, then success.
    behavior::Status poll(const std::string& text) {
        notes += text;
        // Each digit is one status by its number, taken from the front: "12" answers 1, then 2.
        auto& queue = answers[text];
        if (queue.empty()) return behavior::Status::Success;
        const int answer = queue.front() - '0';
        queue.erase(0, 1);
        return static_cast<behavior::Status>(answer);
    }

    /// Runs what the test wants to happen inside an action.
    void call(const std::string& text) {
        notes += text;
        if (const auto found = calls.find(text); found != calls.end()) {
            // A copy, because the function may change calls and so destroy the entry it runs from.
            const auto copy = found->second;
            copy();
        }
    }

    bool isOpen(const std::string& door) const { return door == "open"; }
    float twice(float number) const { return 2 * number; }
    std::string join(const std::string& a, bool b, int32_t c, float d) const {
        // For a, true, 3 and 1.5 this gives a+3/15; the number keeps its tenths and the rest is
        // cut off.
        return a + (b ? "+" : "-") + std::to_string(c) + "/" + std::to_string(static_cast<int>(d * 10));
    }

    std::string notes;
    std::map<std::string, std::string> answers;
    std::map<std::string, std::function<void()>> calls;
    int32_t count = 0;
    float speed = 0;
    std::string name;
};

/// A workspace whose files are in memory.
struct ProbeWorkspace : behavior::Workspace {
    // The base is built before files and reads, so the loader may capture this here but must not
    // be called until those members exist.
    ProbeWorkspace()
        : Workspace([this](const std::string& path) -> std::optional<std::string> {
              // Counts failed look-ups too.
              ++reads;
              const auto found = files.find(path);
              if (found == files.end()) return {};
              return found->second;
          }) {
        addType(Probe::type());
    }

    // The cast holds because the name Probe is registered with a factory that makes a Probe.
    base::RefPtr<Probe> makeProbe() { return static_cast<Probe*>(makeAgent("Probe").get()); }

    /// An agent with a tree that holds `body`, or none.
    base::RefPtr<Probe> run(const std::string& body) {
        // The number is the count of files so far, so taking one out could make a later tree reuse
        // a name and overwrite its text.
        const std::string path = "tree" + std::to_string(files.size());
        files[path + ".xml"] = "<tree agent=\"Probe\">\n" + body + "\n</tree>";
        auto probe = makeProbe();
        return probe->setTree(path) ? probe : nullptr;
    }

    std::map<std::string, std::string> files;
    int reads = 0;
};
