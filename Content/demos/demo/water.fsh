uniform sampler2D u_texture0;
uniform vec2 u_texRectOffset;  // the frame's place on its texture
uniform vec2 u_texRectSize;
uniform float u_time;
uniform float u_strength;
uniform float u_waves;
varying vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec2 place = (v_texCoord - u_texRectOffset) / u_texRectSize;
    float wave = sin(place.y * u_waves * 6.283 + u_time * 3.0);
    // A little smaller, so that there is room to sway.
    place = (place - 0.5) * (1.0 + 2.0 * u_strength) + 0.5 + vec2(wave * u_strength, 0.0);
    vec2 inside = step(0.0, place) * step(place, vec2(1.0));
    vec4 color = texture2D(u_texture0, place * u_texRectSize + u_texRectOffset) * v_color * inside.x * inside.y;
    gl_FragColor = vec4(color.rgb + max(wave, 0.0) * 0.12 * color.a, color.a);
}
