#include "hollix_sdk/HolliXClass/config/HollixServerConfig.h"

#include <optional>

#include "base/Numbers.h"
#include "base/Texts.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/CoreHooks.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "vorn_utils/QCore/texts/UrlEncodeHelper.h"

namespace {

constexpr int SdkVersion = 3;

/// Tells a text that is no JSON from "null".
std::optional<json::Value> parse(const std::string& text) {
    std::string error;
    json::Value value = json::parse(text, &error);
    return error.empty() ? std::optional(std::move(value)) : std::nullopt;
}

}  // namespace

HollixServerConfig* HollixServerConfig::getInstance() {
    static auto* config = new HollixServerConfig;
    return config;
}

// ---- The file

void HollixServerConfig::init(int variant) {
    _variant = variant;
    _readAdConfig();
    takeParameters(_config);
    HollixFile& file = *HollixFile::getInstance();
    if (file.getLevelStatisticsUserState() == HollixFile::Undecided) file.setLevelStatisticsUser(drawSample("LSR"));
    if (file.getGTStatisticsUserState() == HollixFile::Undecided) file.setGTStatisticsUser(drawSample("GTSR"));
    forceUpdateIfAsked();
}

void HollixServerConfig::_readAdConfig() {
    const std::string name = hollix::coreHooks.adConfigFileName();
    const auto config = parse(engine::Files::get().readText(name));
    if (!config) return HXASSERT(false, "配置文件读取错误(ad.json)", AssertDialog);
    _config = *config;
    hollix::coreHooks.checkAdConfigPackageName(_config["package"].asText(), name);
}

void HollixServerConfig::takeParameters(const json::Value& config) {
    if (const auto parameters = parse(config["parameters"].asText())) _parameters = *parameters;
}

bool HollixServerConfig::drawSample(const std::string& shareKey) const {
    return HollixTool::randomInt(1, 1000) <= base::leadingInteger(getParametersForKey(shareKey));
}

// ---- The server

void HollixServerConfig::requestFromServer() {
    const std::string question =
        base::format(R"({"sdkVersion":"%d","appVersion":"%d","adVersion":"%d","packname":"%s","uid":"%s"})", SdkVersion,
                     HollixPlatform::getAppVersion(), HollixFile::getServerConfigAdVersion(),
                     HollixPlatform::getPackageName().c_str(), HollixFile::getInstance()->getRandomUUID().c_str());
    const auto take = [this](const std::string& text) { takeAnswer(text); };
    HollixNet::getInstance()->sendHttp(NET_ACT_SERVER_CONFIG, UrlEncodeHelper::url_encode(question), take);
}

void HollixServerConfig::takeAnswer(const std::string& text) {
    const json::Value data = json::parse(text)["data"];
    const auto config = parse(HollixTool::decrypt(data["adJson"].asText()));
    if (!config) return;
    if (config->has("ad")) {
        const std::string compact = config->toText();
        setServerConfig(compact);
        updateJsonParameters(compact);
    }
    if (data.has("adVersion"))
        HollixFile::setServerConfigAdVersion(int(base::leadingInteger(data["adVersion"].asText())));
}

void HollixServerConfig::updateJsonParameters(const std::string& text) {
    const auto config = parse(text);
    if (!config) return;
    takeParameters(*config);
    forceUpdateIfAsked();
}

void HollixServerConfig::setServerConfig(const std::string& text) {
    HollixFile::setServerConfig(text);
}

std::string HollixServerConfig::getServerConfig() {
    return HollixFile::getServerConfig();
}

// ---- Updates

void HollixServerConfig::forceUpdateIfAsked() const {
    const std::string package = getParametersForKey("FUTPN");
    if (getParametersForKey("IFU") == "1" && !package.empty()) HollixPlatform::forceUpdateGame(package);
}

bool HollixServerConfig::isGameUpdatePrompt() const {
    return base::leadingInteger(getParametersForKey("GV")) > HollixPlatform::getAppVersion() &&
           HollixPlatform::isNetworkAvailable();
}

void HollixServerConfig::gameUpdateToStore() const {
    const std::string package = getParametersForKey("GVPN");
    HollixPlatform::showUpdateGameDialog(package.empty() ? HollixPlatform::getPackageName() : package, true);
}
