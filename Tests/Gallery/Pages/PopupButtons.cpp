// The buttons of the newer popups. The sample game's map and levels have their own.
#include "Gallery/Page.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

namespace gallery {

static const Page popupButtons({
    .order = 123,
    .title = "Pause and settings",
    .build =
        [](Node& card) {
            for (const auto& [scene, x] :
                 {std::pair("account/pause_button", -58.f), {"K3Q_设置模块_按钮_设置", 58.f}}) {
                Node* button = vornutils::QUQuiverLayer::createQuiverLayer(scene);
                button->setPosition(x, 0);
                card.addChild(button);
            }
        },
    .probes = {{{-58, -30}, {244, 163, 66}}, {{58, -34}, {244, 163, 66}}},
});

}  // namespace gallery
