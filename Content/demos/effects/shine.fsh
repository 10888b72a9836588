uniform sampler2D u_texture0;
uniform vec2 u_texRectOffset;  // the frame's place on its texture
uniform vec2 u_texRectSize;
uniform float u_time;
uniform float u_strength;
uniform float u_pause;
varying vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec4 color = texture2D(u_texture0, v_texCoord) * v_color;
    vec2 place = (v_texCoord - u_texRectOffset) / u_texRectSize;
    float band = mod(u_time, u_pause + 1.0) * 2.4 - 0.2;
    float light = smoothstep(0.25, 0.0, abs(place.x + place.y - band));
    gl_FragColor = vec4(color.rgb + light * u_strength * color.a, color.a);
}
