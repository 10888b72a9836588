/*
 * Exercises server-side bidding from the host's tokens to the notices sent after an auction. A
 * test creates units through bidder(), starts AdServerBidPreloader, and plays the host by handing
 * in a token or a failure for the units it was asked about; the points made from the tokens reach
 * the test bid service together in one post. The take helpers return what has happened since their
 * previous call, so each check covers just one stretch of time. Later tests skip the tokens and
 * feed results straight to the units, or through hearResults(), then look at states, prices and
 * notice addresses.
 */
#include "../Offers.h"
#include "base/Md5.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdAuction.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

namespace {

using namespace ad;
using enum AdShowType;
using enum AdBidderState;
using servers::BidPattern;
using servers::Fault;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct BidsTest : Offers {
    static AdServerBidPreloader& bids() { return *AdServerBidPreloader::getInstance(); }

    /// The first letter of the id names the network: Amazon, Google or Meta.
    AdServerBidder& bidder(Text id, AdShowType format = Interstitial) {
        // The factory goes by platform names, not by the letters: any id that starts with neither
        // "a" nor "g", such as "m1", falls through to "facebook".
        const std::string platform = id[0] == 'a' ? "amazon" : id[0] == 'g' ? "admob" : "facebook";
        AdBidder* made = AdBidderFactory::getInstance()->getOrCreateAdapter(format, platform, id);
        // The cast is to a reference, so a bidder of another kind throws std::bad_cast here
        // instead of handing the test a null pointer.
        return dynamic_cast<AdServerBidder&>(*made);
    }
    // Plays the host's answer. The token is derived from the id, so a posted body shows whose
    // token went into which point: "g0" gives "token-g0".
    void token(Text id) { bids().nativeOnGotQueryInfo(id, "token-" + id); }
    /// The ids whose tokens the host was asked for since the last call.
    std::string takeAsked() {
        // The host's other calls are taken along with these, so a test that wants to check both
        // has to call takeCalls() itself.
        const std::string calls = takeCalls(), method = "notifyAddRequestTiming(";
        std::string ids;
        // Each turn moves past one method name and takes the text up to the first comma, the id.
        // Two calls that begin with "a," and "g," give "a g", in the order in which they were
        // made.
        for (size_t at = 0; (at = calls.find(method, at)) != calls.npos;) {
            at += method.size();
            ids += (ids.empty() ? "" : " ") + calls.substr(at, calls.find(',', at) - at);
        }
        return ids;
    }
    /// The bodies that were posted since the last call.
    json::List takePosts() {
        // Settling first lets a post that is still under way arrive before the log is read.
        settle();
        json::List bodies;
        // The server's log keeps the older posts, so _seen marks how many of them were already
        // handed out.
        for (const auto posts = servers().requests(BidPattern); _seen < posts.size(); ++_seen)
            bodies.push_back(json::parse(posts[_seen].body));
        return bodies;
    }
    /// The kinds of points in each, as "ag" for Amazon's and Google's; a letter for each point.
    std::string takeKinds() {
        std::string kinds;
        for (const json::Value& body : takePosts()) {
            // A semicolon closes each post. One body with a point of both Amazon and Google reads
            // "ag;", two posts with one Amazon point each read "a;a;", and no post at all gives an
            // empty string.
            kinds += std::string(body["amazon_bid_points"].asList().size(), 'a') +
                     std::string(body["google_bid_points"].asList().size(), 'g') +
                     std::string(body["meta_placements"]["placement_info"].asList().size(), 'm') + ";";
        }
        return kinds;
    }
    /// A round in which the service answers with these results.
    void hearResults(Text results) {
        // The results are pasted in as raw JSON, so a test can also send entries that are no
        // objects.
        servers().route(BidPattern, [=](const auto&) { return servers::Reply{R"({"results": )" + results + "}"}; });
        json::Object point{{"placement_id", "none"}};
        // A round without a point posts nothing, so one is put in by hand. Its id "none" belongs
        // to no unit of these tests, which leaves the units' own tokens out of it.
        bids().addPointToArray("amazon", point);
        settle();
    }
    // A result with all that any of the networks needs. The ratio of 0.8 makes it visible who
    // applies it: a price of 2 becomes 1.6 or stays 2. The query ends up in both notice addresses,
    // where macros can be tried.
    json::Object win(double price, Text query = "") {
        return {{"bid_price", price},
                {"price_ratio", 0.8},
                {"bid_adm", "markup"},
                {"bid_nurl", servers().address("/notice/win?" + query)},
                {"bid_lurl", servers().address("/notice/loss?" + query)}};
    }

    // Lasts through every play() of one test, as the fixture does; GoogleTest makes a new fixture,
    // and so a new count, for the next test.
    size_t _seen = 0;
};

// ---- Tokens

TEST_F(BidsTest, TheRequestWaitsUntilNoTokenIsOwed) {
    const auto fail = [](Text id) { bids().nativeOnGotQueryInfoFailed(id); };
    // Unit "a" has answered before afterTheFirst runs, so each row is about what becomes of "g". A
    // token that comes after the 15 seconds misses the post, a repeated one adds no second point,
    // and an unknown id settles nothing. When the network is gone as the last token arrives,
    // nothing is posted but the points are kept: the next round carries both pairs, "aagg;".
    const struct {
        const char* name;
        std::function<void()> afterTheFirst;
        const char *posted, *postedInTheNextRound;
    } rows[] = {
        {"all", [&] { token("g"); }, "ag;", "ag;"},
        {"one fails", [&] { fail("g"); }, "a;", "ag;"},
        {"silent", [&] { seconds(15); }, "a;", "ag;"},
        {"late", [&] { seconds(15), token("g"); }, "a;", "ag;"},
        {"twice", [&] { token("a"), token("g"), token("g"); }, "ag;", "ag;"},
        {"unknown", [&] { token("x"), fail("x"), token("g"); }, "ag;", "ag;"},
        {"network lost", [&] { _isOnline = false, token("g"), _isOnline = true; }, "", "aagg;"},
    };
    for (const auto& row : rows) {
        play([&] {
            SCOPED_TRACE(row.name);
            bidder("g"), bidder("a");
            bids().startRequest();
            // The ids come in this order although "g" was created first.
            EXPECT_EQ(takeAsked(), "a g");
            token("a");
            // The token of "g" is still owed here, so the one of "a" must not go out alone yet.
            EXPECT_EQ(takeKinds(), "");
            row.afterTheFirst();
            EXPECT_EQ(takeKinds(), row.posted);

            seconds(20);
            // takeAsked() covers the whole time since the first round, so this also shows that
            // exactly one more round has begun.
            EXPECT_EQ(takeAsked(), "a g");
            token("a"), token("g");
            EXPECT_EQ(takeKinds(), row.postedInTheNextRound);
        });
    }
}

TEST_F(BidsTest, NothingIsAskedOfflineOrAgainstARuleAndNothingPostedWithoutAPoint) {
    // The group's condition is empty and its rule set stops preloading for one id only, so
    // "g-stopped" is the one unit that may not be asked about.
    asset("ad_rule.json", R"({"version": "1", "global_config": {"bidding_pool": []},
        "ruleSet": {"set": {"StopPreload": {"adId": ["g-stopped"]}}},
        "groups": [{"name": "all", "condition": {}, "ruleSets": ["set"]}]})");
    play([this] {
        AdRule::getInstance()->updateGroup();
        bidder("a"), bidder("g"), bidder("g-stopped");
        // Starting offline must not end the rounds: the next one, after the network is back, asks
        // as usual.
        _isOnline = false;
        bids().startRequest();
        EXPECT_EQ(takeAsked(), "");

        _isOnline = true;
        seconds(20.1f);
        EXPECT_EQ(takeAsked(), "a g");
        // With both tokens failed the round has no point. It posts nothing, yet another round
        // follows 20 seconds later.
        for (const char* id : {"a", "g"}) bids().nativeOnGotQueryInfoFailed(id);
        EXPECT_EQ(takeKinds(), "");
        seconds(20);
        EXPECT_EQ(takeAsked(), "a g");
    });
}

