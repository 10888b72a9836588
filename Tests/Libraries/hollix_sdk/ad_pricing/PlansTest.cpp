/*
 * Checks how the ladder algorithms and the preload strategies built on them choose floor
 * positions. The fixture writes small config and model files, make() loads them into an algorithm,
 * and plan() prepares it and asks for a ladder on a worker. Later tests put strategies on top,
 * which walk a ladder request by request and carry their counts into the next launch. Ladders hold
 * positions in the floor list, not prices. Files must be written before the make() or
 * reloadModel() that is to see them, and the run type is static state shared by the algorithms.
 */
#include <filesystem>
#include <numeric>
#include <random>

#include "Support/Sdk/AdRules.h"
#include "Support/Sdk/Walks.h"
#include "TinyModel.h"
#include "base/Chance.h"
#include "base/SafeFile.h"
#include "engine/scheduler/JobCount.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Program.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/RequestInfo.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoDataCollection.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoReleaseCandidate.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/Arithmetic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyCombination.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyDynamic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyGroupping.h"

namespace {

using namespace ad;
using base::RefPtr;
using testing::ElementsAre;
using testing::HasSubstr;
using Ladder = std::vector<int>;

// Positions given when no plan can be made. Tests compare with it both ways: equal means that
// planning failed, unequal that the model or the parameters were used.
const Ladder Fallback = {4, 6, 8, 10, 15, 21, 27};
// The price comes first, with 0 for none yet. Then come the runs in this launch and in all, the
// requests filled and failed, and two positions from earlier results.
// ADynamicPoolWalksItsLadderAndRemembers shows how a strategy moves these counts on.
const AlgoBase::Inputs Newcomer = {0, 1, 1, 0, 0, 0, -1};

struct PlansTest : AdRules {
    PlansTest() {
        setFloors(12);
        setFile("config_rc.json",
                R"({"inter": {"admob": {"All": {"ecpm_unset": 1}, "US": {"ecpm_unset": 3.9, "ecpm_avg": 1}}}})");
        setFile("config_dc.json", R"({"video": {"admob": {"Max_layer": 1, "Parameters": {
            "0": [1, 2, 3, 4, 5, 6, 7, 8, 9, 10], "1": [9, 9, 9, 9, 9, 9, 9, 9, 9, 9.5]}}}})");
        // All bids lie at the positions 1 to 6 and 9.
        setModel(tinyModel({0.9, 0.9, 0.8, 0.7, 0.62, 0.5, 0.42, 0.3, 0.3, 0.3, 0.1, 0.1}));
    }

    // Files written here replace those of the same name, so a test can change one file and leave
    // the rest of the constructor's set in place.
    void setFile(const std::string& name, const std::string& text) const { asset("dynamic_ad/" + name, text); }
    void setModel(const std::string& text) const { setFile("xgb_inter_admob.txt", text); }

    /// From 1 on.
    void setFloors(int count, int step = 1) const {
        // The keys are positions as text, the values are prices. setFloors(12) puts prices 1 to 12
        // at positions 0 to 11, and setFloors(12, 20) gives 1, 21 and so on up to 221.
        json::Object floors;
        for (int position = 0; position < count; ++position) floors[std::to_string(position)] = 1 + position * step;
        setFile("config_channel_idx.json", json::Value(json::Object{{"admob", floors}}).toText());
    }

    void useSample() const {
        using enum std::filesystem::copy_options;
        // The constructor has already written files into this folder, so without
        // overwrite_existing the copy would fail on the first name that both sides have.
        std::filesystem::copy(engine::builtAssetsFolder() + "/bin/dynamic_ad", folder() + "/assets/dynamic_ad",
                              recursive | overwrite_existing);
    }

    template <class Algorithm = AlgoReleaseCandidate>
    static RefPtr<Algorithm> make(AdShowType format = AdShowType::Interstitial, const std::string& pool = "admob") {
        // The configuration is read again for each algorithm, which lets a test rewrite a file and
        // see the change with its next make().
        StrategyConfigUtils::getInstance()->initConfigFile();
        const RefPtr algorithm(Algorithm::create());
        algorithm->init(format, pool);
        return algorithm;
    }

    // Takes the path of a real request: preparePlan() runs on the calling thread,
    // getPreloadFloors() on the worker "other". The job writes to a local ladder by reference, so
    // finishWork() has to come before the return.
    static Ladder plan(const RefPtr<AlgoBase>& algorithm, const AlgoBase::Inputs& inputs = Newcomer) {
        Ladder ladder;
        algorithm->preparePlan();
        engine::Scheduler::get().runAsync("other", [&] { ladder = algorithm->getPreloadFloors(inputs); });
        engine::Scheduler::get().finishWork("other");
        return ladder;
    }

    // Gives the text of the first event with that name, or "" if there was none, so comparing with
    // "" checks that nothing was reported. The two frames let events raised on the worker arrive
    // first.
    std::string takeError(const char* event = "Algorithm_Error_RC") {
        frames(2);
        const json::List events = takeEvents(event);
        return events.empty() ? "" : events[0]["vornctm_error"].asText();
    }

    // Linux lists one entry per thread of the process in this folder.
    static long threads() { return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {}); }
    // The sum of the positions, a single number by which two ladders can be compared as higher or
    // lower.
    static int height(const Ladder& ladder) { return std::accumulate(ladder.begin(), ladder.end(), 0); }
};

