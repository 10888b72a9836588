// The two registries, and which type of unit each name of the ad file stands for.

#include <algorithm>

#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidAmazon.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidFacebook.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidGoogle.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"

namespace ad {

namespace {

/// A type's number, and what to say if the network has no such format.
struct Cell {
    int type;
    const char* mistake = nullptr;
};

// A name may stand in the table twice, once as a pool network and once as a bidder, so `bids` is
// part of the key.
struct Network {
    std::string_view name;
    bool bids;
    // Indexed by the number of an `AdShowType`, so the columns must keep the order of that enum.
    Cell formats[3];
};

// Gives the unknown type together with its message, so a lookup both reports the mistake and
// returns a value that callers can test.
constexpr Cell lacks(const char* mistake) {
    return {int(AdType::AdType_Unknown), mistake};
}

// Unlike `lacks`, this cell has a message and a usable type. Whoever asks the house network for a
// banner or a video gets the mistake logged and type 206, the same as for an interstitial.
constexpr Cell HouseAd = {206, "内推没有这个玩意儿"};
constexpr bool Pool = false, Bidder = true;

// clang-format off
constexpr Network Networks[] = {
    // name                         banner, interstitial, video
    {"admob",              Pool,   {{400}, {100}, {300}}},
    {"admob_open",         Pool,   {lacks("admob_open 没有banner, 请检查配置文件"), {500},
                                    lacks("admob_open 没有video, 请检查配置文件")}},
    {"unity",              Pool,   {lacks("unity 没有banner, 请检查配置文件"), {105}, {305}}},
    {"ironsource",         Pool,   {lacks("ironsource 没有banner, 请检查配置文件"), {107}, {307}}},
    {"smaato",             Pool,   {{405}, lacks("smaato 没有INTERSTITIAL, 请检查配置文件"),
                                    lacks("smaato 没有VIDEO, 请检查配置文件")}},
    {"pangle",             Pool,   {{407}, {111}, {310}}},
    {"fyber",              Pool,   {{416}, {116}, {316}}},
    {"verve",              Pool,   {{417}, {117}, {317}}},
    {"admob_bidding_bind", Pool,   {{419}, {119}, {319}}},
    {"applovin_pool",      Pool,   {{421}, {121}, {321}}},
    {"hollix",             Pool,   {HouseAd, {206}, HouseAd}},
    {"facebook",           Bidder, {{403}, {109}, {309}}},
    {"pangle",             Bidder, {{408}, {112}, {311}}},
    {"admob",              Bidder, {{414}, {114}, {314}}},
    {"inmobi",             Bidder, {{415}, {115}, {315}}},
    {"mintegral",          Bidder, {{422}, {122}, {322}}},
    {"bigo",               Bidder, {{418}, {118}, {318}}},
    {"chartboost",         Bidder, {{402}, {102}, {302}}},
    {"amazon",             Bidder, {{413}, {113}, lacks("amazon 没有VIDEO, 请检查配置文件")}},
    {"applovin",           Bidder, {{420}, {120}, {320}}},
};
// clang-format on

AdType findType(bool bids, AdShowType format, const std::string& name) {
    // Name and `bids` must both match. For a video, "pangle" gives 310 from the pool row and 311
    // from the bidder row.
    const Network* network =
        std::ranges::find_if(Networks, [&](const Network& one) { return one.bids == bids && one.name == name; });
    // `find_if` on an array returns a pointer, and the end of the array means that no row matched.
    if (network == std::end(Networks)) {
        logMistake(bids ? "找不到平台: " + name : "找不到对应的平台!");
        return AdType::AdType_Unknown;
    }
    // A format beyond the three columns gives the unknown type without a log entry. The cast turns
    // a negative number into a huge one, so that is caught here too.
    if (size_t(format) >= std::size(network->formats)) return AdType::AdType_Unknown;
    const Cell& cell = network->formats[size_t(format)];
    // The message doesn't end the lookup; the cell's own type is returned after it. Amazon's video
    // cell thus logs and gives the unknown type.
    if (cell.mistake) logMistake(cell.mistake);
    return AdType(cell.type);
}

}  // namespace

// ---- Adapters

AdAdapterFactory* AdAdapterFactory::getInstance() {
    // Made on first use and never deleted, so the adapters stay valid while other static objects
    // are destroyed at exit.
    static auto* factory = new AdAdapterFactory;
    return factory;
}

AdType AdAdapterFactory::adTypeForPlatform(AdShowType format, Text platform) {
    return findType(Pool, format, platform);
}

// The id alone decides. A known id returns its adapter even if the format or platform differs from
// the first call, and the table isn't searched, so no mistake is logged again. For a new id, the
// same text serves as both ids.
AdAdapter* AdAdapterFactory::getOrCreateAdapter(AdShowType format, Text adId, Text platform) {
    if (AdAdapter* known = getAdapter(adId)) return known;
    return getOrCreateBidderAdapter(adTypeForPlatform(format, platform), adId, adId, platform);
}

// The reference points into the map, so filling it registers the adapter. Type, second id and
// platform count only while the slot is empty. If `create` returns null, the slot stays empty and
// the next call tries again.
AdAdapter* AdAdapterFactory::getOrCreateBidderAdapter(AdType type, Text adId, Text secondId, Text platform) {
    engine::RefPtr<AdAdapter>& adapter = _adapters[adId];
    if (!adapter) adapter = AdAdapter::create(type, adId, secondId, platform);
    return adapter.get();
}

// ---- Bidders

AdBidderFactory* AdBidderFactory::getInstance() {
    static auto* factory = new AdBidderFactory;
    return factory;
}

AdType AdBidderFactory::adTypeForPlatform(AdShowType format, Text platform) {
    return findType(Bidder, format, platform);
}

// The adapter is made or found first, under the same id in the other registry, because each bidder
// is built around one. An unknown type doesn't stop this; it is passed on to the adapter registry.
AdBidder* AdBidderFactory::getOrCreateAdapter(AdShowType format, Text platform, Text adId) {
    if (AdBidder* known = getBidder(adId)) return known;
    const AdType type = adTypeForPlatform(format, platform);
    AdAdapter* adapter = AdAdapterFactory::getInstance()->getOrCreateBidderAdapter(type, adId, adId, platform);
    if (!_isServerBid(platform)) return (_bidders[adId] = engine::make<AdBidder>(adapter)).get();
    // The new bidder is autoreleased, so it is the entry in `_bidders` that makes it last. It is
    // handed to the preloader before it is registered here, so `getBidder` doesn't find it yet
    // during that call.
    AdServerBidder* bidder = getOrCreateServerBid(platform, adapter);
    AdServerBidPreloader::getInstance()->addAdServerBidder(bidder);
    return (_bidders[adId] = bidder).get();
}

// Must name the same networks as `getOrCreateServerBid`. A name added only here would send a null
// bidder to the preloader and into the registry.
bool AdBidderFactory::_isServerBid(Text platform) {
    return platform == "admob" || platform == "facebook" || platform == "amazon";
}

// Makes a new object at each call and looks nothing up. Reuse by id happens in
// `getOrCreateAdapter`, so a caller who comes here directly must retain the result to keep it.
AdServerBidder* AdBidderFactory::getOrCreateServerBid(Text platform, AdAdapter* adapter) {
    AdServerBidder* bidder = nullptr;
    if (platform == "admob") bidder = new AdServerBidGoogle(adapter);
    if (platform == "facebook") bidder = new AdServerBidFacebook(adapter);
    if (platform == "amazon") bidder = new AdServerBidAmazon(adapter);
    if (bidder) bidder->autorelease();
    return bidder;
}

}  // namespace ad