// ---- The request

TEST_F(BidsTest, TheBodyHoldsAPointOfEachNetworkAndFormat) {
    play(
        [this] {
            // The frame is given twice, here to the test service and below to the app's own
            // settings. Both have to agree, because the service works out the validation for
            // itself and compares.
            servers().settings().set("validation_frame", "<{user}|{time}>");
            answer("getHttpUserAgent", [] { return std::string("Agent"); });
            AdConfig::_facebookAppId = "app";
            const std::pair<std::string, AdShowType> units[] = {
                {"a0", Banner}, {"a1", Interstitial}, {"g0", Banner},       {"g1", Interstitial},
                {"g2", Video},  {"m0", Banner},       {"m1", Interstitial}, {"m2", Video}};
            for (const auto& [id, format] : units) bidder(id, format);
            bids().startRequest();
            frames(7);
            for (const auto& [id, format] : units) token(id);

            const std::string user = HollixFile::getInstance()->getRandomUUID();
            // extract() also removes the member it returns. What varies or needs a check of its
            // own is taken out first, and the rest is compared as a whole at the end, so an
            // unexpected member fails the test as well.
            json::Object body = takePosts().at(0).asObject();
            EXPECT_EQ(servers().requests(BidPattern).at(0).path, "/bids/sample");
            EXPECT_EQ(body.extract("user_id").mapped(), user);
            // The frame "<{user}|{time}>" with its two fields filled in, then hashed; the time is
            // the body's own timestamp.
            EXPECT_EQ(body.extract("validation").mapped(), base::md5("<" + user + "|1800000000>"));

            const json::Value google = body.extract("google_bid_points").mapped();
            // Each text leaves its object open. The members common to all three points are
            // appended below and close it.
            const char* differences[] = {
                R"({"ad_type": 4, "ext": {"gdem_signals": "token-g0"}, "imp": [{"tagid": "g0", "banner": {"w": 320, "h": 50}}])",
                R"({"ad_type": 1, "ext": {"gdem_signals": "token-g1"}, "imp": [{"tagid": "g1"}])",
                R"({"ad_type": 3, "ext": {"gdem_signals": "token-g2"}, "imp": [{"tagid": "g2"}])"};
            for (size_t i = 0; i < std::size(differences); ++i) {
                json::Object point = google[i].asObject();
                // Just the beginning of the point's id is checked, and extracting it keeps the
                // remainder out of the comparison.
                EXPECT_THAT(point.extract("id").mapped().asText(), testing::StartsWith(user));
                EXPECT_EQ(json::Value(point).toText(), json::parse(std::string(differences[i]) + R"(,
                    "points_index": 0, "isReuseInPool": true, "test": 0, "timestamp_gen": 1800000000, "timing": 9,
                    "repeated_request": false})")
                                                           .toText());
            }
            // Of the three Meta tokens only the first, "token-m0", appears, as the one buyer_uid
            // of all placements, while each Amazon point carries its own.
            EXPECT_EQ(json::Value(body), json::parse(R"({
                "api_version": 301, "project_id": "sample", "bundle": "org.example.gems", "bundle_version": "1",
                "user_reg_timestamp": 1800000000, "timestamp": 1800000000, "request_index": 0, "timing_type": 0,
                "inter_price": 0, "inter_platform": "", "rv_price": 0, "rv_platform": "", "banner_price": 0,
                "banner_platform": "", "ua": "Agent",
                "amazon_bid_points": [
                    {"placement_id": "a0", "slot_size": "320x50", "encoded_price_points": "token-a0"},
                    {"placement_id": "a1", "slot_size": "Interstitial", "encoded_price_points": "token-a1"}],
                "meta_placements": {
                    "app_id": "app", "ifa": "", "coppa": 0, "dnt": 0, "buyer_uid": "token-m0", "placement_info": [
                    {"placement_id": "m0", "ad_format": "banner", "meta_bound_price": 0, "repeated_request": false},
                    {"placement_id": "m1", "ad_format": "interstitial", "meta_bound_price": 0, "repeated_request": false},
                    {"placement_id": "m2", "ad_format": "rewarded_video", "meta_bound_price": 0, "repeated_request": false}]}
            })"))
                << json::Value(body).toText();
            EXPECT_EQ(takeEvents("ANA_kGBidVornServerResponse").size(), 1u) << "The service has refused it.";
        },
        "[s2s_bidding]\nvalidation_frame = <{user}|{time}>\n");
}

