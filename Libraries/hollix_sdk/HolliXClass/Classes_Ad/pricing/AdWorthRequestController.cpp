/*
 * Turns a level start into a price request when enough time and levels have passed, and spreads
 * the reply. The reply is JSON in base 64. Its prices go two ways: into a table that is stored on
 * the phone and read again by the constructor, and to `AdWorthUtils` under the unit's id. An empty
 * reply withdraws prices, while an unreadable one changes nothing.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/AdWorthRequestController.h"

#include <cmath>

#include <zlib.h>

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Packing.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/Services.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "net/Address.h"

namespace ad {
namespace {

constexpr char StoredPrices[] = "AdWorthRequestController_SaveKey_AdEcpmMap";
constexpr float NoEcpm = -999;
constexpr int RestSeconds = 180, RestLevels = 4;

engine::Vector<AdPoolItem> getPoolItems(AdShowType format) {
    AdUtils& ads = *AdUtils::shared();
    if (format == AdShowType::Banner) return ads.getBannerAdUtils()->getAllPoolMap();
    return format == AdShowType::Video ? ads.getVideoUtils()->getAllPoolMap()
                                       : ads.getInterstitialUtils()->getAllPoolMap();
}

// A missing, non-numeric or infinite price becomes `NoEcpm`. As that is negative, the setters
// below skip it and the former price stays, whereas a price of 0 is accepted.
float readPrice(const json::Value& value) {
    const float price = float(value.asNumber(NoEcpm));
    return std::isfinite(price) ? price : NoEcpm;
}

}  // namespace

AdWorthRequestController* AdWorthRequestController::getInstance() {
    if (!_adRequestInst) _adRequestInst = new AdWorthRequestController;
    return _adRequestInst;
}

void AdWorthRequestController::destroyInstance() {
    // The pointer is cleared before the object is deleted, so a reply that comes later finds null
    // and stops.
    delete std::exchange(_adRequestInst, nullptr);
}

// ---- Asking

void AdWorthRequestController::onLevelStart(int level) {
    if (!AdUtils::shared()->_initialized || !isCanRequest(level)) return;
    // Time and level are noted before the answer is known, so a request that fails also starts the
    // waiting period.
    _lastRequestTime = HollixTool::getCurTimeSec();
    _lastRequestLevel = level;
    sendRequestForEcpm("smaato");
}

bool AdWorthRequestController::isCanRequest(int level) const {
    // A last level below 1 means that no request has been made, and only the time counts. After a
    // request at level 10, level 14 is too early (14 - 10 isn't more than 4) and level 15 is the
    // first to pass. The wider type keeps the subtraction from overflowing.
    return !player::country().empty() && base::clock::isOver(double(_lastRequestTime), RestSeconds + 1) &&
           (_lastRequestLevel < 1 || int64_t(level) - _lastRequestLevel > RestLevels);
}

void AdWorthRequestController::sendRequestForEcpm(Text platform) {
    const std::string query = "?country=" + net::encodeValue(player::country()) +
                              "&packagename=" + net::encodeValue(HollixPlatform::getPackageName());
    // The lambda keeps its own copy of the platform and no `this`, since the controller may be
    // gone when the reply comes. It looks the instance up again instead.
    worth::ask("ecpm", "/getsmaatoecpm.php" + query, [platform](Text body) {
        if (_adRequestInst) _adRequestInst->takeReply(platform, body);
    });
}

// ---- The reply

void AdWorthRequestController::takeReply(Text platform, Text body) {
    if (worth::trimmed(body).empty()) return _checkPlatformAdIsExist();
    // Text that is no base 64 decodes to "", which gives no object either, so both kinds of broken
    // reply end at the warning with the prices untouched.
    const json::Value reply = json::parse(base64DecodeOnly(body));
    if (!reply.isObject()) return base::log::warning("ad rules", "What came for \"%s\" is no prices", platform.c_str());
    _setDataFromServer(platform, readPrice(reply["banner"]), readPrice(reply["inter"]), readPrice(reply["video"]));
    if (reply.has("floor_prices")) _parseAdFloor(reply["floor_prices"]);
}

void AdWorthRequestController::_setDataFromServer(Text platform, float banner, float inter, float video) {
    using enum AdShowType;
    for (const auto& [format, price] : {std::pair(Banner, banner), {Interstitial, inter}, {Video, video}}) {
        _setAdEcpmMapValue(platform + "_" + getAdshowTypeString(format), price);
        _setEcpmDataByID(getPoolItems(format), platform, price);
    }
    _saveAdEcpmMap();
}

void AdWorthRequestController::_parseAdFloor(const json::Value& floors) {
    // The table is emptied before the floors go in, so after such a reply it holds prices by unit
    // only, and units that the reply no longer names don't keep an old one.
    _checkPlatformAdIsExist();
    for (const char* format : {"banners", "inters", "videos"})
        for (const auto& [adId, price] : floors[format].asObject()) {
            _setAdEcpmMapValue(adId, readPrice(price));
            _setEcpmDataByID(adId, readPrice(price));
        }
    _saveAdEcpmMap();
}

// Withdraws the prices of both networks' units. It calls `AdWorthUtils` directly because
// `_setEcpmDataByID` would drop the negative `NoEcpm`.
void AdWorthRequestController::_checkPlatformAdIsExist() {
    for (const AdShowType format : {AdShowType::Banner, AdShowType::Interstitial, AdShowType::Video})
        for (const auto& item : getPoolItems(format))
            if ((item->_poolName == "smaato" || item->_poolName == "pangle") && !item->_adId.empty())
                AdWorthUtils::getInstance()->setEcpmForAdKey(item->_adId, NoEcpm);
    _adEcpmMap.clear();
}

// The return ends the loop at the first item of the platform, so one unit at most gets the price.
// If that item has no id, nothing is set.
void AdWorthRequestController::_setEcpmDataByID(const engine::Vector<AdPoolItem>& items, Text platform, float price) {
    for (const auto& item : items)
        if (item->_poolName == platform) return _setEcpmDataByID(item->_adId, price);
}

void AdWorthRequestController::_setEcpmDataByID(Text adId, float price) {
    if (price >= 0 && !adId.empty()) AdWorthUtils::getInstance()->setEcpmForAdKey(adId, price);
}

void AdWorthRequestController::_setAdEcpmMapValue(Text key, float price) {
    if (price >= 0) _adEcpmMap[key] = price;
}

void AdWorthRequestController::_readAdEcpmMap() {
    _adEcpmMap = worth::numbersOf(worth::storedTable(StoredPrices));
}

void AdWorthRequestController::_saveAdEcpmMap() const {
    worth::storeTable(StoredPrices, _adEcpmMap);
}

// ---- Codes

std::string AdWorthRequestController::base64DecodeOnly(Text text) {
    return base::fromBase64(worth::trimmed(text)).value_or("");
}

std::string AdWorthRequestController::base64EncodeOnly(Text bytes) {
    return base::toBase64(bytes);
}

// On entry `room` is the capacity of `out`. Both error returns come before the copy, so they leave
// `out` and `room` as they were. Unpacking is limited to 256 << 20 bytes, whatever the capacity.
int AdWorthRequestController::gzDecompressAdWorth(const char* packed, size_t length, char* out, size_t& room) {
    const auto bytes = base::inflate({packed, length}, 256u << 20, base::Wrapper::Gzip);
    if (!bytes) return Z_DATA_ERROR;
    if (bytes->size() > room) return Z_BUF_ERROR;
    room = bytes->copy(out, room);
    return Z_OK;
}

}  // namespace ad
