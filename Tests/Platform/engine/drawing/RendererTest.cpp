/*
 * Draws small scenes with OpenGL ES and reads the picture back as a grid of letters, one per cell
 * of 10 units, so that the expected picture can be written in the code. Besides the picture, the
 * tests compare the number of draw calls, which shows what was joined into one. Hand and Clip are
 * nodes that reach into the renderer during the walk over the scene. Commands are queued in that
 * walk and run later, so what their closures refer to must live until the picture is taken.
 */
#include <GLES2/gl2.h>

#include "Support/Letters.h"
#include "Support/Stage.h"
#include "engine/drawing/DrawNode.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/ProgramCache.h"
#include "engine/drawing/ProgramState.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/StencilClip.h"
#include "engine/files/Files.h"
#include "engine/pictures/TextureCache.h"
#include "engine/sprites/ColorLayer.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"

using namespace tests;

namespace {

struct RendererTest : DrawnStage {
    /// A square of so many cells of 10, whose lower left corner stands on the given cell.
    Sprite* square(const std::string& letter, int cell, int size, Node* parent = nullptr) {
        // Squares of one letter share a texture, without which they could not be drawn in one
        // call. The reference into the map lets the next line store a new one.
        Texture*& texture = _textures[letter];
        if (!texture) texture = Texture::create(paint({letter}));
        // The map does not own its textures; this list keeps them alive until the test ends.
        _held.emplace_back(texture);
        Sprite* sprite = Sprite::createWithTexture(texture);
        sprite->setContentSize(Size(10, 10) * float(size));
        sprite->setAnchorPoint({0, 0});
        sprite->setPosition(float(cell) * 10, float(cell) * 10);
        (parent ? parent : scene())->addChild(sprite);
        return sprite;
    }

    // The first string is the top row, while cells count from the bottom: a square on cell 0
    // appears in the last string. A dot is a place where nothing was drawn.
    Letters seen(int cells) { return read(picture(), {0, 0, cells * 10.f, cells * 10.f}, cells, cells); }
    size_t calls() {
        // Draws first, so that the figures belong to the scene as it is now.
        picture();
        return Director::get().getRenderer().getStatistics().calls;
    }

private:
    std::map<std::string, Texture*> _textures;
    std::vector<RefPtr<Texture>> _held;
};

/// Does something of its own when it is drawn.
struct Hand : Node {
    std::function<void(Renderer&, const Mat4&)> onDraw;
    void draw(Renderer& renderer, const Mat4& transform, uint32_t) override { onDraw(renderer, transform); }

    static Hand* create(std::function<void(Renderer&, const Mat4&)> onDraw) {
        auto* hand = new Hand;
        // Until a parent takes the node, the pool holds its only reference.
        hand->autorelease();
        hand->onDraw = std::move(onDraw);
        return hand;
    }
};

/// Shows its children inside a shape.
struct Clip : Node {
    StencilClip clip;
    // Not a child, so it is drawn just for the clip and does not show up as part of the picture.
    RefPtr<Node> shape;

    void visit(Renderer& renderer, const Mat4& parent, uint32_t flags) override {
        const Mat4 transform = parent * getNodeToParentTransform();
        // The group keeps the shape, the children and the clip's own steps together. Without it a
        // child with another global order would be sorted out from between them and escape the
        // clip; ClipsNest gives one the order 5 to test that.
        renderer.pushGroup(getGlobalZOrder());
        clip.beforeShape(renderer);
        shape->visit(renderer, transform, flags);
        clip.afterShape(renderer);
        for (const auto& child : getChildren()) child->visit(renderer, transform, flags);
        clip.afterChildren(renderer);
        renderer.popGroup();
    }
};

}  // namespace

