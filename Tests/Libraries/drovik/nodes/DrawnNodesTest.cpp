#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "base/SafeFile.h"
#include "drovik/materials/CustomMaterial.h"
#include "drovik/nodes/EarClipping.h"
#include "drovik/nodes/MatteNode.h"
#include "drovik/nodes/PolygonClippingNode.h"
#include "drovik/nodes/TiledPolygonSprite.h"
#include "engine/files/Files.h"
#include "engine/sprites/ColorLayer.h"
#include "scene_format/TriangleInfo.pb.h"

using namespace drovik;
using engine::ColorLayer, engine::Color3B, engine::Node, engine::Vec2;

namespace {

constexpr Color3B Red{255, 0, 0}, Green{0, 255, 0}, Black{0, 0, 0};

struct DrawnNodesTest : tests::DrawnStage {
    static ColorLayer* layer(Color3B color, engine::Size size, Vec2 place = {}) {
        ColorLayer* layer = ColorLayer::create(engine::Color4B(color, 255));
        layer->setContentSize(size);
        layer->setPosition(place);
        return layer;
    }
    std::string write(const std::string& name, const std::string& bytes) {
        base::replaceFile(dataFolder() + "/" + name, bytes);
        return dataFolder() + "/" + name;
    }
};

}  // namespace

TEST_F(DrawnNodesTest, APolygonClipsItsChildren) {
    PolygonClippingNode* clip = add(PolygonClippingNode::create());
    clip->addChild(layer(Red, {400, 400}));
    const struct {
        const char* shape;
        std::vector<Vec2> points;
        Vec2 inside, outside;
    } Rows[] = {
        {"square", {{50, 50}, {150, 50}, {150, 150}, {50, 150}}, {100, 100}, {200, 100}},
        {"the other way round", {{50, 150}, {150, 150}, {150, 50}, {50, 50}}, {100, 100}, {200, 100}},
        {"closed", {{50, 50}, {150, 50}, {150, 150}, {50, 150}, {50, 50}}, {100, 100}, {200, 100}},
        {"concave", {{50, 50}, {350, 50}, {350, 350}, {200, 100}, {50, 350}}, {60, 300}, {200, 200}},
        {"concave, clockwise", {{50, 350}, {200, 100}, {350, 350}, {350, 50}, {50, 50}}, {340, 300}, {200, 200}},
    };
    for (const auto& [shape, points, inside, outside] : Rows) {
        SCOPED_TRACE(shape);
        clip->setPolygonVerts(points);
        expectColors({{inside, Red}, {outside, Black}});
        clip->setInverted(true);
        expectColors({{inside, Black}, {outside, Red}});
        clip->setInverted(false);
    }
    clip->setPolygonVerts({{50, 50}, {150, 50}});
    expectColor({100, 50}, Black);
}

TEST_F(DrawnNodesTest, APolygonComesFromAFile) {
    PolygonClippingNode* clip = add(PolygonClippingNode::create());
    clip->addChild(layer(Red, {400, 400}));
    const std::string points = "\"verts\": [[50, 50], [150, 50], [150, 150], [50, 150]]";
    clip->setPolygonFile(write("square", "{" + points + ", \"close\": false, \"clockwise\": false}"));
    expectColors({{{100, 100}, Red}, {{200, 100}, Black}});
    EXPECT_NE(clip->getPolygonFile(), "");
    clip->setPolygonFile(write("half", "{" + points + ", \"close\": false}"));
    expectColor({100, 100}, Black);
    clip->setPolygonVerts({{50, 50}, {150, 50}, {150, 150}});
    EXPECT_EQ(clip->getPolygonFile(), "");
}

TEST(EarClippingTest, EndsForEveryPolygon) {
    const struct {
        const char* shape;
        std::vector<Vec2> points;
        size_t triangles;
    } Rows[] = {
        {"triangle", {{0, 0}, {1, 0}, {1, 1}}, 1},
        {"line", {{0, 0}, {1, 0}}, 0},
        {"crosses itself", {{0, 0}, {1, 1}, {1, 0}, {0, 1}}, 2},
        {"one point", std::vector<Vec2>(5), 3},
    };
    for (auto [shape, points, expected] : Rows) {
        std::vector<Vec2> triangles{{9, 9}};
        clipEars(points, triangles);
        EXPECT_EQ(triangles.size(), expected * 3) << shape;
    }
}