TEST_F(PlansTest, AModelPutsTheRungsWhereTheBidsAre) {
    launch([this] {
        for (const auto& [runType, ladder] : {std::pair<int, Ladder>{1, {1, 2, 3, 4, 5, 6, 9}},
                                              {2, {1, 2, 3, 4, 5, 6, 9}},
                                              {3, {1, 2, 3, 4, 6, 9, 10}}}) {
            AdConfig::_dyPricingAlgoRunType = runType;
            EXPECT_EQ(plan(make()), ladder) << runType;
            // The price 7.5 lies between the floors 7 and 8, at the positions 6 and 7, so the
            // range starts at 6. Only the six positions 6 to 11 remain, fewer than the usual seven
            // rungs, and all of them are taken.
            EXPECT_EQ(plan(make(), {7.5, 1, 1, 0, 0, 0, -1}), arange(6, 12, 1)) << runType;
        }
        AdConfig::_dyPricingAlgoRunType = 1;
        setFile("xgb_inter_fyber.txt", *base::readFile(folder() + "/assets/dynamic_ad/xgb_inter_admob.txt"));
        EXPECT_EQ(plan(make(Interstitial, "fyber")), plan(make())) << "A pool without floors has those of another.";

        // The entry for the US now applies instead of "All". No price is known, so ecpm_unset
        // stands in: 3.9 lies between the floors 3 and 4, and the ladder starts at position 2.
        liveIn("US");
        const auto algorithm = make();
        EXPECT_EQ(plan(algorithm, {0, 2, 9, 3, 1, 5, 4}).front(), 2);
        // The six inputs after the price appear unchanged from the fourth feature on. The 0.75 is
        // the share of filled requests, 3 / (3 + 1).
        EXPECT_THAT(algorithm->getFeaturesVector(), ElementsAre(0, 0, 1, 2, 9, 3, 1, 5, 4, 0.75, 11, 1));
        EXPECT_EQ(takeError(), "");
    });
}

TEST_F(PlansTest, TheCurveNeverRises) {
    setFloors(4);
    setModel(tinyModel({0.9, 0.8, 0.85, 0.7}));
    launch([] {
        const auto algorithm = make();
        plan(algorithm);
        // The function is one minus the model's curve. The 0.85 at position 2 would rise above the
        // 0.8 before it, so the value midway between 0.8 and 0.7 is used, and 1 - 0.75 gives 0.25.
        // Position 0 shares the 0.2 of position 1.
        for (int position = 0; const double below : {0.2, 0.2, 0.25, 0.3})
            EXPECT_NEAR(algorithm->_discreteFunction(position++), below, 1e-5);
    });
}

