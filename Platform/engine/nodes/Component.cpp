/*
 * Ends the updates of a component that does not override update.
 */
#include "engine/nodes/Component.h"

#include "engine/scheduler/Scheduler.h"

namespace engine {

void Component::update(float) {
    Scheduler::get().unscheduleUpdate(this);
}

}  // namespace engine