TEST_F(DrawnNodesTest, AMatteShowsOnePictureThroughAnother) {
    MatteNode* matte = add(MatteNode::create(), "", {200, 200});
    matte->setContentSize({200, 200});
    matte->addBackgroundNode(layer(Red, {200, 200}));
    matte->addMaskNode(layer({255, 255, 255}, {100, 100}));       // lower left: opaque and light
    matte->addMaskNode(layer(Black, {100, 100}, {100, 100}));     // upper right: opaque and dark
    const Vec2 light(150, 150), dark(250, 250), empty(150, 250);  // on the screen
    const struct {
        int type;
        Color3B light, dark, empty;
    } Rows[] = {
        {MatteNode::Alpha, Red, Red, Black},
        {MatteNode::InvertAlpha, Black, Black, Red},
        {MatteNode::Luma, Red, Black, Black},
        {MatteNode::InvertLuma, Black, Red, Red},
        {5, Black, Black, Black},
    };
    for (const auto& row : Rows) {
        SCOPED_TRACE(row.type);
        matte->setAlgorithmType(row.type);
        expectColors({{light, row.light}, {dark, row.dark}, {empty, row.empty}});
    }
    matte->setAlgorithmType(MatteNode::InvertAlpha);
    matte->getChildren()[1]->setPosition(100, 0);  // a timeline may move the mask
    expectColors({{light, Red}, {{250, 150}, Black}});
    matte->getChildren()[1]->setVisible(false);
    expectColors({{light, Red}, {{250, 150}, Red}});  // a hidden mask is empty

    matte->addChild(MatteRenderNode::create());
    matte->addChild(Node::create());
    EXPECT_EQ(matte->getChildrenCount(), 2u);
}

TEST_F(DrawnNodesTest, AMatteTooLargeForTheCardIsTriedOnce) {
    MatteNode* matte = add(MatteNode::create());
    for (const float side : {100'000.f, 1e9f, 1e20f}) {
        matte->setContentSize({side, side});
        frames(3);
        EXPECT_EQ(takeComplaints().size(), 2u) << "one for each picture, at " << side;
    }
}

/// A tile is half red, half green. The shape is three tiles wide and one high.
TEST_F(DrawnNodesTest, ATileFillsAShape) {
    engine::Image picture(40, 40);
    for (int y = 0; y < 40; ++y)
        for (int x = 0; x < 40; ++x) {
            const uint8_t color[] = {uint8_t(x < 20 ? 255 : 0), uint8_t(x < 20 ? 0 : 255), 0, 255};
            std::copy_n(color, 4, picture.getPixel(x, y));
        }
    PrototTriangle::TriangleInfo shape;
    for (const float number : {0, 0, 120, 0, 120, 40, 0, 40}) shape.add_vertexcoords(number);
    for (const int index : {0, 1, 2, 0, 2, 3}) shape.add_vertexindex(index);

    TiledPolygonSprite* sprite = add(TiledPolygonSprite::create(), "", {100, 100});
    sprite->setPbvertsFile(write("shape", shape.SerializeAsString()));
    expectColor({110, 120}, Black);
    sprite->setSpriteFrame(engine::SpriteFrame::create(engine::Texture::create(picture)));
    const auto expectTiles = [&] {
        expectColors(
            {{{110, 120}, Red}, {{130, 120}, Green}, {{190, 120}, Red}, {{210, 120}, Green}, {{230, 120}, Black}});
    };
    expectTiles();

    shape.set_vertexindex(3, 4);
    sprite->setPbvertsFile(write("broken", shape.SerializeAsString()));
    EXPECT_EQ(takeComplaints().size(), 1u);
    expectTiles();
    sprite->setPbvertsFile("gone");
    expectColor({110, 120}, Black);
}

/// A material with the sprite's own picture, a blend function and one uniform that may be changed.
TEST_F(DrawnNodesTest, AMaterialTakesTheSpritesPlace) {
    constexpr const char* Vertex =
        "attribute vec4 a_position;\nuniform mat4 u_mvpMatrix;\nvoid main() { gl_Position = u_mvpMatrix * a_position; "
        "}";
    constexpr const char* Fragment =
        "uniform float u_red;\nuniform float u_time;\n"
        "void main() { gl_FragColor = vec4(u_red, step(0.5, u_time), 0.0, 1.0); }";
    write("own.vsh", Vertex);
    write("own.fsh", Fragment);
    const std::string file = write("own.material", R"(material own {
        technique only {
            pass {
                shader { vertexShader = own.vsh
                         fragmentShader = own.fsh }
                renderState { cullFace = true }
                editorUniforms { u_red = true }
                uniforms { u_red = 1
                           u_other = 2 }
            }
        }
    })");
    tests::writeScene(
        dataFolder(), "main",
        "CCNode\n  it: CCSprite displayFrame=demo/ui:gem.png position=200,200 useMaterial=yes materialBall=" + file +
            "\n");
    load("main");
    expectColor({200, 200}, Red);
    seconds(1);
    expectColor({200, 200}, {255, 255, 0});
    auto* material = dynamic_cast<CustomMaterial*>(find<engine::Sprite>("it")->getCustomMaterial());
    ASSERT_TRUE(material);
    EXPECT_EQ(material->getRenderState(0, 0), (CustomMaterial::RenderState{{"cullFace", "true"}}));
    EXPECT_TRUE(material->getRenderState().empty());
    ASSERT_EQ(material->getParamsFloat().size(), 1u);
    material->setParamFloat("u_red", 0);
    expectColor({200, 200}, Green);
    EXPECT_EQ(material->getParamsFloat()[0].value, 0);
    find<engine::Sprite>("it")->setMaterialEnable(false);
    EXPECT_FALSE(picture().getPixel(200, 200)[1] == 255);
}
