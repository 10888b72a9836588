attribute vec4 a_position;
attribute vec2 a_texCoord;
attribute vec3 a_sweep;  // the cell's diagonal, and the place in the cell from its lower left corner
uniform mat4 u_mvpMatrix;
uniform float u_t;
uniform float u_stagger;
uniform float u_duration;
varying vec2 v_texCoord;
varying vec2 v_place;
varying float v_time;  // from 0 to 1 while the light is on this cell

void main() {
    gl_Position = u_mvpMatrix * a_position;
    v_texCoord = a_texCoord;
    v_place = a_sweep.yz;
    v_time = (u_t - a_sweep.x * u_stagger) / u_duration;
}
