// Steps through frames of light that lie side by side on one picture.
uniform sampler2D u_texture0;
uniform float u_elapsed;
uniform float u_duration;
uniform float u_frameCount;
varying vec2 v_texCoord;

vec4 frameAt(float frame) {
    return texture2D(u_texture0, vec2((min(frame, u_frameCount - 1.0) + v_texCoord.x) / u_frameCount, v_texCoord.y));
}

void main() {
    float frame = clamp(u_elapsed / u_duration, 0.0, 1.0) * u_frameCount;
    vec4 light = mix(frameAt(floor(frame)), frameAt(floor(frame) + 1.0), fract(frame));
    gl_FragColor = vec4(light.rgb / max(light.a, 0.001), light.a);
}
