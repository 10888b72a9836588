// A band of light crosses the gem from its upper left corner, and a twinkle opens behind it.
uniform sampler2D u_texture0;  // the gems
uniform sampler2D u_texture1;  // frames of light, side by side
uniform float u_glow;
uniform float u_seqCols;
varying vec2 v_texCoord;
varying vec2 v_place;
varying float v_time;

void main() {
    if (v_time <= 0.0 || v_time >= 1.0) discard;

    vec4 gem = texture2D(u_texture0, v_texCoord);
    float shape = smoothstep(0.6, 1.0, gem.a);  // without its shadow, which is there already
    float way = (v_place.x + 1.0 - v_place.y) / 2.0;
    float band = smoothstep(0.2, 0.0, abs(way - v_time * 1.8 + 0.3));
    vec3 color = gem.rgb / max(gem.a, 0.001) + band * 0.4 + u_glow * sin(3.14159 * v_time);

    float frame = floor(v_time * u_seqCols);
    float light = 0.45 * texture2D(u_texture1, vec2((frame + v_place.x) / u_seqCols, 1.0 - v_place.y)).a;
    float fade = smoothstep(0.0, 0.1, v_time) * smoothstep(1.0, 0.9, v_time);
    gl_FragColor = vec4(mix(vec3(1.0), color, shape * (1.0 - light)), max(shape, light) * fade);
}