TEST_F(BidsTest, TheServiceRefusesAWrongValidation) {
    play([this] {
        // Only the service's frame is changed, so the app's validation can't match it.
        servers().settings().set("validation_frame", "other {user}{time}");
        bidder("a");
        bids().startRequest();
        token("a");
        seconds(2.2f);
        // The refused body is posted a second time within the 2.2 seconds, and neither attempt
        // counts as a response.
        EXPECT_EQ(takeKinds(), "a;a;");
        EXPECT_THAT(takeEvents("ANA_kGBidVornServerResponse"), IsEmpty());
    });
}

TEST_F(BidsTest, ShowsResetTheCountersOfTheirFormatAndTheIndexLasts) {
    // "request_index", "timing_type", then "timing" and "repeated_request" of the interstitial, banner and video.
    const auto round = [this] {
        // Answering for all three units completes the round, so exactly one new body is expected.
        // The "timing" is read from the first point, the interstitial's.
        for (const char* id : {"g0", "g1", "g2"}) token(id);
        const json::Value body = takePosts().at(0);
        std::string text = body["request_index"].toText() + " " + body["timing_type"].toText() + " " +
                           body["google_bid_points"][size_t(0)]["timing"].toText() + " ";
        for (const json::Value& point : body["google_bid_points"].asList())
            text += point["repeated_request"].asBool() ? "r" : "-";
        return text;
    };
    const auto begin = [this] {
        bidder("g0"), bidder("g1", Banner), bidder("g2", Video);
        bids().startRequest();
    };
    play([&] {
        begin();
        EXPECT_EQ(round(), "0 0 9 ---");
        // The banner's show clears the mark of the banner alone: the next round reads "r-r", with
        // the interstitial and the video repeated.
        bids().notifyAdShow(Banner);
        seconds(20);
        EXPECT_EQ(round(), "1 1 10 r-r");
        // A failed show clears the mark like a successful one, hence "-r-" after the video failed
        // and the interstitial was shown. No time passes before this round, and its timing_type is
        // 0, while the round reached by waiting had 1.
        bids().notifyAdShowFailed(Video);
        bids().notifyAdShow(Interstitial);
        EXPECT_EQ(round(), "2 0 3 -r-");
        // An unknown format changes nothing: the marks that follow are explained by the
        // interstitial's failure alone.
        bids().notifyAdShow(Unknown);
        bids().notifyAdShowFailed(Interstitial);
        EXPECT_EQ(round(), "3 0 4 -rr");
    });
    // In a second run the request index goes on from 3 to 4, while the timing, the marks and the
    // index within the session begin anew.
    play([&] {
        begin();
        EXPECT_EQ(round(), "4 0 9 ---");
        const json::Value event = takeEvents("ANA_kGBidVornServerRequest").at(0);
        // The misspelt keys are those the event really carries.
        EXPECT_EQ(event["requet_index"], 4);
        EXPECT_EQ(event["requet_session_idx"], 0);
    });
}

