/*
 * Bakes, saves, loads and damages baked animation files, and judges the result by pictures, drawn
 * meshes and complaints. The tests work on copies in the data folder, while `good` keeps the bytes
 * of the intact file. Loading runs through the shared manager, which keeps animations by file
 * name, so a changed copy must be released there before it is read again. A damaged file may cost
 * an animation and a complaint, but nothing beyond that.
 */
#include "BakeStage.h"
#include "bake/Baker.h"
#include "bake/VornSpineBakeProto.pb.h"
#include "bake/files/Checks.h"
#include "base/Busy.h"
#include "engine/files/Files.h"
#include "host/Table.h"

namespace tests {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct BakeFilesTest : BakeStage {
    const std::string folder = dataFolder() + "/", good = Files::get().readText("gemling.vb");
    // The backend found at the start, put back by the destructor so that the table from `useHost`,
    // whose answers capture this fixture, does not outlive it.
    const std::shared_ptr<host::Backend> phone = host::backend();
    std::vector<int> asked;  ///< The lengths of what the host was asked for.

    ~BakeFilesTest() override { host::setBackend(phone); }

    // Answers the two host calls from ordinary files: one returns the last eight bytes as two
    // integers, the other a slice by offset and length. Both note the length in `asked`. The file
    // needs at least eight bytes, because the first call counts back from its end.
    void useHost() {
        const auto table = std::make_shared<host::Table>();
        table->answer(host::NativeUtils, "getLastTwoIntegers", [this](std::string path) {
            asked.push_back(8);
            const std::string bytes = Files::get().readText(path);
            host::Integers integers(2);
            std::memcpy(integers.data(), &bytes[bytes.size() - 8], 8);
            return integers;
        });
        table->answer(host::NativeUtils, "loadData", [this](std::string path, int offset, int length) {
            asked.push_back(length);
            return host::Bytes{Files::get().readText(path).substr(size_t(offset), size_t(length))};
        });
        host::setBackend(table);
    }

    // Releases the loaded "copy" before writing, or the next load by that name could still find
    // the animations of the earlier bytes.
    std::string put(const std::string& bytes) {
        manager().releaseAimationFile("copy");
        Files::get().write(folder + "copy.vb", bytes);
        return folder + "copy.vb";
    }

    // Clears the scene so that only this node is in the picture. At 15 baked frames a second, 0.3
    // s leads to position 5.5, so the picture also depends on the blend of two frames.
    Image pictureOf(const std::string& file) {
        scene()->removeAllChildren();
        addBaked("idle_hop", true, file)->update(0.3f);
        return picture();
    }
};

TEST_F(BakeFilesTest, BakingAgainGivesTheSameBytesAndAFailureNamesItsFile) {
    ASSERT_TRUE(baking::bake({"gemling.skel", "gemling.plist", folder + "gemling.vb"}));
    // Compared inside `EXPECT_TRUE` so that a mismatch does not print both binary files.
    EXPECT_TRUE(Files::get().readText(folder + "gemling.vb") == good);

    Files::get().write(folder + "far.skel",
                       R"({"bones": [{"name": "b", "at": [40000, 0]}], "animations": [{"name": "a"}],
        "slots": [{"name": "s", "bone": "b", "shows": "leaf"}], "skins": [{"pictures": [{"slot": "s", "picture": "leaf"}]}]})");
    EXPECT_FALSE(baking::bake({folder + "far.skel", "gemling.plist", folder + "far.vb"}));
    // `gemling.vb` was written above as a file, so it cannot serve as a folder and the write has
    // to fail.
    EXPECT_FALSE(baking::bake({"gemling.skel", "gemling.plist", folder + "gemling.vb/below.vb"}));
    EXPECT_THAT(takeComplaints(),
                testing::IsSupersetOf({HasSubstr("far.skel: a position"), HasSubstr("below.vb: can't")}));
}

TEST_F(BakeFilesTest, SavingKeepsAllOfABakedFileAndLeavesLoadedOnesAlone) {
    manager().loadAnimationFile("gemling", "", false);
    manager().loadAnimationFile("juggler", "", false);
    manager().startBake("gemling");
    // Adds an animation that belongs to another loaded file. It must end up in the saved gemling
    // file without a juggler file being written.
    manager().setCurrentAnimationBakeModel("stand", manager().getAnimateByName("juggler", "stand"));
    ASSERT_TRUE(manager().endBakeSaveToFile(dataFolder()));
    EXPECT_FALSE(Files::get().isFile(folder + "juggler.vb"));

    const Image before = pictureOf("gemling.vb");
    // The manager forgets the file, but the node on the stage must go on drawing the same picture
    // from the model it plays.
    manager().releaseAimationFile("gemling");
    EXPECT_EQ(difference(before, picture()), 0);
    EXPECT_FALSE(manager().getAnimateByName("gemling", "idle"));
    EXPECT_EQ(difference(before, pictureOf(folder + "gemling.vb")), 0);
    EXPECT_THAT(VornBakeNode::create("gemling")->getAnimations(), ElementsAre("idle", "idle_hop", "stand"));
}

TEST_F(BakeFilesTest, EveryWayOfLoadingGivesTheSamePicture) {
    const Image whole = pictureOf("gemling.vb");
    // Stays off for the whole loop; the destructor of `BakeStage` turns it on again.
    EngineConfig::setCharacterVbCache(false);
    for (const auto& [hasHost, inBackground] : {std::pair(false, false), {false, true}, {true, false}, {true, true}}) {
        if (hasHost) useHost();
        put(good);
        asked.clear();
        if (inBackground) {
            manager().loadAnimationFileAsync("copy", folder, true);
            // Comes between the request and the frame that follows; the animation must be there
            // afterwards all the same.
            manager()._release();
            frames();
        } else {
            manager().loadAnimationFile("copy", folder, true);
        }
        EXPECT_TRUE(manager().getAnimateByName("copy", "idle_hop"));
        EXPECT_EQ(difference(whole, pictureOf("copy.vb")), 0);
        // The count spans the load and the picture together: three requests with a host, none
        // without one.
        EXPECT_EQ(asked.size(), hasHost ? 3u : 0u);
    }
}

