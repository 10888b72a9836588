#include "deruvo/flow/EngineTickProvider.h"

#include <cstdint>

#include "engine/scheduler/Scheduler.h"

namespace Vellora {

EngineTickProvider::EngineTickProvider() : _tickKey("game_tick_" + std::to_string(reinterpret_cast<uintptr_t>(this))) {}

void EngineTickProvider::start(Tick tick) {
    _callback = std::move(tick);
    const auto job = [this](float seconds) {
        if (const auto call = _callback) call(seconds);
    };
    engine::Scheduler::get().schedule(job, this, _tickKey, 0);
}

void EngineTickProvider::stop() {
    engine::Scheduler::get().unschedule(this, _tickKey);
    _callback = nullptr;
}

}  // namespace Vellora
