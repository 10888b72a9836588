#pragma once

#include <memory>

namespace dsi_activity {

/// For answers that may come when nobody waits for them any more.
class Lifetime {
public:
    /// Answers a function that calls `work` as long as this object lives, and does nothing afterwards.
    template <class Work>
    auto guard(Work work) const {
        return [life = std::weak_ptr(_life), work](auto... arguments) {
            if (!life.expired()) work(arguments...);
        };
    }

private:
    std::shared_ptr<bool> _life = std::make_shared<bool>();
};

}  // namespace dsi_activity
