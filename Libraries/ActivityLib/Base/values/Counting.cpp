/*
 * Runs a counter display as a repeating job on a node, in at most 30 steps.
 */
#include "ActivityLib/Base/values/Counting.h"

#include "engine/nodes/Node.h"

namespace actlib {

void countUp(engine::Node* node, std::string_view key, int from, int to, float seconds, std::function<void(int)> show) {
    constexpr int MostSteps = 30;
    const int steps = std::min(std::abs(to - from), MostSteps);
    if (!node || steps == 0) return show(to);
    const float interval = seconds / float(steps);
    const auto next = [=, done = std::make_shared<int>(0)](float) {
        // Multiplying before dividing lands the last step exactly on the goal: 0 to 100 shows 3,
        // 6, 10 and so on up to 100.
        show(from + int(int64_t(to - from) * ++*done / steps));
    };
    node->schedule(next, key, {interval, unsigned(steps - 1), interval});
}

}  // namespace actlib