TEST_F(RendererTest, LaterOnesCoverEarlierOnesWhateverIsDrawnTogether) {
    square("R", 0, 3);
    Sprite* green = square("G", 1, 3);
    square("R", 2, 3);
    EXPECT_EQ(seen(5), (Letters{"..RRR", ".GRRR", "RGRRR", "RGGG.", "RRR.."}));
    // Green lies over the first red and under the second, so the two reds cannot be joined. Once
    // green is moved to either end of the order, two calls are enough.
    EXPECT_EQ(calls(), 3u);

    green->setGlobalZOrder(1);
    EXPECT_EQ(seen(5), (Letters{"..RRR", ".GGGR", "RGGGR", "RGGG.", "RRR.."}));
    EXPECT_EQ(calls(), 2u) << "The red ones are neighbours now.";
    green->setGlobalZOrder(-1);
    EXPECT_EQ(seen(5), (Letters{"..RRR", ".GRRR", "RRRRR", "RRRG.", "RRR.."}));
    EXPECT_EQ(calls(), 2u);
}

TEST_F(RendererTest, WhatLiesApartIsDrawnTogether) {
    // Icons in layers, each with a picture of its own in the middle.
    const char* pictures[] = {"G", "B", "Y"};
    for (int i = 0; i < 3; ++i) {
        square("R", 3 * i, 3);
        square(pictures[i], 3 * i, 2);
        square("W", 3 * i, 1);
    }
    const Letters icons{"......RRR", "......YYR", "......WYR", "...RRR...", "...BBR...",
                        "...WBR...", "RRR......", "GGR......", "WGR......"};
    EXPECT_EQ(seen(9), icons);
    // Nine squares in five calls: one for the reds, one for the whites and three for the middle
    // pictures. The icons do not touch, so joining across them changes nothing in the picture.
    EXPECT_EQ(calls(), 5u);

    // Lies on the white square of the first icon. Joining it with the earlier reds would put it
    // underneath, so it costs a sixth call.
    square("R", 0, 1);
    EXPECT_EQ(seen(1), (Letters{"R"})) << "It covers what is below it.";
    EXPECT_EQ(calls(), 6u);
}

TEST_F(RendererTest, TheQueueMayRunInTheMiddleOfAWalk) {
    square("R", 0, 2);
    // Empties the queue early: red is drawn at this point, and green, queued afterwards, must
    // still come and lie on top.
    scene()->addChild(Hand::create([](Renderer& renderer, const Mat4&) { renderer.render(); }));
    square("G", 1, 2);
    EXPECT_EQ(seen(3), (Letters{".GG", "RGG", "RR."}));
}

TEST_F(RendererTest, MoreCornersThanAnIndexCanTell) {
    // They have 160000 corners, more than the 65536 that a 16-bit index can tell apart, so they
    // must be split. The last quad alone lies on cell 1 and would be missing if its indices
    // wrapped round.
    std::vector<Quad> quads(40000);
    for (size_t i = 0; i < quads.size(); ++i) {
        // All lie in one corner but the last.
        const float place = i + 1 == quads.size() ? 10 : 0;
        Quad& quad = quads[i];
        quad.topLeft.position = {place, place + 10, 0};
        quad.bottomLeft.position = {place, place, 0};
        quad.topRight.position = {place + 10, place + 10, 0};
        quad.bottomRight.position = {place + 10, place, 0};
    }
    scene()->addChild(
        Hand::create([&](Renderer& renderer, const Mat4& transform) { renderer.addQuads(0, transform, {}, quads); }));
    // Shows that what follows the large batch is drawn in its right place.
    square("R", 2, 1);
    EXPECT_EQ(seen(3), (Letters{"..R", ".W.", "W.."}));
}

TEST_F(RendererTest, ClipsNest) {
    const auto clip = [this](int cell, int size, Node* parent) {
        auto* node = new Clip;
        node->autorelease();
        // The new node is there to be the parent, since square() would otherwise put the shape
        // into the scene.
        node->shape = square("W", cell, size, Node::create());
        parent->addChild(node);
        return node;
    };
    square("B", 0, 6);
    Clip* outer = clip(1, 4, scene());
    Clip* inner = clip(2, 4, outer);
    square("R", 0, 6, inner)->setGlobalZOrder(5);
    // The outer shape covers cells 1 to 4 and the inner one 2 to 5, so red remains on 2 to 4. With
    // the inner one inverted it is column 1 and row 1 of the outer shape; with both inverted, what
    // neither covers.
    EXPECT_EQ(seen(6), (Letters{"BBBBBB", "BBRRRB", "BBRRRB", "BBRRRB", "BBBBBB", "BBBBBB"}));
    inner->clip.setInverted(true);
    EXPECT_EQ(seen(6), (Letters{"BBBBBB", "BRBBBB", "BRBBBB", "BRBBBB", "BRRRRB", "BBBBBB"}));
    outer->clip.setInverted(true);
    EXPECT_EQ(seen(6), (Letters{"RRBBBB", "RBBBBB", "RBBBBB", "RBBBBB", "RBBBBR", "RRRRRR"}));

    square("G", 0, 1);
    EXPECT_EQ(seen(6).back(), "GRRRRR") << "What follows is not clipped.";
}