TEST_F(BidsTest, WithoutItsSettingsNothingIsSentAndThatIsSaidOnce) {
    play(
        [this] {
            bidder("a");
            bids().startRequest();
            token("a");
            takeAsked();
            // Without an address the next round doesn't come after the usual 20 seconds but
            // between 81 and 83 seconds after the token.
            seconds(81);
            EXPECT_EQ(takeAsked(), "");
            seconds(2);
            EXPECT_EQ(takeAsked(), "a");
            // The whole output must equal this single line, so saying it at every attempt would
            // fail. It says that there is no URL and that app.txt should be checked.
            EXPECT_EQ(takeLines("bids"), "AdServerBidPreloader::没有URL! 检查app.txt");
            EXPECT_THAT(servers().requests(BidPattern), IsEmpty());
        },
        "[s2s_bidding]\nfirebase_project_id =\n");
}

// ---- Results

TEST_F(BidsTest, AWinNeedsItsStatusAndItsNetworksMembers) {
    play([this] {
        // Each row takes one member out of a win at 2 or puts one in. A missing status counts as a
        // win. Amazon needs no markup, Google needs all but the ratio, and Meta needs that too: 2
        // * 0.8 = 1.6. Some results are refused and still leave a price behind, and numbers too
        // large for a float, such as 1e300, end as 0.
        const struct {
            const char *id, *without, *with;
            bool isWin;
            float price;
        } rows[] = {
            {"a", "bid_adm", "{}", true, 2},
            {"a", "bid_price", "{}", true, 0},
            {"a", "", R"({"bid_price": 1e300})", true, 0},
            {"a", "", R"({"status": "win"})", true, 2},
            {"a", "", R"({"status": "lose"})", false, 0},
            {"a", "", R"({"status": "no_fill"})", false, 0},
            {"a", "", R"({"status": "timeout"})", false, 0},
            {"g", "price_ratio", "{}", true, 2},
            {"g", "bid_adm", "{}", false, 2},
            {"g", "bid_nurl", "{}", false, 2},
            {"g", "bid_lurl", "{}", false, 2},
            {"m", "", "{}", true, 1.6f},
            {"m", "", R"({"price_ratio": -1e300})", true, 0},
            {"m", "price_ratio", "{}", false, 2},
            {"m", "bid_adm", "{}", false, 1.6f},
            {"m", "bid_nurl", "{}", false, 1.6f},
            {"m", "bid_lurl", "{}", false, 1.6f},
        };
        for (int number = 0; const auto& row : rows) {
            SCOPED_TRACE(std::string(row.id) + " without " + row.without + " with " + row.with);
            json::Object result = json::parse(row.with).asObject();
            // merge() keeps members that are already there, so those of the row win over the ones
            // from win(). Erasing an empty name changes nothing.
            result.merge(win(2));
            result.erase(row.without);
            // The number gives each row a unit of its own, "a1", "a2" and so on, so no state is
            // carried over from the row before.
            AdServerBidder& unit = bidder(row.id + std::to_string(++number));
            EXPECT_EQ(unit.onGotResponseResult(result), row.isWin);
            EXPECT_EQ(unit._state, row.isWin ? PRICE_READY : INIT);
            // A unit that holds a win isn't asked for another token; a refused result leaves it
            // free for the next round.
            EXPECT_EQ(unit._isCanGetToken(), !row.isWin);
            EXPECT_FLOAT_EQ(unit.getConvertedPrice(), row.price);
        }
    });
}

