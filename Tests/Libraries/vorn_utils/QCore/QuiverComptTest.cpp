/*
 * Checks who hears a notification that a scene's script sends: a receiver passed at loading hears
 * it in place of the component's registered listener.
 */
#include <gmock/gmock.h>

#include "Libraries/vorn_utils/QCore/ScriptScenes.h"
#include "vorn_utils/QCore/scripts/QuiverCompt.h"

using vornutils::QuiverCompt, vornutils::QuiverNotifyData;

struct QuiverComptTest : ScriptStage {};

TEST_F(QuiverComptTest, AReceiverOfOnesOwnTakesItsPlace) {
    const std::string name = write("CCNode\nfunc ask\n  notifyDevelopment asked\n");
    struct Receiver : drovik::NotifyDevelopmentDelegate {
        void onNotifyDevelopment(drovik::QuiverVornManager*, drovik::NotifyDevelopmentWaiter*, const std::string&,
                                 const std::string&, bool, engine::Node*) override {
            ++heard;
        }
        int heard = 0;
    } receiver;
    for (const bool isOwn : {true, false}) {
        auto* component = QuiverCompt::LoadQuiverComptFile(name, isOwn ? &receiver : nullptr);
        add(component->getOwner());
        int heard = 0;
        component->registerOnNotify([&](const QuiverNotifyData& told) { heard += told.name == "asked"; });
        component->runBehaviacWhitFunName("ask");
        EXPECT_EQ(heard, isOwn ? 0 : 1);
        // The receiver is passed in the first round alone, so its count stays at 1 through the
        // second.
        EXPECT_EQ(receiver.heard, 1);

        component->DelayRemoveOwer(0.1f);
        // Here the owner is gone before the 0.1 s run out, so the delayed removal finds nothing
        // left to do; in the second round it does the removing.
        if (isOwn) component->getOwner()->removeFromParent();  // it needs no removal any more
        seconds(0.2f);
    }
    EXPECT_THAT(scene()->getChildren(), testing::IsEmpty());
    EXPECT_EQ(QuiverCompt::LoadQuiverComptFile("nowhere")->getOwner(), nullptr);
}
