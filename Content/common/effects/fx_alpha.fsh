// The alpha texture masks the picture.
uniform sampler2D u_texture0;
uniform sampler2D alphaTexture;
uniform float color_power;
varying vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec4 color = texture2D(u_texture0, v_texCoord) * v_color * texture2D(alphaTexture, v_texCoord).a;
    gl_FragColor = vec4(color.rgb * color_power, color.a);
}