TEST_F(BakeFilesTest, TheFirstOfTwoLoadsStandsAndALateOneIsDropped) {
    manager().loadAnimationFileAsync("gemling", "", false);
    manager().loadAnimationFileAsync("gemling", "", false);
    manager().loadAnimationFile("gemling", "", false);
    // Holding the model keeps its address from being used again, so the comparison below can't be
    // met by a new model in the same place.
    const RefPtr model(manager().getAnimateByName("gemling", "idle"));
    manager()._release();
    frames();
    EXPECT_EQ(manager().getAnimateByName("gemling", "idle"), model.get());

    manager().loadAnimationFileAsync("juggler", "", false);
    // The load is still pending here. The next `manager()` call makes a new instance, and the late
    // result must not turn up in it.
    VornSpineBakeManage::destoryInstance();
    frames();
    EXPECT_FALSE(manager().getAnimateByName("juggler", "stand"));
}

TEST_F(BakeFilesTest, AFileThatIsMissingEmptyOrCutOffCostsOneLine) {
    // The full size stands for a missing file: nothing is put then, so it has to come first. Size
    // 7 is too short even for the eight bytes at the end of a file.
    for (const size_t size : {good.size(), size_t(0), size_t(7), good.size() / 2, good.size() - 1}) {
        if (size < good.size()) put(good.substr(0, size));
        pictureOf(folder + "copy.vb");
        EXPECT_EQ(drawn().size(), 0u);
        EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("copy.vb"))) << size;
    }
}

TEST_F(BakeFilesTest, DamageToARecordCostsOnlyItsAnimation) {
    const auto hop = bake::BakeFile::read("gemling.vb", bake::BakeFile::Reading::Whole).index.at("idle_hop");
    int refused = 0;
    // Goes from the hop's record to the end of the file in steps of 61 bytes, flipping one bit
    // each time; the bit moves with the offset, for example bit 5 at offset 61.
    for (size_t at = hop.offset; at < good.size(); at += 61) {
        std::string bytes = good;
        bytes[at] ^= char(1 << at % 8);
        scene()->removeAllChildren();
        VornBakeNode* node = addBaked("idle_hop", true, put(bytes));
        // A refused animation reports itself as finished, so this counts the refusals. Not each
        // flip has to be refused, but playing on must do no harm.
        refused += node->IscurrentAnimationFinished();
        for (int i = 0; i < 3; ++i, frames()) node->update(0.25f);
        // Damage within the hop's record must leave "idle" playable. Further on, the flip may hit
        // something "idle" needs, so nothing is expected of it there.
        if (at < hop.offset + hop.size) {
            EXPECT_TRUE(node->playMixAnimation("idle", true, 1)) << at;
        }
        frames();
    }
    EXPECT_GT(refused, 0);
}

TEST_F(BakeFilesTest, EachLookBeyondAListIsFoundBeforehand) {
    using Message = VornBakeSpineIO::AnimationMessage;
    // Static, so that the lambdas below can use it without a capture.
    static const auto slot = [](Message& m) { return &m.mutable_slotarr()->at(Body); };
    // Each entry makes one index or length disagree with the list it belongs to. "idle" has 28
    // frames, for example, so a total of 29 would lead one past the end of its per-frame lists.
    const std::function<void(Message&)> damages[] = {
        [](Message& m) { slot(m)->set_slotindex(1); },
        [](Message& m) { (*m.mutable_slotarr())[1 << 30].set_slotindex(1 << 30); },
        [](Message& m) { m.mutable_draworderarr()->mutable_draworders(0)->set_draworder(0, 9); },
        [](Message& m) { m.mutable_draworderarr()->mutable_draworders(0)->mutable_draworder()->RemoveLast(); },
        [](Message& m) { m.mutable_draworderarrindex(0)->set_orderindex(-1); },
        [](Message& m) { m.clear_draworderarrindex(); },
        [](Message& m) { m.set_totalbakeframe(29); },
        [](Message& m) { slot(m)->set_framechangearr(3, VornSlotBakeModel::NextColor); },
        [](Message& m) { slot(m)->clear_blendfuncarray(); },
        [](Message& m) { slot(m)->mutable_uvarray()->mutable_texarray(0)->mutable_tex2f()->RemoveLast(); },
        [](Message& m) { slot(m)->mutable_indicesarray()->mutable_indicesarr(0)->set_indices(0, 4); },
    };
    manager().loadAnimationFile("gemling", "", false);
    for (const auto& damage : damages) {
        Message message;
        // Writes a new message from the loaded model for each case, so the damages don't add up
        // and the loaded model stays whole.
        VornBakeSpineIO::getInstance()->_writeAnimationBakeModel(*manager().getAnimateByName("gemling", "idle"),
                                                                 message);
        damage(message);
        const auto model = make<VornAnimationBakeModel>();
        VornBakeSpineIO::getInstance()->readAnimationBakeModel(message, *model);
        // `damage` refers into the array, so the subtraction gives the number of the failing case.
        EXPECT_NE(bake::findFault(*model), "") << &damage - damages;
    }
}

}  // namespace
}  // namespace tests
