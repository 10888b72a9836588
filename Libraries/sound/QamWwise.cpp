#include "sound/QamWwise.h"

#include "base/Log.h"
#include "engine/files/Files.h"
#include "sound/Id.h"

namespace {

QamWwise* instance = nullptr;

QamWwise::Maker& engineMaker() {
    static auto* maker = new QamWwise::Maker(sound::Engine::create);
    return *maker;
}

}  // namespace

QamWwise::QamWwise() : _engine(engineMaker()()) {}

QamWwise* QamWwise::GetInstance() {
    if (!instance) instance = new QamWwise;
    return instance;
}

void QamWwise::setEngineMaker(Maker maker) {
    engineMaker() = maker ? std::move(maker) : sound::Engine::create;
}

bool QamWwise::Initialize() {
    const std::string failed = start();
    if (failed.empty()) return true;
    base::log::error("sound", "The game stays silent: %s", failed.c_str());
    _engine->end();
    return false;
}

std::string QamWwise::start() {
    if (!initComponents()) return "the sound engine doesn't start";
    if (!_engine->setLanguage("English(US)")) return "the sound engine has no language";
    auto bank = engine::Files::get().readBytes("Init.bnk");
    if (!bank) return "Init.bnk is missing";
    return _engine->loadBank(std::move(*bank)) ? "" : "Init.bnk is damaged";
}

bool QamWwise::initComponents() {
    if (!_engine->start()) return false;
    _engine->registerObject(Listener, "Listener (Default)");
    _engine->setDefaultListener(Listener);
    return true;
}

void QamWwise::TerminateWwise() {
    // Ends that are told now find no companion, and so can't bring up a new one that would be lost.
    const std::unique_ptr<QamWwise> last(std::exchange(instance, nullptr));
    if (last) last->_engine->end();
}

uint32_t QamWwise::GetDefaultAudioDeviceSharesetId() const {
    return sound::idOf("System");
}

const std::vector<std::string>& QamWwise::GetSupportedAudioDeviceSharesets() const {
    static const std::vector<std::string> sharesets = {"System"};
    return sharesets;
}
