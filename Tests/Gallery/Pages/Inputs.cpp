#include "Gallery/Page.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/text/Label.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/Slider.h"

namespace gallery {

static const Page choices({
    .order = 42,
    .title = "Check box and slider",
    .build =
        [](Node& card) {
            SpriteFrameCache::get().addSheet("demo/extra.plist");
            float x = -50;
            for (const bool selected : {true, false}) {
                CheckBox* box = CheckBox::create();
                box->loadTextureBackGround("box.png", TextureKind::Frame);
                box->loadTextureFrontCross("tick.png", TextureKind::Frame);
                box->setSelected(selected);
                box->setPosition(x, 32);
                card.addChild(box, 0, selected ? "on" : "off");
                x += 100;
            }
            Slider* slider = Slider::create();
            slider->loadBarTexture("track.png", TextureKind::Frame);
            slider->loadProgressBarTexture("bar.png", TextureKind::Frame);
            slider->loadSlidBallTextureNormal("ball.png", TextureKind::Frame);
            slider->setContentSize({200, 18});
            slider->setPercent(60);
            slider->setPosition(0, -42);
            card.addChild(slider, 0, "slider");
        },
    .probes = {{{-60, -42}, {245, 160, 64}, 40}, {{80, -42}, {54, 60, 104}, 30}},
});

static const Page typing({
    .order = 43,
    .title = "Edit box",
    .build =
        [](Node& card) {
            const auto add = [&](const char* name, const char* placeHolder, float y) {
                EditBox* box = engine::create<EditBox>(&EditBox::initWithSizeAndBackgroundSprite, Size(220, 48),
                                                       "well.png", TextureKind::Frame);
                box->setPosition(0, y);
                box->setFontSize(20);
                box->setFontColor({92, 70, 50, 255});
                box->setPlaceHolder(placeHolder);
                card.addChild(box, 0, name);
                return box;
            };
            frame("well");
            add("name", "Type your name", 28);
            add("secret", "A secret", -34)->setInputFlag(EditBox::InputFlag::Password);
        },
    .probes = {{{104, 28}, {244, 233, 214}}},
});

}  // namespace gallery