TEST_F(BidsTest, AWinLeadsToAnAuctionUnlessTheUnitIsBusy) {
    // "own" is the state of a1, which bids 3, and "others" that of a2, which bids 2. An idle a1
    // wins and a2 goes back to INIT. If a1 is loading or loaded it keeps its state and a2 is
    // preloaded instead. An interstitial on screen holds the auction back, so both just keep their
    // price; a banner on screen doesn't.
    const struct {
        const char* name;
        AdShowType format;
        std::function<void(AdServerBidder&)> prepare;
        AdBidderState own, others;
    } rows[] = {
        {"idle", Interstitial, [](auto&) {}, PRELOADING_AD, INIT},
        {"loading", Interstitial, [](auto& unit) { unit._state = PRELOADING_AD; }, PRELOADING_AD, PRELOADING_AD},
        {"loaded", Interstitial, [](auto& unit) { unit._state = AD_READY; }, AD_READY, PRELOADING_AD},
        {"on screen", Interstitial, [](auto& unit) { unit._adapter->_state = AdAdapterState::Showing; }, PRICE_READY,
         PRICE_READY},
        {"a banner on screen", Banner, [](auto& unit) { unit._adapter->_state = AdAdapterState::Showing; },
         PRELOADING_AD, INIT},
    };
    for (const auto& row : rows) {
        play([&] {
            AdServerBidder &best = bidder("a1", row.format), &other = bidder("a2", row.format);
            const engine::RefPtr<AdAuction> auction = AdAuction::create(row.format);
            auction->init({}, {{"amazon", {&best, &other}}});
            row.prepare(best);
            // The number, the entry without an id and the unknown id must be passed over without
            // harm to the two that follow, though the event counts all five.
            hearResults(R"([7, {"bid_price": 9}, {"placement_id": "unknown", "bid_price": 9},
                            {"placement_id": "a1", "bid_price": 3}, {"placement_id": "a2", "bid_price": 2}])");
            EXPECT_EQ(best._state, row.own) << row.name;
            EXPECT_EQ(other._state, row.others) << row.name;
            EXPECT_EQ(takeEvents("ANA_kGBidVornServerResponse").at(0)["results_count"], 5);
        });
    }
}