TEST_F(PlansTest, ABadModelGivesTheFallbackUntilAGoodOneIsLoaded) {
    launch([this] {
        const std::string good = tinyModel({0.9, 0.5});
        std::vector<std::pair<std::string, const char*>> cases = {
            {"", "Init Failed."},
            {good.substr(0, 300), "Init Failed."},
            {tinyModel({0.9, 0.5}, 1), "The model gives one value a row"},
            {tinyModel({0.9, NAN}), "The model gives a value that is not finite"}};
        // A fixed seed makes the same garbage on every run. It is passed by std::ref below because
        // a copied generator would start each buffer with the same bytes.
        std::mt19937 chance(1);
        for (const int size : {3, 100, 5000, 5001, 5002}) {
            std::string& bytes = cases.emplace_back(std::string(size, 0), "Init Failed.").first;
            std::ranges::generate(bytes, std::ref(chance));
        }
        for (const auto& [model, error] : cases) {
            setModel(model);
            const auto algorithm = make();
            EXPECT_EQ(plan(algorithm), Fallback);
            EXPECT_EQ(takeError(), error);
            const std::string lines = takeLines("ad models");
            // A broken model may log one line at most, however long or garbled its text is.
            EXPECT_EQ(lines.find('\n'), lines.npos) << lines;
            // The same algorithm object recovers: it needs no new make(), only a good file and
            // reloadModel().
            setModel(good);
            algorithm->reloadModel();
            EXPECT_NE(plan(algorithm), Fallback);
        }
        make()->reloadModel();  // It lives until the worker is done.
        frames(2);
    });
}

TEST_F(PlansTest, WhatIsMissingGivesTheFallback) {
    launch([this] {
        const auto expectFallback = [this](const RefPtr<AlgoBase>& algorithm, const char* event, const char* error,
                                           double price = 0) {
            EXPECT_EQ(plan(algorithm, {price, 1, 1, 0, 0, 0, -1}), Fallback);
            EXPECT_EQ(takeError(event), error);
        };
        // With text that does not parse there are no floors at all, which both algorithms report
        // in the same words as too few floors.
        setFile("config_channel_idx.json", "{");
        expectFallback(make(), "Algorithm_Error_RC", "fewer than two floors");
        expectFallback(make<AlgoDataCollection>(Video), "Algorithm_Error_DC", "fewer than two floors");
        EXPECT_THAT(takeMistakes(), HasSubstr("config_channel_idx.json: something is wrong, please check config"));

        // The floors now run from 1 to 221 in steps of 20, and the price of 200 falls between the
        // positions 9 and 10.
        setFloors(12, 20);
        expectFallback(make(), "Algorithm_Error_RC", "xMax less than xMin!", 200);
        // The file has an entry for video only, so a banner finds neither key. The loop below
        // leaves out one key at a time and gets the same error.
        expectFallback(make<AlgoDataCollection>(Banner), "Algorithm_Error_DC", "missing Max_layer or Parameters");
        for (const char* parameters : {R"({"Max_layer": 3})", R"({"Parameters": {}})"}) {
            setFile("config_dc.json", R"({"video": {"admob": )" + std::string(parameters) + "}}");
            expectFallback(make<AlgoDataCollection>(Video), "Algorithm_Error_DC", "missing Max_layer or Parameters");
        }
        // An entry without ecpm_unset is an error, while a file without any entries, as in the
        // next step, still gives a plan.
        setFile("config_rc.json", R"({"inter": {"admob": {"All": {}}}})");
        expectFallback(make(), "Algorithm_Error_RC", "missing ecpm_unset");
        setFile("config_rc.json", "{}");
        EXPECT_NE(plan(make()), Fallback);
    });
}

