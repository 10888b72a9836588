#include "Support/Stage.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/ProgressTimer.h"

namespace {

using namespace engine;

struct ProgressTimerTest : tests::DrawnStage {
    ProgressTimerTest() : DrawnStage({100, 100}) {
        const std::string white(100 * 100 * 4, '\xff');
        const Image image = Image::fromPixels(100, 100, Image::Format::RGBA8888, white);
        timer = add(ProgressTimer::create(Sprite::createWithTexture(Texture::create(image))), "timer", {50, 50});
        timer->setColor(orange);
    }
    const Color3B orange{250, 160, 60};
    ProgressTimer* timer;
};

TEST_F(ProgressTimerTest, TheClockFillsFromTheTop) {
    timer->setPercentage(30);
    expectColors({{{60, 90}, orange}, {{90, 45}, orange}, {{60, 10}, {0, 0, 0}}, {{40, 90}, {0, 0, 0}}});
    timer->setReverseDirection(true);
    expectColors({{{40, 90}, orange}, {{10, 45}, orange}, {{60, 90}, {0, 0, 0}}});
    timer->setPercentage(100);
    expectColors({{{5, 5}, orange}, {{95, 95}, orange}, {{55, 95}, orange}, {{45, 95}, orange}});
}

TEST_F(ProgressTimerTest, TheBarGrowsFromItsMidpoint) {
    timer->setType(ProgressTimer::Type::Bar);
    timer->setMidpoint({0, 0});
    timer->setBarChangeRate({1, 0});
    timer->setPercentage(40);
    expectColors({{{35, 95}, orange}, {{45, 95}, {0, 0, 0}}});
    timer->setMidpoint({0.5f, 0.5f});
    timer->setBarChangeRate({0, 1});
    expectColors({{{5, 50}, orange}, {{5, 25}, {0, 0, 0}}, {{95, 75}, {0, 0, 0}}});
}

}  // namespace
