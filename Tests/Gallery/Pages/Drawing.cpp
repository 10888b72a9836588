#include <cmath>

#include "Gallery/Page.h"
#include "engine/drawing/DrawNode.h"

namespace gallery {

static void drawWaves(DrawNode& lines, float seconds) {
    lines.clear();
    const Color4F colors[] = {{0.97f, 0.64f, 0.25f, 1}, {0.35f, 0.65f, 0.93f, 1}, {0.62f, 0.48f, 0.9f, 1}};
    for (int wave = 0; wave < 3; ++wave) {
        std::array<Vec2, 41> points;
        for (int i = 0; i < 41; ++i) {
            const float x = i * 5.4f - 108;
            points[i] = {x, 24 - wave * 10 + 22 * std::sin(x / 26 + seconds * 2 + wave * 1.2f)};
        }
        lines.setLineWidth(5 - wave);
        lines.drawPolygon(points, false, colors[wave]);
    }
    const Vec2 triangle[] = {{-84, -62}, {-24, -62}, {-54, -24}};
    lines.drawSolidPolygon(triangle, {0.49f, 0.76f, 0.35f, 1});
    const Vec2 square[] = {{24, -62}, {84, -62}, {84, -26}, {24, -26}};
    lines.setLineWidth(4);
    lines.drawPolygon(square, true, {0.94f, 0.44f, 0.45f, 1});
}

static const Page page({
    .order = 64,
    .title = "Lines",
    .build =
        [](Node& card) {
            animate(card, DrawNode::create(),
                    [](Node& node, float seconds) { drawWaves(static_cast<DrawNode&>(node), seconds); });
        },
    .probes = {{{-54, -52}, {125, 194, 89}, 12}, {{54, -62}, {240, 112, 115}, 20}},
});

}  // namespace gallery
