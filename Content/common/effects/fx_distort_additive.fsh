// Red and green of the alpha texture bend the picture, which adds light and hides nothing.
uniform sampler2D u_texture0;
uniform sampler2D alphaTexture;
uniform float color_power;
varying vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec2 bend = (texture2D(alphaTexture, v_texCoord).rg - 0.5) * 0.25;
    vec4 color = texture2D(u_texture0, v_texCoord + bend) * v_color;
    gl_FragColor = vec4(color.rgb * color_power, 0.0);
}