TEST_F(BidsTest, AWinnerLoadsItsMarkupAndHasThirtySeconds) {
    play([this] {
        AdServerBidder& unit = bidder("g");
        unit.onGotResponseResult(win(2));
        unit.preloadAd(nullptr);
        // Nothing answers the preload, so the unit stays in PRELOADING_AD at 29.9 seconds and has
        // given up at 30.1.
        seconds(29.9f);
        EXPECT_THAT(takeCalls(), HasSubstr("preload(g, markup)"));
        EXPECT_EQ(unit._state, PRELOADING_AD);
        seconds(0.2f);
        EXPECT_EQ(unit._state, HANG_UP);
    });
}

// ---- Notices

TEST_F(BidsTest, NoticesFillTheFirstOfEachMacro) {
    play([this] {
        const std::string all = "${AUCTION_PRICE},${AUCTION_MIN_TO_WIN},${AUCTION_LOSS},${PHASE}";
        // A "w" in deeds stands for a won auction and an "l" for a lost one. Meta's win notice
        // carries the unit's own price of 0.25, Google's the 0.125 handed to auctionWin(); a loss
        // carries 1.5 and the code 102 for both. Macros a network doesn't fill stay as they are,
        // as does the second of two equal ones. Once one notice is sent, a later loss sends none,
        // and Amazon sends none at all.
        const struct {
            const char *id, *deeds;
            std::string query, sent;
        } rows[] = {
            {"m", "w", all, "/notice/win?0.250000,${AUCTION_MIN_TO_WIN},${AUCTION_LOSS},auction"},
            {"m", "l", all, "/notice/loss?1.500000,${AUCTION_MIN_TO_WIN},102,auction"},
            {"g", "w", all, "/notice/win?${AUCTION_PRICE},0.125000,${AUCTION_LOSS},${PHASE}"},
            {"g", "l", all, "/notice/loss?1.500000,${AUCTION_MIN_TO_WIN},102,${PHASE}"},
            {"m", "w", "${AUCTION_PRICE},${AUCTION_PRICE}", "/notice/win?0.250000,${AUCTION_PRICE}"},
            {"g", "ll", "${AUCTION_PRICE}", "/notice/loss?1.500000"},
            {"m", "wl", "plain", "/notice/win?plain"},
            {"g", "wl", "plain", "/notice/win?plain"},
            {"a", "l", all, ""},
        };
        for (int number = 0; const auto& row : rows) {
            // The log still holds the notices of earlier rows, so only those after this count
            // belong to the row.
            const size_t before = servers().requests(servers::NoticePattern).size();
            AdServerBidder& unit = bidder(row.id + std::to_string(++number));
            unit.onGotResponseResult(win(0.25, row.query));
            for (const char deed : std::string_view(row.deeds)) {
                if (deed == 'l') unit.auctionLoss(1.5f);
                // The comma keeps both calls under the condition; a win is told in two steps, the
                // auction's outcome and then the notice.
                if (deed == 'w') unit.auctionWin(0.125f), unit.notifyWin();
            }
            settle();
            std::string sent;
            const auto notices = servers().requests(servers::NoticePattern);
            for (size_t i = before; i < notices.size(); ++i) sent += notices[i].target();
            EXPECT_EQ(sent, row.sent) << row.id << " " << row.deeds;
        }
    });
}

}  // namespace
