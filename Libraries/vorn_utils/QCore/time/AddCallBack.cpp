#include "vorn_utils/QCore/time/AddCallBack.h"

#include "engine/scheduler/Scheduler.h"

namespace vornutils {

void QU_addCallBack(std::function<void()> callback, float delay) {
    if (!callback) return;
    // The job belongs to its own callback.
    const auto held = std::make_shared<const std::function<void()>>(std::move(callback));
    engine::Scheduler::get().scheduleOnce([held](float) { (*held)(); }, held.get(), "QU_addCallBack", delay);
}

}  // namespace vornutils
