#include "engine/stage/Vibrator.h"
#include "sound/VornWise.h"

namespace {

struct SwitchRow {
    int key, stashKey;  ///< In the settings.
    const char *on, *off;
};

/// In the order of `VornWise::Switch`.
constexpr SwitchRow rows[] = {
    {2, 4, "unmuteBGM", "muteBGM"},
    {1, 3, "unmuteSFX", "muteSFX"},
    {5, 6, nullptr, nullptr},
};

const SwitchRow& rowOf(VornWise::Switch which) {
    return rows[size_t(which)];
}

}  // namespace

qw::JsonData VornWise::readSettings() {
    qw::JsonData settings;
    settings.setup("_2021_02_27_VornWise", false);
    settings.loadData();
    return settings;
}

void VornWise::turn(Switch which, bool on) {
    const SwitchRow& row = rowOf(which);
    if (row.on)
        postEvent(on ? row.on : row.off, true);
    else
        engine::Vibrator::get().setEnabled(on);
    _settings.set(row.key, on);
    tell(which, on);
}

bool VornWise::isOn(Switch which) const {
    return _settings.get(rowOf(which).key, true) != 0;
}

void VornWise::stash(Switch which) {
    _settings.set(rowOf(which).stashKey, isOn(which));
}

void VornWise::applyStashed(Switch which) {
    turn(which, _settings.get(rowOf(which).stashKey, true) != 0);
}

bool VornWise::isEnabled(Switch which) {
    if (const VornWise* facade = getInstance()) return facade->isOn(which);
    return readSettings().get(rowOf(which).key, true) != 0;
}

void VornWise::setEnabled(Switch which, bool on) {
    if (VornWise* facade = getInstance()) return facade->turn(which, on);
    readSettings().set(rowOf(which).key, on);
}

void VornWise::post(const std::string& event) {
    if (VornWise* facade = getInstance()) facade->postEvent(event, true);
}

void VornWise::tell(Switch which, bool on) {
    std::optional<bool>& told = _told[size_t(which)];
    if (!_switchListener || told == on) return;
    told = on;
    const auto listener = _switchListener;
    listener(which, on);
}

void VornWise::setSwitchListener(std::function<void(Switch, bool)> listener) {
    _switchListener = std::move(listener);
    VornWise* facade = getCurrent();
    if (!facade) return;
    facade->_told = {};
    for (const Switch which : {Switch::Music, Switch::Effects, Switch::Vibration})
        facade->tell(which, facade->isOn(which));
}
