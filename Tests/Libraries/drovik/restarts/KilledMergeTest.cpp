#include <csignal>
#include <filesystem>
#include <set>

#include <gtest/gtest.h>
#include <sys/resource.h>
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

Request firstRequest(const std::string& areaId) {
    return {{.areaId = areaId, .plists = {{"demo/ui.plist", {"gem.png", "red.png"}}}},
            {{{"missing-font.fnt", areaId + ".fnt", "", "", "Play 123"}}}};
}

/// All that the screen shows and more, so that everything that was merged before finds another place.
Request laterRequest(const std::string& areaId) {
    return {{.areaId = areaId,
             .singleImages = {"demo/tile.png"},
             .plists = {{"demo/ui.plist", {"panel.png"}}, {"demo/extra.plist", {"ball.png"}}}},
            {{{"missing-font.fnt", areaId + ".fnt", "", "", "Good luck!"}}}};
}

/// Settings are changed in mapped memory, which no function of the system hears of.
class CountedSettings : public engine::SettingsStore {
public:
    engine::Value find(std::string_view key) override { return _store.find(key); }
    void set(const std::string& key, const engine::Value& value) override {
        if (find(key).asString() != value.asString()) countChange();
        _store.set(key, value);
    }
    void remove(const std::string& key) override { _store.remove(key); }
    void flush(bool wait) override { _store.flush(wait); }

private:
    engine::SettingsStore& _store = engine::Settings::get().builtIn();
};

/// The game, started with the data that is saved in a folder.
template <class Stage>
struct Start : Stage {
    explicit Start(const std::string& folder) {
        engine::Files::get().setDataFolder(folder);
        engine::Settings::get().setStore(std::make_shared<CountedSettings>());
        tests::useContent();
        engine::Files::get().addSearchPath(folder + "/scenes/", true);
    }
    void TestBody() override {}

    /// The screen, as one whose pictures are merged in this area.
    void show(const std::string& areaId) {
        const auto reader = engine::make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
        reader->setBatchAreaId(areaId);
        this->scene()->removeAllChildren();
        this->scene()->addChild(reader->readNodeGraphFromFile("screen"));
    }

    void merge(const Request& request) {
        mtp::TexBatchService::getInstance().requestMerge(request.images, request.fonts);
        for (int i = 0; i < 10; ++i) {
            engine::Director::get().getScheduler().finishWork("texture batching");
            this->frames();
        }
    }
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

/// Each start is a process of its own. This one opens no window, since its children could not use it. Each merge has an
/// area of its own, so that one start can show what became of all of them.
class KilledMergeTest : public testing::Test {
protected:
    KilledMergeTest() {
        fs::create_directories(_folder + "/temporary");
        setenv("TMPDIR", (_folder + "/temporary").c_str(), 1);
        tests::writeScene(_folder, "screen", Screen);
    }
    ~KilledMergeTest() override {
        unsetenv("TMPDIR");
        fs::remove_all(_folder);
    }

    /// Merges the pictures of an area, and then more of them if `isLater`. `arm` comes before the last merge. False
    /// when the start was killed.
    bool merge(
        const std::string& areaId, bool isLater, const std::function<void()>& arm = [] {}) {
        _areas.insert(areaId);
        return runApart([&] {
            auto* start = new Start<tests::Stage>(_folder);
            start->show(areaId);
            if (isLater) start->merge(firstRequest(areaId));
            arm();
            start->merge(isLater ? laterRequest(areaId) : firstRequest(areaId));
        });
    }

    /// An area whose merge was not finished must ask for it again.
    void expectNextStart(const std::set<std::string>& merged) {
        runApart([&] {
            DrawnStart start(_folder);
            start.show("");
            const Image unmerged = start.picture();
            for (const std::string& areaId : _areas) {
                start.show(areaId);
                EXPECT_TRUE(looksTheSame(start.picture(), unmerged)) << areaId;
                const int status = mtp::TexBatchService::getInstance().getMergeResult(areaId).status;
                EXPECT_NE(status, ResponseMergeResult::UnderWay) << areaId;
                EXPECT_TRUE(status == ResponseMergeResult::Done || !merged.contains(areaId)) << areaId;
            }
        });
    }

    const std::string _folder = fs::temp_directory_path() / ("killed_merge_" + std::to_string(getpid()));
    std::set<std::string> _areas;
};

}  // namespace

TEST_F(KilledMergeTest, AtEachStep) {
    std::set<std::string> merged;
    for (const bool isLater : {false, true}) {
        int change = 0;
        for (bool isDone = false; !isDone && !HasFailure();) {
            const std::string areaId = (isLater ? "later" : "first") + std::to_string(++change);
            isDone = merge(areaId, isLater, [=] { killAt(change); });
            if (isDone) merged.insert(areaId);
        }
        EXPECT_GT(change, 5) << "A merge has more steps than that.";
    }
    expectNextStart(merged);
}

TEST_F(KilledMergeTest, AtAnyTime) {
    for (const unsigned microseconds : {80000, 40000, 20000, 10000, 5000, 1000}) {
        const auto killSoon = [=] { ualarm(microseconds, 0); };
        merge("first" + std::to_string(microseconds), false, killSoon);
        merge("later" + std::to_string(microseconds), true, killSoon);
        merge("again", false, killSoon);
    }
    merge("again", false);
    expectNextStart({"again"});
}

/// Small files still find room, large ones and changed settings do not.
TEST_F(KilledMergeTest, OnAFullDisk) {
    for (const bool isLater : {false, true}) {
        merge(isLater ? "later" : "first", isLater, [] {
            signal(SIGXFSZ, SIG_IGN);
            const rlimit room{4000, 4000};
            setrlimit(RLIMIT_FSIZE, &room);
        });
    }
    expectNextStart({});
}
