#include "Gallery/Page.h"
#include "engine/drawing/ProgramState.h"
#include "engine/pictures/Image.h"

namespace gallery {

static constexpr const char* vertexText = R"(
attribute vec4 a_position;
attribute vec2 a_texCoord;
uniform mat4 u_mvpMatrix;
varying vec2 v_place;
void main() {
    gl_Position = u_mvpMatrix * a_position;
    v_place = a_texCoord;
})";

static constexpr const char* fragmentText = R"(
uniform float u_time;
varying vec2 v_place;
void main() {
    float wave = sin(v_place.x * 9.0 + u_time) + sin(v_place.y * 7.0 - u_time * 1.3)
        + sin((v_place.x + v_place.y) * 6.0 + u_time * 0.7);
    vec3 dusk = mix(vec3(0.29, 0.32, 0.5), vec3(0.62, 0.48, 0.9), smoothstep(-2.0, 0.5, wave));
    gl_FragColor = vec4(mix(dusk, vec3(0.97, 0.64, 0.25), smoothstep(0.2, 2.4, wave)), 1.0);
})";

static const Page page({
    .order = 68,
    .title = "Shader",
    .build =
        [](Node& card) {
            Sprite* water = Sprite::createWithTexture(Texture::create(Image(2, 2)));
            water->setContentSize({220, 132});
            water->setPosition(0, -2);
            if (ProgramState* state = ProgramState::create(Program::create(vertexText, fragmentText))) {
                state->setAutomaticBinding("u_time", "TIME");
                water->setProgramState(state);
            }
            card.addChild(water);
        },
});

}  // namespace gallery
