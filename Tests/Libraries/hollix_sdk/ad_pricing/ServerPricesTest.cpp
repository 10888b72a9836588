/*
 * Checks how floor prices are fetched from a server, taken over and stored. The fixture writes an
 * ad configuration with two static pools and runs a local server inside the launch. The controller
 * then asks for prices on a level start or by a direct call, and the tests read the requests on
 * the server's side and the prices per ad unit on the other. Nothing is requested until the ads
 * have started and a country is known.
 */
#include <zlib.h>

#include "Support/Sdk/AdRules.h"
#include "base/Packing.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/AdWorthRequestController.h"
#include "hollix_sdk/HolliXClass/config/HollixServerConfig.h"
#include "servers/Servers.h"

namespace {

using namespace ad;
using base::toBase64;

constexpr char Script[] = "/getsmaatoecpm.php";

struct ServerPricesTest : AdRules {
    static AdWorthRequestController& controller() { return *AdWorthRequestController::getInstance(); }

    void withServers(const std::function<void(servers::Servers&)>& story) {
        // Builds the part for one ad format. Without pools it is still a complete section, as for
        // the videos.
        const auto section = [](const std::string& pools) {
            return R"({"pages": {"banner": {"ctrl": {}, "pools": []}}, "pools": {)" + pools + "}}";
        };
        asset("ad.json", R"({"package": "org.example.gems", "version": "10.0.0", "ad": {"platform_ids": [],
            "global": {"showGap": 1, "bci": 30}, "videos": )" +
                             section("") + R"(, "banners": )" +
                             section(R"("smaato": {"preload_strategy": "Static", "ad_unit_list": ["first", "last"]})") +
                             R"(, "interstitials": )" +
                             section(R"("pangle": {"preload_strategy": "Static", "ad_unit_list": ["other"]})") + "}}");
        launch([&] {
            servers::Servers servers(folder() + "/servers");
            // The host is known only once the server runs, so this file is written inside the
            // launch and before the story starts the ads.
            asset("app.txt", "version = 3\n[hosts]\necpm = " + servers.host());
            story(servers);
        });
    }

    // The server configuration is initialised before the ads, and the second that follows lets
    // their start finish.
    void startAds() {
        HollixServerConfig::getInstance()->init(0);
        AdUtils::shared()->initWithGDPRSkip(true);
        seconds(1);
        ASSERT_TRUE(AdUtils::shared()->_initialized);
    }
};

TEST_F(ServerPricesTest, AreAskedForRarelyAndOnlyWithACountry) {
    withServers([this](servers::Servers& servers) {
        // Returns the number of all requests so far, not just the new ones, so an unchanged number
        // means that this level start sent nothing.
        const auto requestsAfter = [&](int time, int level) {
            base::clock::jump(time);
            controller().onLevelStart(level);
            frames(2);
            return servers.requests(Script).size();
        };
        EXPECT_EQ(requestsAfter(0, 1), 0u);
        startAds();
        EXPECT_EQ(requestsAfter(0, 1), 0u);
        liveIn("a&b");
        EXPECT_EQ(requestsAfter(0, 1), 1u);
        EXPECT_EQ(servers.requests(Script).at(0).query, "country=a%26b&packagename=org.example.gems");
        // Both time and levels must have passed. After 179 seconds level 9 is still too early, and
        // after 199 seconds level 5 is not far enough, but level 6 is.
        EXPECT_EQ(requestsAfter(179, 9), 1u);
        EXPECT_EQ(requestsAfter(20, 5), 1u);
        EXPECT_EQ(requestsAfter(0, 6), 2u);
        // A clock set back by an hour does not hold up the next request.
        EXPECT_EQ(requestsAfter(-3600, 11), 3u);

        // The controller is destroyed while its request is under way, and the two frames give the
        // reply time to arrive without it.
        controller().sendRequestForEcpm("smaato");
        AdWorthRequestController::destroyInstance();
        frames(2);
    });
}

TEST_F(ServerPricesTest, OnlyAGoodOrAnEmptyReplyChangesThem) {
    withServers([this](servers::Servers& servers) {
        startAds();
        // Each row holds a reply, the prices then expected for "first", "last" and "other", and
        // the stored text. The rows build on one another, so their order matters. A price for the
        // whole format goes to the last unit of the pool. 1e39 does not fit a float and changes
        // nothing. With floor_prices, units without a valid price get -999 and the "banner" value
        // beside them is not used. An empty reply resets the prices but not the stored text.
        const std::tuple<servers::Reply, std::vector<float>, const char*> replies[] = {
            {{toBase64(R"({"banner": 1.5, "inter": "2", "video": -1})") + "\r\n"},
             {0, 1.5, 0},
             R"({"smaato_banner":1.5})"},
            {{toBase64(R"({"banner": 1e39})")}, {0, 1.5, 0}, R"({"smaato_banner":1.5})"},
            {{"<html>Please sign in</html>"}, {0, 1.5, 0}, R"({"smaato_banner":1.5})"},
            {{toBase64("[3]")}, {0, 1.5, 0}, R"({"smaato_banner":1.5})"},
            {{"", 500}, {0, 1.5, 0}, R"({"smaato_banner":1.5})"},
            {{toBase64(R"({"banner": 4, "floor_prices": {"inters": {"other": 2.5, "first": -1}}})")},
             {-999, -999, 2.5},
             R"({"other":2.5})"},
            {{""}, {-999, -999, -999}, R"({"other":2.5})"},
        };
        for (const auto& [reply, prices, stored] : replies) {
            servers.route(Script, [&](const servers::Request&) { return reply; });
            controller().sendRequestForEcpm("smaato");
            frames(2);
            for (int i = 0; const char* unit : {"first", "last", "other"})
                EXPECT_EQ(AdWorthUtils::getInstance()->getEcpmForAdKey(unit), prices[i++]) << reply.body;
            EXPECT_EQ(engine::Settings::get().getText("AdWorthRequestController_SaveKey_AdEcpmMap"), stored);
        }
    });
}

TEST(ServerPrices, AreUnpackedWhereThereIsRoom) {
    const std::string packed = *base::deflate("prices", base::Wrapper::Gzip);
    char out[8];
    // Five bytes have no room for the six of "prices", and nine bytes of input end inside the
    // ten-byte gzip header. The good case comes last because the check below reads what it left in
    // the buffer.
    for (auto [length, room, status] :
         {std::tuple(packed.size(), size_t(5), Z_BUF_ERROR), {9, 8, Z_DATA_ERROR}, {packed.size(), 8, Z_OK}})
        EXPECT_EQ(AdWorthRequestController::gzDecompressAdWorth(packed.data(), length, out, room), status);
    EXPECT_EQ(std::string_view(out, 6), "prices");
}

}  // namespace