TEST_F(RendererTest, ASubtreeIsDrawnIntoATextureAtAnotherScale) {
    const RefPtr<Node> tree = Node::create();
    tree->setPosition(500, 500);  // plays no part there
    square("R", 0, 4, tree.get());
    square("G", 2, 2, tree.get());
    const RefPtr<RenderTexture> target = RenderTexture::create(20, 20);

    // In the middle of a walk, with the screen's own commands waiting.
    square("B", 0, 2);
    scene()->addChild(Hand::create([&](Renderer& renderer, const Mat4&) {
        target->begin(renderer, {0, 0, 0, 0});
        // The given matrix takes the place of the tree's own position. Half size makes the red
        // square of 40 fill the target of 20 and puts green into its upper right quarter.
        tree->visitAt(renderer, glm::scale(Mat4(1), {0.5f, 0.5f, 1}));
        target->end(renderer);
    }));
    EXPECT_EQ(seen(3), (Letters{"...", "BB.", "BB."}));
    EXPECT_EQ(read(target->readImage(), {0, 0, 20, 20}, 4, 4), (Letters{"RRGG", "RRGG", "RRRR", "RRRR"}));

    Sprite* shown = Sprite::createWithTexture(target->getTexture());
    // A drawn texture has its lowest row first, unlike a loaded picture, so a sprite needs the
    // flip to show it upright; readImage above needs none.
    shown->setFlippedY(true);
    shown->setAnchorPoint({0, 0});
    scene()->addChild(shown);
    EXPECT_EQ(seen(2), (Letters{"RG", "RR"}));
    // A target without width is refused with null.
    EXPECT_FALSE(RenderTexture::create(0, 20));
}

TEST_F(RendererTest, ScissorsCutInSceneUnits) {
    // The closures keep a reference to the caller's variable and run when the queue is drawn. A
    // temporary Rect passed here would be gone by then, hence the named variables below.
    const auto cut = [this](const std::optional<Rect>& area) {
        scene()->addChild(Hand::create([&area](Renderer& renderer, const Mat4& transform) {
            renderer.addCustom(0, transform, [&area](const Mat4&) { gl::setScissor(area); });
        }));
    };
    // The rectangle covers columns 1 and 2 of rows 2 and 3. The empty one lifts the cut, so green
    // is drawn although it lies outside.
    const std::optional<Rect> area = Rect(10, 20, 20, 20), everywhere;
    square("B", 0, 5);
    cut(area);
    square("R", 0, 5);
    cut(everywhere);
    square("G", 0, 1);
    EXPECT_EQ(seen(5), (Letters{"BBBBB", "BRRBB", "BRRBB", "BBBBB", "GBBBB"}));
}

