/*
 * Builds the screens of the daily task from their scene files, and fills in their numbers. `read`
 * makes the node graph and gives its root the timelines; `open` in the header then turns away a
 * screen for which `miss` was called while its members were gathered. The free functions serve
 * optional members, so they pass over a null layer or place.
 */
#include "ActivityLib/Daily/UI/DailyLayer.h"

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Daily/DailyTaskData.h"
#include "ActivityLib/Daily/UI/IGSnapshot.h"
#include "ActivityLib/Daily/UI/IG_CatPicture.h"
#include "ActivityLib/Daily/UI/IG_CatPicture2.h"
#include "ActivityLib/Daily/UI/LyDailyTask.h"
#include "ActivityLib/Daily/UI/LyGetAward.h"
#include "ActivityLib/Daily/UI/LyRewardBox.h"
#include "ActivityLib/Daily/UI/LySnapshots.h"
#include "base/Log.h"
#include "engine/text/Label.h"
#include "vorn_utils/QCore/scenes/LoaderLibraries.h"
#include "vorn_utils/QCore/scenes/QCoreSpine.h"

namespace actlib {

using vornutils::registerLoader;

QCoreLayer* DailyLayer::read(const std::string& file) {
    if (file.empty()) return nullptr;
    drovik::NodeLoaderLibrary& library = *sharedLibrary();
    // Registration comes before the reading, because the reader makes a scene's custom nodes
    // through this library. A new class of the daily task needs its line here.
    registerLoader<IG_CatProgressLoader>(library, "IG_CatProgress");
    registerLoader<IG_CatPictureLoader>(library, "IG_CatPicture");
    registerLoader<IG_CatPicture2Loader>(library, "IG_CatPicture2");
    registerLoader<LyDailyTaskLoader>(library, "LyDailyTask");
    registerLoader<LyGetAwardLoader>(library, "LyGetAward");
    registerLoader<LyRewardBoxLoader>(library, "LyRewardBox");
    registerLoader<LySnapshotsLoader>(library, "LySnapshots");
    registerLoader<IGSnapshotLoader>(library, "IGSnapshot");

    const auto reader = engine::make<drovik::VORNReader>(&library);
    // Null when the root is of another class, so the timelines are handed over only after the
    // check.
    auto* root = dynamic_cast<QCoreLayer*>(reader->readNodeGraphFromFile(file));
    if (root) root->setAnimManager(*reader->getAnimationManagers());
    return expectScene(root, file);
}

std::string DailyLayer::configured(const std::string& className, const std::string& node, int round) {
    // The day that is played is the one after the finished ones: with 4 finished, day 5 is looked
    // up.
    return dailyConfig().getConfigInfo(className, dailyData().getTotalFinish() + 1, round, node);
}

void DailyLayer::miss(const std::string& name) {
    // Clears the mark and tests its old value in one step, so only the first missing member of a
    // screen is logged.
    if (std::exchange(_isWhole, false))
        base::log::error("ActivityLib/Daily/UI", "A scene lacks its \"%s\", and isn't shown.", name.c_str());
}

void DailyLayer::showDaysLeft() {
    // With 10 days left, 5 finished and 13 needed, 10 + 5 - 13 = 2 are spare, which is already
    // urgent.
    const bool isUrgent = dailyData().getSpareDays() <= FewSpareDays;
    showNumber(this, isUrgent ? "jieShu_tianShu_2" : "jieShu_tianShu_1", dailyData().getDaysLeft());
    showMember(this, "jieShu_tianShu_1", !isUrgent);
    showMember(this, "jieShu_tianShu_2", isUrgent);
}

void showNumber(const QCoreLayer* layer, const std::string& name, int number) {
    // A layer without this label is passed over, as scenes may leave it out.
    if (engine::Label* label = layer ? layer->getLabel(name) : nullptr) label->setString(std::to_string(number));
}

void showMember(const QCoreLayer* layer, const std::string& name, bool visible) {
    if (engine::Node* member = layer ? layer->getByName(name) : nullptr) member->setVisible(visible);
}

void addHappyCat(engine::Node* place, const std::string& skeleton) {
    auto* cat = place ? vornutils::QCoreSpine::createWithBinaryFile(skeleton + ".skel", skeleton + ".atlas") : nullptr;
    if (!cat) return;
    place->addChild(cat);
    cat->setAnimation(0, "kaiXin", false);
    // Waits for the length of "kaiXin", so that the loop which follows doesn't cut it short.
    cat->scheduleOnce([cat](float) { cat->setAnimation(0, "kaiXin_huXi", true); }, "breathe",
                      cat->getAnimTime("kaiXin"));
}

}  // namespace actlib
