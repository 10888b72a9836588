#include <gmock/gmock.h>

#include "Libraries/vorn_utils/QCore/ScriptScenes.h"
#include "drovik/script/waiters/NotifyDevelopmentWaiter.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

using testing::ElementsAre, testing::IsEmpty;
using vornutils::QUQuiverLayer, vornutils::QuiverNotifyData;

struct QUQuiverLayerTest : ScriptStage {};

TEST_F(QUQuiverLayerTest, ScriptsOfAllScenesInsideReachOneCallback) {
    const std::string inner = write("CCNode\nfunc ask\n  notifyDevelopmentWithParam asked inside\n");
    const std::string outer = write("CCNode\n  icon: CCNode\n  row: VORNFile vornFile=" + inner +
                                    "\nfunc open texts=who\n"
                                    "  notifyDevelopmentWithParamWait opened (getFunStringVar who)\n"
                                    "  notifyDevelopmentWithParam after (getCoderString P-coins)\n");
    auto* layer = add(QUQuiverLayer::createQuiverLayer(outer));
    layer->runBehaviacWhitFunName("open");  // nobody hears it

    std::vector<std::string> heard;
    engine::RefPtr<drovik::NotifyDevelopmentWaiter> waiter;
    layer->registerOnNotify([](const QuiverNotifyData&) { ADD_FAILURE() << "This callback was replaced."; });
    layer->registerOnNotify([&](const QuiverNotifyData& told) {
        heard.push_back(told.name + " " + told.param + (told.isWait ? " waits" : ""));
        EXPECT_EQ(told.manager == layer->getQuiverVornManager(), told.name != "asked");
        if (told.isWait) waiter = told.waiter;
    });
    EXPECT_TRUE(layer->hasBehaviacWithFuncName("open"));
    EXPECT_FALSE(layer->hasBehaviacWithFuncName("close"));
    layer->setCoderDataVar("P-coins", "12");
    EXPECT_NE(layer->runBehaviacWhitFunName("open", {}, {{"who", "map"}}), "");
    EXPECT_THAT(heard, ElementsAre("opened map waits"));

    QuiverErrorInfo error;
    layer->getQuiverVornManager()->getQuiverVornManagerByPath("row", error)->runBehaviacWhitFunName("ask");
    waiter->onSuccessEnd();
    frames(2);
    EXPECT_THAT(heard, ElementsAre("opened map waits", "asked inside", "after 12"));
}

TEST_F(QUQuiverLayerTest, TheReceiverMayTakeTheLayerAway) {
    const std::string name =
        write("CCNode\nfunc open\n  notifyDevelopmentWithParam close now\n  notifyDevelopmentWithParam close again\n");
    engine::WeakPtr<QUQuiverLayer> layer = add(QUQuiverLayer::createQuiverLayer(name));
    std::vector<std::string> heard;
    layer->registerOnEnter([&] { heard.push_back("enter"); });
    layer->registerOnExit([&] { heard.push_back("exit"); });
    layer->registerOnNotify([&, layer](const QuiverNotifyData& told) {
        heard.push_back(told.param);
        layer->registerOnNotify({});
        layer->removeFromParent();
    });
    scene()->onExit();
    scene()->onEnter();
    frames();  // what was made in this frame is let go of
    layer->runBehaviacWhitFunName("open");
    EXPECT_THAT(heard, ElementsAre("exit", "enter", "now", "exit"));
    EXPECT_FALSE(layer);
}

TEST_F(QUQuiverLayerTest, AMissingSceneLeavesAnEmptyLayer) {
    auto* layer = add(QUQuiverLayer::createQuiverLayer("nowhere"));
    EXPECT_THAT(takeComplaints(), ElementsAre(testing::HasSubstr("nowhere")));
    EXPECT_THAT(layer->getChildren(), IsEmpty());
    EXPECT_EQ(layer->runBehaviacWhitFunName("open"), "");
    EXPECT_FALSE(layer->hasBehaviacWithFuncName("open"));
    layer->setCoderDataVar("P-coins", "12");
    layer->stopAllBehaviacs();
}