TEST_F(RendererTest, ProgramsTakeUniformsTexturesAndDefinitions) {
    const char* vertex =
        "attribute vec4 a_position; uniform mat4 u_mvpMatrix; void main() { gl_Position = u_mvpMatrix * a_position; }";
    const char* fragment =
        "uniform vec4 u_tint; uniform sampler2D u_other;\n"
        "void main() { gl_FragColor = u_tint * texture2D(u_other, vec2(0.5)) * vec4(1, STRENGTH, 1, 1); }";
    // Definitions are parted by semicolons and may lack a value. Without STRENGTH the fragment
    // shader would not compile.
    const RefPtr<Program> program = Program::create(vertex, fragment, "UNUSED;STRENGTH=1.0");
    ASSERT_TRUE(program);
    EXPECT_EQ(program->getUniformLocation("u_missing"), -1);

    const RefPtr<ProgramState> state = ProgramState::create(program.get());
    // Multiplied with the yellow texture, (1, 1, 0), this gives (0, 1, 0): the green that is
    // expected below.
    state->setUniform("u_tint", Vec4(0, 1, 1, 1));
    state->setUniform("u_other", RefPtr<Texture>(Texture::create(paint({"Y"}))));
    // The program has no such uniform. Setting it is passed over in silence, as the check for
    // complaints confirms.
    state->setUniform("u_missing", 5);
    square("R", 0, 1)->setProgramState(state.get());
    // Has no state of its own and must stay red, so the one before it may not leave its program
    // behind.
    square("R", 1, 1);
    EXPECT_EQ(seen(2), (Letters{".R", "G."}));

    EXPECT_TRUE(takeComplaints().empty());
    EXPECT_FALSE(Program::create(vertex, "void main() { broken }"));
    EXPECT_EQ(takeComplaints().size(), 1u);
    EXPECT_FALSE(Program::createFromFiles("no.vsh", "no.fsh"));
}

TEST_F(RendererTest, ANodeDrawsAMeshByHand) {
    struct Corner {
        float x, y;
        // Starts at byte 8, behind the two floats; the mesh's attribute list repeats that offset
        // and must change with this layout.
        uint8_t light[4];
    };
    // The program binds a_light to this number and the mesh feeds the same one, so both have to
    // use it.
    constexpr uint32_t Light = 5;
    const RefPtr<Program> program = Program::create(
        "attribute vec4 a_position; attribute vec4 a_light; uniform mat4 u_mvpMatrix; varying vec4 v_light;"
        "void main() { gl_Position = u_mvpMatrix * a_position; v_light = a_light; }",
        "varying vec4 v_light; void main() { gl_FragColor = v_light; }", "", {{"a_light", Light}});
    ASSERT_TRUE(program);
    Mesh mesh({{Program::Position, 2, Mesh::Attribute::Floats, 0}, {Light, 4, Mesh::Attribute::Bytes, 8}},
              sizeof(Corner));
    const Corner corners[] = {
        {0, 0, {0, 255, 0, 255}}, {10, 0, {0, 255, 0, 255}}, {0, 10, {0, 255, 0, 255}}, {10, 10, {0, 255, 0, 255}}};
    mesh.setVertices(corners, 4);
    // Two triangles that share the edge between corners 1 and 2.
    mesh.setIndices(std::array<uint16_t, 6>{0, 1, 2, 3, 2, 1});

    square("R", 0, 3);
    Node* hand = Hand::create([&](Renderer& renderer, const Mat4& transform) {
        renderer.addCustom(0, transform, [&](const Mat4& modelView) {
            // The matrix carries the node's position of (10, 10), which moves the mesh from the
            // corner to the middle cell.
            program->use(modelView);
            gl::setBlend({});
            mesh.draw();
            // A custom command is not counted by itself: this call makes the mesh the third beside
            // red and blue.
            renderer.count(1, mesh.getVertexCount());
        });
    });
    hand->setPosition(10, 10);
    scene()->addChild(hand);
    square("B", 2, 1);
    EXPECT_EQ(seen(3), (Letters{"RRB", "RGR", "RRR"}));
    EXPECT_EQ(calls(), 3u);
    // Program and mesh must come back by themselves, since the test uploads nothing again.
    loseContext();
    EXPECT_EQ(seen(3), (Letters{"RRB", "RGR", "RRR"}));
}

