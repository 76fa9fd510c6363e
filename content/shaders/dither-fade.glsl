// A surface that dissolves into dots where the camera comes close, so that it never blocks the
// view; or, with an end farther away than the start, in the distance.
#define PAINTED
uniform float _FadeStart = 2;  // distances from the camera
uniform float _FadeEnd = 0.6;
#include surface

vec4 Painted(vec4 picture) {
#ifndef ShadowCaster
    ivec2 dot_ = ivec2(gl_FragCoord.xy) & 3;
    float level = float((dot_.x * 4 + dot_.y * 9 + (dot_.x ^ dot_.y) * 6) & 15) / 16.0;
    float shown = (distance(place, eye.xyz) - _FadeEnd) / (_FadeStart - _FadeEnd);
    if (shown <= level)
        discard;
#endif
    return picture;
}