TEST_F(PlansTest, ParametersChooseACurveByTheHighestLoad) {
    launch([this] {
        // The pool has neither floors nor parameters under its own name and takes both from admob.
        // Max_layer is 1 there, hence the ladders of a single rung.
        const auto algorithm = make<AlgoDataCollection>(Video, "without floors of its own");
        EXPECT_EQ(plan(algorithm), Ladder{2});
        EXPECT_NEAR(algorithm->_discreteFunction(10), 1 + 0.1 / 15, 1e-9);
        EXPECT_THAT(algorithm->getFeaturesVector(), ElementsAre(-1, 0, 1, 1, 1, 0, 0, 0, -1, 1, -1));
        // Either a high earlier position or a high price moves the one rung from 2 to 8.
        EXPECT_EQ(plan(algorithm, {0, 1, 1, 0, 0, 40, 0}), Ladder{8});
        EXPECT_EQ(plan(algorithm, {6.5, 1, 1, 0, 0, 0, 0}), Ladder{8});

        // An empty "Parameters" object is enough as long as the key exists. No layers give an
        // empty ladder, which is a valid result and not the fallback, two layers give three rungs,
        // and 99 stop at the six positions 0 to 5.
        for (const auto& [layers, ladder] :
             {std::pair<const char*, Ladder>{"0", {}}, {"2", {0, 2, 4}}, {"99", {0, 1, 2, 3, 4, 5}}}) {
            setFile("config_dc.json",
                    R"({"video": {"admob": {"Parameters": {}, "Max_layer": )" + std::string(layers) + "}}}");
            EXPECT_EQ(plan(make<AlgoDataCollection>(Video)), ladder) << layers;
        }
        EXPECT_EQ(takeError("Algorithm_Error_DC"), "");
    });
}

TEST_F(PlansTest, ADynamicPoolWalksItsLadderAndRemembers) {
    const Texts units = unitsByPosition(12);
    const auto report = [](PreloadStrategy& strategy) {
        RequestInfo info;
        strategy.makeRequestEndInfo(info);
        return info;
    };
    launch([&] {
        AdConfig::_dyPricingAlgoRunType = 1;
        StrategyConfigUtils::getInstance()->initConfigFile();
        const RefPtr strategy(PreloadStrategyDynamic::create(Interstitial, "admob", units));
        EXPECT_TRUE(strategy->isNeedSubThread());
        // Each digit is the outcome of one request, 1 for filled and 0 for failed, and the last
        // digit repeats. The walk starts on the middle rung, 4, jumps to 6 and then 9 after the
        // two fills, and ends when 9 fails.
        EXPECT_EQ(walk(*strategy, "110"), "4 6 9");
        EXPECT_EQ(report(*strategy).formatInfo2String(), "0.0000;[1,2,3,4,5,6,9];[4,6,9];;6;1");
        EXPECT_EQ(walk(*strategy, "0"), "4 2 1");
        // The features are those the second plan was made with, before its own requests. They hold
        // the first walk's two fills and one failure, hence 2 / 3, and 6 as the highest position
        // filled.
        EXPECT_THAT(report(*strategy).features, ElementsAre(testing::_, 0, 1, 2, 2, 2, 1, 6, 6, 2.f / 3, 11, 1));
        frames();
        // This is the top rung of the ladder, not the highest position filled, which was 6.
        EXPECT_EQ(stored("interMaxOutputFloor"), 9);

        const RefPtr house(PreloadStrategyDynamic::create(Video, "hollix", units));
        EXPECT_FALSE(house->isNeedSubThread());
        EXPECT_EQ(walk(*house, "0"), "0");
    });
    // A new launch starts the first run count again at 1, while the total goes on to 3. The second
    // walk added three failures, so the share is now 2 / (2 + 4).
    launch([&] {
        StrategyConfigUtils::getInstance()->initConfigFile();
        const RefPtr strategy(PreloadStrategyDynamic::create(Interstitial, "admob", units));
        walk(*strategy, "0");
        EXPECT_THAT(report(*strategy).features, ElementsAre(testing::_, 0, 1, 1, 3, 2, 4, 6, 6, 1.f / 3, 11, 1));

        // Without parameters for banners, these are the fallback ladder's.
        AdConfig::_dyPricingAlgorithm = AdStrategyDC;
        for (const auto& [count, requests] : {std::pair(0, ""), {1, "0"}, {2, "1 0"}, {3, "1 0 0"}, {12, "8 4 4"}}) {
            const Texts few = unitsByPosition(count);
            EXPECT_EQ(walk(*PreloadStrategyDynamic::create(Banner, "admob", few), "0"), requests);
        }
        EXPECT_THAT(takeMistakes(), HasSubstr("banner pool \"admob\": config is wrong."));
    });
}

