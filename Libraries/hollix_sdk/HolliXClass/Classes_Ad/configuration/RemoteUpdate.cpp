// What `AdConfig` does when remote configuration has arrived. Nothing in use changes here.

#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/config/VornGoogleRemoteConfig.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"

namespace ad {

using engine::Settings;

namespace {

StrategyConfigUtils& pricing() {
    return *StrategyConfigUtils::getInstance();
}

/// Values before and after the update.
class Changes {
public:
    void add(const std::string& name, json::Value before, json::Value after) {
        _properties["b_" + name] = std::move(before);
        _properties["a_" + name] = std::move(after);
    }

    void compare(const std::string& name, const json::Value& before, const json::Value& after) {
        if (before != after) add(name, before, after);
    }

    void send() const {
        if (!_properties.empty())
            vornAnalytics::VornGoogleAnalytics::getInstance()->_onVornANACustomEvent("Remote_Updated", _properties);
    }

private:
    json::Object _properties;
};

}  // namespace

void AdConfig::_fetchFinished() {
    if (_isStaticForever) return;
    _sendMediationTypeUpdatedEvent();
    if (!_updateAdLoadStrategy() && !_isDownloading) endUpdate();
}

void AdConfig::endUpdate() {
    _sendUpdateEndEvent();
    AdUtils::shared()->remoteConfigUpdateCompleted();
}

// ---- The next algorithm. A download comes last, since it may end inside the call that begins it.

bool AdConfig::_updateAdLoadStrategy() {
    json::Value root;
    vorngoogle::VornGoogleRemoteConfig::getJson("DyPricingConfig", root);
    const json::Value& entry = root[std::to_string(HollixSdk::getInstance()->getUserGroup())];
    _setDyPricingAlgoRuntype(entry);
    return _setDyPricingAlgo(root, entry);
}

void AdConfig::_setDyPricingAlgoRuntype(const json::Value& entry) {
    if (entry.has("runType")) Settings::get().set(RunTypeKey, entry["runType"].asInt());
}

bool AdConfig::_setDyPricingAlgo(const json::Value& root, const json::Value& entry) {
    if (!entry.has("strategy")) return false;
    const json::Value& files = root["RCFiles"];
    const bool isOffered = files.has("url") && files.has("md5") && files.has("ver");
    const bool usesModel =
        entry["strategy"].asText() != "dc" && (root.has("RCFiles") ? isOffered : pricing().isAlgoRCAvailable());
    Settings::get().set(AlgorithmKey, int(usesModel ? AdStrategyRC : AdStrategyDC));
    return usesModel && isOffered && _prepareDownload(files);
}

bool AdConfig::_prepareDownload(const json::Value& files) {
    const int version = files["ver"].asInt();
    if (version <= pricing().getModelCurVersion()) return false;
    if (pricing().isDownLoadConfigExisting(files["md5"].asText())) {
        pricing().setModelConfigVersion(version);
        return false;
    }
    _isDownloading = true;
    pricing().startDownloadRCConfigFile(files["url"].asText(), files["md5"].asText(),
                                        [version](bool success) { configDownloadCompletedCallback(version, success); });
    return true;
}

void AdConfig::configDownloadCompletedCallback(int version, bool success) {
    _isDownloading = false;
    Settings::get().set(AlgorithmKey, int(success ? AdStrategyRC : AdStrategyDC));
    if (success) pricing().setModelConfigVersion(version);
    endUpdate();
}

// ---- Reports

void AdConfig::_sendMediationTypeUpdatedEvent() {
    std::string mediation, file;
    bool isDynamic = false;
    if (!_loadMediationTypeFromRemoteConfig(mediation, isDynamic, file)) return;
    Changes changes;
    if (!mediation.empty()) changes.compare("mediation", _mediation, mediation);
    if (file != _adFileName) {
        changes.add("filePath", _adFileName, file);
        changes.add("isDynamic", _isDynamic, isDynamic);
    }
    changes.send();
}

void AdConfig::_sendUpdateEndEvent() {
    if (_isStaticForever) return;
    Changes changes;
    changes.compare("algo", _dyPricingAlgorithm, Settings::get().getInt(AlgorithmKey));
    changes.compare("runtype", _dyPricingAlgoRunType, Settings::get().getInt(RunTypeKey));
    changes.compare("model_ver", pricing().getModelCurVersion(), pricing().getModelConfigVersion());
    changes.send();
}

}  // namespace ad
