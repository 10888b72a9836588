#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"

#define SI_NO_CONVERSION
#include <SimpleIni.h>

#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace {

constexpr long FileVersion = 3;
constexpr char FirstAdSourceVersion[] = "HollixAppConfig_adSourceFirstSaveVersion_no1";

}  // namespace

struct HollixAppConfig::Document : CSimpleIniA {};

HollixAppConfig* HollixAppConfig::getInstance() {
    static auto* config = new HollixAppConfig;
    return config;
}

HollixAppConfig::HollixAppConfig() : _document(std::make_unique<Document>()) {
    init();
}

HollixAppConfig::~HollixAppConfig() = default;

void HollixAppConfig::init() {
    const std::string text = engine::Files::get().readText("app.txt");
    HXASSERT(!text.empty(), "未能读取app.txt配置文件", AssertDialog);
    HXASSERT(_document->LoadData(text) >= 0, "解析app.txt有误", AssertDialog);
    HXASSERT(getConfigLongValue("", "version") == FileVersion, "当前SDK需要版本号为3的配置文件，请查看文档",
             AssertDialog);
}

// ---- Any key

std::string HollixAppConfig::getConfigStringValue(Text section, Text key, Text missing) const {
    return _document->GetValue(section.c_str(), key.c_str(), missing.c_str());
}

bool HollixAppConfig::getConfigBoolValue(Text section, Text key, bool missing) const {
    return _document->GetBoolValue(section.c_str(), key.c_str(), missing);
}

long HollixAppConfig::getConfigLongValue(Text section, Text key, long missing) const {
    return _document->GetLongValue(section.c_str(), key.c_str(), missing);
}

double HollixAppConfig::getConfigDoubleValue(Text section, Text key, double missing) const {
    return _document->GetDoubleValue(section.c_str(), key.c_str(), missing);
}

float HollixAppConfig::getFloat(Text section, Text key, float missing) const {
    return float(getConfigDoubleValue(section, key, missing));
}

// ---- Keys with a rule of their own

std::string HollixAppConfig::getHostAddress(Text name, Text scheme) const {
    std::string host = getHost(name);
    if (host.ends_with('/')) host.pop_back();
    return host.empty() || host.starts_with("http://") || host.starts_with("https://") ? host : scheme + host;
}

std::set<int> HollixAppConfig::getAdTestGroup() const {
    std::vector<int> groups;
    string2Vector(groups, getConfigStringValue("ab_test", "group"), ',');
    return {groups.begin(), groups.end()};
}

std::string HollixAppConfig::getGoogleS2SDeviceToken() const {
    return getConversionKey("googleS2SToken", "请在app.ini中配置google s2s的token");
}

std::string HollixAppConfig::getGoogleS2SLinkId() const {
    return getConversionKey("googleS2SLinkId", "请在app.ini中配置google s2s的link id");
}

std::string HollixAppConfig::getConversionKey(Text key, Text complaint) const {
    std::string value = getConfigStringValue("gs2s", key);
    HXASSERT(!value.empty() || !isRequestGoogleS2S(), complaint, AssertDialog);
    return value;
}

int HollixAppConfig::getAdSourceStartAppVersion() {
    int& version = _adSourceStartAppVersion;
    engine::Settings& settings = engine::Settings::get();
    if (version == -1) version = settings.getInt(FirstAdSourceVersion, -1);
    if (version != -1) return version;

    version = int(getConfigLongValue("", "adSourceStartAppVersion", -1));
    if (version == -1) version = HollixPlatform::getAppVersion();
    settings.set(FirstAdSourceVersion, engine::Value(version));
    settings.flush();
    return version;
}