TEST_F(PlansTest, TheTrainedModelsTellPlayersApart) {
    useSample();
    launch([this] {
        // One plan is made before counting, so that threads started by the first run are already
        // included.
        plan(make<AlgoDataCollection>(Video));
        const auto threadsBefore = threads();
        // Only the two earlier positions differ between players, so a higher ladder can come from
        // nothing else.
        const auto player = [](double position) { return AlgoBase::Inputs{0, 2, 5, 8, 4, position, position}; };
        for (const int runType : {1, 2, 3}) {
            AdConfig::_dyPricingAlgoRunType = runType;
            const auto algorithm = make();
            base::chance::seed(9);
            const Ladder first = plan(algorithm);
            EXPECT_LT(algorithm->_discreteFunction(0), 0.1);
            EXPECT_GT(algorithm->_discreteFunction(29), 0.9);
            EXPECT_GT(height(plan(algorithm, player(20))), height(plan(algorithm, player(3)))) << runType;
            // The two plans above have drawn from the same generator. Seeding it again must give
            // the first ladder, which shows that they left no trace in the algorithm.
            base::chance::seed(9);
            EXPECT_EQ(plan(algorithm), first);
        }
        EXPECT_EQ(threads(), threadsBefore);
        EXPECT_EQ(takeMistakes() + takeError(), "");
    });
}

TEST_F(PlansTest, RunsAndReloadsLeaveNothingBehind) {
    launch([this] {
        AdConfig::_dyPricingAlgoRunType = 3;
        StrategyConfigUtils::getInstance()->initConfigFile();
        const Texts units = unitsByPosition(12);
        // One strategy of each kind, kept alive over all reloads, so that growth can only come
        // from reloading and running.
        const RefPtr<PreloadStrategy> strategies[] = {PreloadStrategyDynamic::create(Interstitial, "admob", units),
                                                      PreloadStrategyDynamic::create(Video, "admob", units),
                                                      PreloadStrategyGroupping::create(Video, "unity", units),
                                                      PreloadStrategyCombination::create(Banner, "admob", units)};
        const auto play = [&](int reloads) {
            for (int reload = 0; reload < reloads; ++reload) {
                applyRuleSet(R"({"SetPiece": {"layer_type": "high_mid_low", "value": [2, 1]},
                    "CombinationStrategy": [{"subStrategy": "reduce"}, {"subStrategy": "binary"}],
                    "BoundPrice": [{"type": "ActiveDayFix", "target": {"adId": "a"}}]})");
                strategies[0]->reloadModel();
                frames(2);
                // Ten runs over four strategies give the first two three turns and the others two.
                // An empty walk would mean that a strategy made no request.
                for (int run = 0; run < 10; ++run) EXPECT_NE(walk(*strategies[run % 4], run % 4 == 2 ? "0" : "01"), "");
            }
            frames(2);
            return std::tuple(threads(), engine::scheduledJobs, base::Ref::livingObjects());
        };
        seconds(31);  // What the start has scheduled is over.
        // The baseline includes one full round, so whatever is created once on first use is not
        // taken for a leak. After 9 and then 90 further rounds, threads, jobs and objects must
        // match it exactly.
        const auto early = play(1);
        EXPECT_EQ(play(9), early);
        EXPECT_EQ(play(90), early);
        seconds(31);  // The job of a floor that is gone would show now.
    });
}

}  // namespace
