#include "sound/VornWise.h"

#include <thread>

#include "base/Busy.h"
#include "base/Log.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "sound/AudioProtocolWise.h"
#include "sound/LibCsv.h"
#include "sound/QamWwise.h"
#include "sound/caches/BankCache.h"
#include "sound/caches/EmitterCache.h"
#include "sound/caches/EventCache.h"
#include "sound/caches/VolumeCache.h"

VornWise::VornWise()
    : _emitterCache(std::make_unique<EmitterCache>()),
      _eventCache(std::make_unique<EventCache>()),
      _bankCache(std::make_unique<BankCache>(*this)),
      _volumeCache(std::make_unique<VolumeCache>()) {}

VornWise::~VornWise() = default;

// ---- Start

void VornWise::setUp(const VornWiseParams& params) {
    _params = params;
}

VornWise* VornWise::getCurrent() {
    return _instance;
}

VornWise* VornWise::getInstance(std::function<void(bool)> ready) {
    if (_instance || _isStarting) return _instance;
    if (ready) {
        _isStarting = true;
        initAsync(std::move(ready));
        return nullptr;
    }
    auto* facade = new VornWise;
    facade->init();
    _instance = facade;
    facade->initInEngineThread();
    return facade;
}

void VornWise::initAsync(std::function<void(bool)> ready) {
    std::thread([facade = new VornWise, ready = std::move(ready), busy = base::Busy()] {
        facade->init();
        later([facade, ready] {
            _instance = facade;
            facade->initInEngineThread();
            ready(true);
        });
    }).detach();
}

/// What may run on any thread.
bool VornWise::init() {
    _scheduler = &engine::Director::get().getScheduler();
    initWwise();
    soundEngine().registerObject(QamWwise::Listener);
    if (_params.useCsv) {
        _names = qw::LibCsv::create();
        _names->setUp({false, _params.csvPath});
        _names->read();
    }
    if (_params.isReadBankInfo) {
        readBankInfo();
        verifyBankInfo();
    }
    reserveBnks(_params.reserveBanks);
    return true;
}

/// What must run on the main thread.
bool VornWise::initInEngineThread() {
    constexpr int beforeAllOthers = -2147483647;
    _scheduler.load()->scheduleUpdate([this](float dt) { update(dt); }, this, beforeAllOthers);
    _settings = readSettings();
    for (const Switch which : {Switch::Music, Switch::Effects, Switch::Vibration}) turn(which, isOn(which));
    vornprotocol::VornAudio::getInstance()->setAudioImpl(std::make_shared<AudioProtocolWise>());
    return true;
}

// ---- Life

void VornWise::update(float) {
    _emitterCache->update();
    QamWwise::GetInstance()->UpdateWwise();
}

void VornWise::applicationDidEnterBackground() {
    _settings.saveData();
    soundEngine().suspend();
}

void VornWise::applicationWillEnterForeground() {
    soundEngine().wake();
}

void VornWise::applicationWillTerminate() {
    _scheduler = nullptr;
    terminateWwise();
}

bool VornWise::initWwise() {
    return QamWwise::GetInstance()->Initialize();
}

void VornWise::terminateWwise() {
    QamWwise::TerminateWwise();
}

QWReturn VornWise::clearAndReset() {
    soundEngine().unregisterObject(QamWwise::Listener);
    engine::Director::get().getScheduler().unscheduleUpdate(this);
    _eventCache->clear();
    _emitterCache->clear();
    _bankCache->clear();
    _volumeCache->clear();
    _scheduler = nullptr;
    terminateWwise();
    _instance = nullptr;
    _isStarting = false;
    delete this;
    return {};
}

int VornWise::setApplicationName(const std::string& name) {
    constexpr int done = 8, down = 9;
    if (!soundEngine().isRunning()) return down;
    _applicationName = name.substr(0, 63);
    return done;
}

void VornWise::later(std::function<void()> work) {
    if (engine::Scheduler* scheduler = _scheduler) scheduler->runOnMainThread(std::move(work));
}

// ---- Messages

/// While the sound engine is down, the log knows why already.
void VornWise::logOnce(const std::string& message) {
    if (soundEngine().isRunning() && _logged.insert(message).second)
        base::log::write(base::log::Priority::Warning, "sound", message);
}

void VornWise::addUnknownEvent(const std::string& event) {
    _errors.add("Error:事件`" + event + "`不存在");
    logOnce("No bank holds the event " + event);
}

void VornWise::handOutLogs(QWReturn& result) {
    result.errors = _errors.take();
    result.warnings = _warnings.take();
}
