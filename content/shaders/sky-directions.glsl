// Where each pixel of a sky looks. Included in both halves; with ALL_AROUND the sky is drawn as a
// picture of all directions.
#ifdef VERTEX
layout(location = 0) in vec2 corner;
out vec3 far;
void main() {
    gl_Position = vec4(corner, 0.999999, 1);
#ifdef ALL_AROUND
    far = vec3(corner, 0);
#else
    vec4 near = fromView * vec4(corner, 0, 1), end = fromView * vec4(corner, 0.9, 1);
    far = end.xyz / end.w - near.xyz / near.w;
#endif
}
#else
in vec3 far;
vec3 SkyDirection() {
#ifdef ALL_AROUND
    vec2 turn = far.xy * vec2(3.14159265, 1.57079633);
    return vec3(sin(turn.x) * cos(turn.y), sin(turn.y), cos(turn.x) * cos(turn.y));
#else
    return normalize(far);
#endif
}
#endif