TEST_F(RendererTest, ANewGraphicsContextTakesPackagedPicturesFromTheirFilesAndKeepsAllOthers) {
    const std::string folder = dataFolder() + "/";
    // Makes "assets/same.png" mean the file same.png in the test's data folder.
    Files::get().setAssetsFolder(folder);
    TextureCache& cache = TextureCache::get();
    const auto show = [&](Texture* texture, int cell) {
        Sprite* sprite = add(Sprite::createWithTexture(texture));
        sprite->setAnchorPoint({0, 0});
        sprite->setPosition(float(cell) * 10, 0);
    };
    int cell = 0;
    for (const char* file : {"same.png", "other.png", "larger.png", "gone.png"}) {
        ASSERT_TRUE(paint({"R"}).savePng(folder + file));
        show(cache.addImage(std::string("assets/") + file), cell++);
    }
    ASSERT_TRUE(paint({"R"}).savePng(folder + "downloaded.png"));
    // Added by its full path and not as an asset, so its pixels are kept; it survives although its
    // file is removed below.
    show(cache.addImage(folder + "downloaded.png"), cell++);
    // The key looks like an asset's, but the picture was handed over directly and there is no file
    // to read it from again.
    show(cache.addImage(paint({"R"}), "assets/same.png.plist"), cell++);
    Texture* painted = Texture::create(paint({"R"}));
    // These updates turn the right half green. The kept copy has to include them, or the last cell
    // would come back red.
    painted->update(5, 0, paint({"G"}, 5));
    painted->update(5, 5, paint({"G"}, 5));
    show(painted, cell++);
    EXPECT_EQ(seen(7).back(), "RRRRRRG");

    paint({"B"}).savePng(folder + "other.png");
    // Twice as wide as the texture made from the first version, so it cannot be put back and its
    // cell stays empty.
    paint({"BB"}).savePng(folder + "larger.png");
    for (const char* file : {"gone.png", "downloaded.png"}) Files::get().remove(folder + file);
    EXPECT_EQ(seen(7).back(), "RRRRRRG");
    loseContext();
    // From the left: unchanged file, changed file, wrong size, file gone, then the three whose
    // pixels were kept.
    EXPECT_EQ(seen(7).back(), "RB..RRG");
    EXPECT_EQ(takeComplaints().size(), 2u) << "They name the larger one and the one that has gone.";
}

TEST_F(RendererTest, LinesAndPolygons) {
    DrawNode* lines = DrawNode::create();
    scene()->addChild(lines);
    // A line spreads 5 to each side, so a path through 5 and 45 fills the outermost cells exactly.
    lines->setLineWidth(10);
    const Vec2 square[] = {{5, 5}, {45, 5}, {45, 45}, {5, 45}};
    lines->drawPolygon(square, true, {1, 0, 0, 1});
    const Vec2 solid[] = {{20, 20}, {30, 20}, {30, 30}, {20, 30}};
    lines->drawSolidPolygon(solid, {0, 1, 0, 1});
    EXPECT_EQ(seen(5), (Letters{"RRRRR", "R...R", "R.G.R", "R...R", "RRRRR"}));
    lines->clear();
    // Ends at 30 without a cap: a line that reached further would colour part of the fourth cell.
    lines->drawLine({0, 25}, {30, 25}, {0, 0, 1, 1});
    EXPECT_EQ(seen(5), (Letters{".....", ".....", "BBB..", ".....", "....."}));

    lines->clear();
    lines->setLineWidth(30);
    // The last two points are the same, a piece without length or direction. It must not disturb
    // the band from 10 to 40 that the rest draws.
    const Vec2 repeated[] = {{0, 25}, {50, 25}, {50, 25}};
    lines->drawPolygon(repeated, false, {0, 0, 1, 1});
    EXPECT_EQ(seen(5), (Letters{".....", "BBBBB", "BBBBB", "BBBBB", "....."}));
}

TEST_F(RendererTest, WhatIsOutsideIsNotDrawn) {
    for (const Vec2 place : {Vec2(-20, 0), Vec2(410, 0), Vec2(0, -20), Vec2(0, 410)})
        square("R", 0, 1)->setPosition(place);
    EXPECT_EQ(calls(), 0u);
    Sprite* turned = square("R", 0, 2);
    // Spans -21 to -1, just outside on the left.
    turned->setPosition(-21, 0);
    EXPECT_EQ(calls(), 0u);
    // Turns about the lower left corner until the diagonal points straight up. The square then
    // reaches about 14 to the right, to -7, and is still outside.
    turned->setRotation(-45);
    EXPECT_EQ(calls(), 0u);
    // Now the diagonal of about 28 points to the right and reaches 7, so the square must be drawn.
    // Testing its unturned area would wrongly leave it out.
    turned->setRotation(45);
    turned->setPosition(-21, 10);
    EXPECT_EQ(calls(), 1u);
}
