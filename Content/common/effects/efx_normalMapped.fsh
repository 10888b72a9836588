// The alpha texture holds the picture's normals, and one light falls on it.
uniform sampler2D u_texture0;
uniform sampler2D alphaTexture;
uniform float color_power;
uniform vec4 u_diffuseM, u_ambientM;  // of the material
uniform vec4 u_diffuseL, u_ambientL;  // of the light
uniform vec2 u_contentSize;
uniform vec4 u_lightPosInLocalSpace;
varying vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec4 color = texture2D(u_texture0, v_texCoord) * v_color;
    vec3 normal = normalize(texture2D(alphaTexture, v_texCoord).rgb * 2.0 - 1.0);
    vec2 place = vec2(v_texCoord.x, 1.0 - v_texCoord.y) * u_contentSize;
    vec3 toLight = normalize(u_lightPosInLocalSpace.xyz - vec3(place, 0.0));
    vec3 light = u_ambientM.rgb * u_ambientL.rgb + u_diffuseM.rgb * u_diffuseL.rgb * max(dot(normal, toLight), 0.0);
    gl_FragColor = vec4(color.rgb * light * color_power, color.a);
}
