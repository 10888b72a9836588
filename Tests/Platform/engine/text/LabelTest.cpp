#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/text/Label.h"

using namespace engine;

namespace {

struct DrawnLabelTest : tests::DrawnStage {
    DrawnLabelTest() : DrawnStage({900, 700}) {}
};

}  // namespace

TEST_F(DrawnLabelTest, Look) {
    float y = 660;
    const auto show = [&](const std::string& text, float size, int outline) {
        Label* label = add(Label::createWithSystemFont(text, "Helvetica", size), "", {450, y});
        if (outline) label->enableOutline({200, 40, 80, 255}, outline);
        y -= label->getContentSize().height;
        return label;
    };
    show("Hello, World! AVATAR To. 0123456789", 40, 0);
    show("Small text stays readable, too.", 14, 0);
    show("Outlined Text", 60, 4)->setTextColor({255, 230, 120, 255});
    show("مرحبا بالعالم 123 gems", 40, 0);
    show("你好，世界！こんにちは 안녕하세요", 40, 2);
    Label* wrapped = show("The quick brown fox jumps over the lazy dog and runs away, far away, into the blue.", 24, 0);
    wrapped->setDimensions(300, 0);
    wrapped->setHorizontalAlignment(HorizontalAlignment::Center);
    wrapped->setPosition(200, y - 60);
    picture().savePng("/tmp/core/label.png");
}
