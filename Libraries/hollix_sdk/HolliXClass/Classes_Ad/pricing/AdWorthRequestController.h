#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPool.h"
#include "json/Value.h"

namespace ad {

/// Asks the maker's service now and then what the ads of "smaato" fetch in the player's country, and hands the prices
/// to `AdWorthUtils`. That network's units load only while they have one.
class AdWorthRequestController {
    using Text = const std::string&;

public:
    static AdWorthRequestController* getInstance();
    /// A reply that is on its way is dropped.
    static void destroyInstance();

    /// Once ads are ready.
    void onLevelStart(int level);
    /// With a known country: the first time in a launch, and then after three minutes and five levels.
    bool isCanRequest(int level) const;
    void sendRequestForEcpm(Text platform);

    /// "" for what is no base 64. White space around it is ignored.
    static std::string base64DecodeOnly(Text text);
    static std::string base64EncodeOnly(Text bytes);
    /// Answers zlib's status; with `Z_OK` the room has become the length of what was unpacked.
    static int gzDecompressAdWorth(const char* packed, size_t length, char* out, size_t& room);

private:
    AdWorthRequestController() { _readAdEcpmMap(); }
    void takeReply(Text platform, Text body);
    void _setDataFromServer(Text platform, float banner, float inter, float video);
    void _parseAdFloor(const json::Value& floors);
    void _checkPlatformAdIsExist();
    static void _setEcpmDataByID(const engine::Vector<AdPoolItem>& items, Text platform, float price);
    static void _setEcpmDataByID(Text adId, float price);
    void _setAdEcpmMapValue(Text key, float price);
    void _readAdEcpmMap();
    void _saveAdEcpmMap() const;

    static inline AdWorthRequestController* _adRequestInst = nullptr;
    int64_t _lastRequestTime = -180;
    int _lastRequestLevel = 0;
    std::map<std::string, float> _adEcpmMap;  ///< What came last, by unit or by platform and format.
};

}  // namespace ad
