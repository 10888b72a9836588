#include "hollix_sdk/HolliXClass/tools/HollixTime.h"

#include <thread>

#include "base/Busy.h"
#include "base/Clock.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/tools/Ntp.h"

namespace {

constexpr int64_t ToleratedSeconds = 3;
constexpr float TickSeconds = 100;
constexpr int TicksOnceSynced = 5;

/// The device's clock holds as long as it is near enough.
int64_t choose(int64_t serverTime, int64_t deviceTime) {
    return std::abs(serverTime - deviceTime) > ToleratedSeconds ? serverTime : deviceTime;
}

}  // namespace

void updateTimeInfo(HollixTimeInfo& info, int64_t serverTime) {
    info.clientTimestamp = HollixTime::getClientTimestamp();
    info.timestamp = info.serverTimestamp = choose(serverTime, info.clientTimestamp);
    info.isServerTime = info.timestamp != info.clientTimestamp;
    const time_t time = info.timestamp;
    gmtime_r(&time, &info.utcTm);
    info.localTm = base::clock::toLocal(double(time));
}

HollixTime* HollixTime::getInstance() {
    static auto* time = new HollixTime;
    return time;
}

HollixTime::HollixTime() : _base{getClientTimestamp(), base::clock::Moment::now(), false} {
    engine::Scheduler::get().schedule([this](float) { tick(); }, this, "HollixTimeCalibrateTime", TickSeconds);
}

int64_t HollixTime::getClientTimestamp() {
    return int64_t(base::clock::wallSeconds());
}

HollixTimeInfo HollixTime::getTimeInfo() const {
    const std::lock_guard guard(_mutex);
    HollixTimeInfo info;
    updateTimeInfo(info, _base.time + int64_t(_base.taken.seconds()));
    info.isSynced = _base.hasSynced;
    return info;
}

void HollixTime::tick() {
    if (getTimeInfo().isSynced && _tickCount < TicksOnceSynced) {
        ++_tickCount;
    } else {
        calibrateTime();
        _tickCount = 1;
    }
}

void HollixTime::calibrateTime() {
    if (!hasNtpServer() || _calibrating.exchange(true)) return;
    std::thread([this, busy = base::Busy()] { workerFunction(); }).detach();
}

void HollixTime::workerFunction() {
    _updateTimeInfoWithServer();
    _calibrating = false;
}

bool HollixTime::_updateTimeInfoWithServer() {
    int64_t serverTime = 0;
    if (!queryNtpTime(serverTime)) return false;
    const std::lock_guard guard(_mutex);
    _base = {choose(serverTime, getClientTimestamp()), base::clock::Moment::now(), true};
    return true;
}
