attribute vec4 a_position;
attribute vec2 a_texCoord;
uniform mat4 u_mvpMatrix;
varying vec2 v_texCoord;

void main() {
    gl_Position = u_mvpMatrix * a_position;
    v_texCoord = vec2(a_texCoord.x, 1.0 - a_texCoord.y);  // a picture's first row is its top
}
