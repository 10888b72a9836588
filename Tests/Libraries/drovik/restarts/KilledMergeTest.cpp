#include <filesystem>

#include <gtest/gtest.h>
#include <unistd.h>

#include "Support/KillSwitch/KillSwitch.h"
#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "text/batching/TexBatchService.h"

using engine::Image;
using mtp::ResponseMergeResult;
namespace fs = std::filesystem;

namespace {

constexpr const char* Screen = R"(
CCNode
  gem: CCSprite displayFrame=demo/ui:gem.png position=70,320
  button: CCSprite displayFrame=demo/ui:red.png position=260,320
  ball: CCSprite displayFrame=demo/extra:ball.png position=70,200
  tile: CCSprite displayFrame=demo/tile.png position=200,200
  title: CCLabelBMFont fntFile=missing-font.fnt string="Play 123" position=200,80
)";

struct Request {
    mtp::RequestMergeImage images;
    mtp::RequestMergeFont1 fonts;
};

Request firstRequest() {
    return {{.areaId = "shop", .plists = {{"demo/ui.plist", {"gem.png", "red.png"}}}},
            {{{"missing-font.fnt", "shop.fnt", "", "", "Play 123"}}}};
}

/// All that the screen shows and more, so that everything that was merged before finds another place.
Request laterRequest() {
    return {{.areaId = "shop",
             .singleImages = {"demo/tile.png"},
             .plists = {{"demo/ui.plist", {"panel.png"}}, {"demo/extra.plist", {"ball.png"}}}},
            {{{"missing-font.fnt", "shop.fnt", "", "", "Good luck!"}}}};
}

/// Settings are changed in mapped memory, which no function of the system hears of.
class CountedSettings : public engine::SettingsStore {
public:
    engine::Value find(const std::string& key) override { return _store.find(key); }
    void set(const std::string& key, const engine::Value& value) override {
        countChange();
        _store.set(key, value);
    }
    void remove(const std::string& key) override { _store.remove(key); }
    void flush(bool wait) override { _store.flush(wait); }

private:
    engine::SettingsStore& _store = engine::Settings::get().builtIn();
};

/// The game, started with the data that is saved in a folder, and its screen.
template <class Stage>
struct Start : Stage {
    explicit Start(const std::string& folder) {
        engine::Files::get().setDataFolder(folder);
        engine::Settings::get().setStore(std::make_shared<CountedSettings>());
        tests::useContent();
        engine::Files::get().addSearchPath(folder + "/scenes/", true);
        const auto reader = engine::make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
        reader->setBatchAreaId("shop");
        this->scene()->addChild(reader->readNodeGraphFromFile("screen"));
    }
    void TestBody() override {}

    void merge(const Request& request) {
        mtp::TexBatchService::getInstance().requestMerge(request.images, request.fonts);
        for (int i = 0; i < 10; ++i) {
            engine::Director::get().getScheduler().finishWork("texture batching");
            this->frames();
        }
    }

    int mergeStatus() const { return mtp::TexBatchService::getInstance().getMergeResult("shop").status; }
};

struct DrawnStart : Start<tests::DrawnStage> {
    using DrawnStage::picture;
    using Start::Start;
};

/// What is written as WebP comes back a little softer where colours meet.
bool looksTheSame(const Image& a, const Image& b) {
    constexpr int Softness = 64;
    const auto isNear = [](uint8_t one, uint8_t other) { return std::abs(one - other) < Softness; };
    return a.getDataSize() == b.getDataSize() &&
           std::equal(a.getData(), a.getData() + a.getDataSize(), b.getData(), isNear);
}

/// Each start is a process of its own. This one opens no window, since its children could not use it.
class KilledMergeTest : public testing::Test {
protected:
    KilledMergeTest() {
        fs::create_directories(_folder + "/temporary");
        setenv("TMPDIR", (_folder + "/temporary").c_str(), 1);
        tests::writeScene(_before, "screen", Screen);
        runApart([this] { DrawnStart(_before).picture().savePng(_picture); });
        beginAnew();
    }
    ~KilledMergeTest() override {
        unsetenv("TMPDIR");
        fs::remove_all(_folder);
    }

    /// The data that was saved before the merge.
    void beginAnew() {
        fs::remove_all(_saved);
        fs::copy(_before, _saved, fs::copy_options::recursive);
    }

    /// A start that only merges. False when it was killed, as `arm` has arranged.
    bool merge(
        const Request& request, const std::function<void()>& arm = [] {}) {
        return runApart([&] {
            auto* start = new Start<tests::Stage>(_saved);
            arm();
            start->merge(request);
        });
    }

    /// An area whose merge was not finished must ask for it again.
    void expectNextStart(bool isMerged) {
        runApart([&] {
            DrawnStart start(_saved);
            EXPECT_TRUE(looksTheSame(start.picture(), Image::fromFile(_picture)));
            EXPECT_NE(start.mergeStatus(), ResponseMergeResult::UnderWay);
            EXPECT_TRUE(!isMerged || start.mergeStatus() == ResponseMergeResult::Done);
        });
    }

    void killAtEachStep(const Request& request) {
        int change = 0;
        for (bool isDone = false; !isDone && !HasFailure();) {
            SCOPED_TRACE("killed before change " + std::to_string(++change));
            beginAnew();
            isDone = merge(request, [change] { killAt(change); });
            expectNextStart(isDone);
        }
        EXPECT_GT(change, 5) << "A merge has more steps than that.";
    }

    const std::string _folder = fs::temp_directory_path() / ("killed_merge_" + std::to_string(getpid()));
    const std::string _before = _folder + "/before", _saved = _folder + "/saved", _picture = _folder + "/picture.png";
};

}  // namespace

TEST_F(KilledMergeTest, AtEachStepOfTheFirstMerge) {
    killAtEachStep(firstRequest());
}

TEST_F(KilledMergeTest, AtEachStepOfALaterMerge) {
    merge(firstRequest());
    fs::remove_all(_before);
    fs::rename(_saved, _before);
    killAtEachStep(laterRequest());
}

/// Each start finds what the one before has left.
TEST_F(KilledMergeTest, AgainAndAgain) {
    for (const unsigned microseconds : {80000, 40000, 20000, 1000}) {
        merge(firstRequest(), [=] { ualarm(microseconds, 0); });
        merge(laterRequest(), [=] { ualarm(microseconds, 0); });
    }
    expectNextStart(false);
    merge(laterRequest());
    expectNextStart(true);
}
