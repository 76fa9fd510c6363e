// What glows around bright things: takes them out of the picture, makes that smaller and softer
// step by step and puts the steps together again. Things with light of their own say so with more
// than full opacity.
#keywords BRIGHT WIDEN
#state _ZWrite 0
#state _ZTest 0
#state _Cull 0
uniform highp sampler2D picture;
uniform highp sampler2D wider;
uniform vec4 pixel;     // the size of one of `picture`
uniform vec4 threshold; // what glows, where it starts, its most, how far it reaches

#vertex
#include full-picture

#fragment
in vec2 uv;
out vec4 colour;

vec4 Near(highp sampler2D from, vec2 away) {
    return (texture(from, uv + away) + texture(from, uv - away) +
            texture(from, uv + vec2(away.x, -away.y)) + texture(from, uv + vec2(-away.x, away.y))) *
           0.25;
}

void main() {
#ifdef WIDEN
    colour = vec4(mix(texture(picture, uv).rgb, Near(wider, pixel.xy * 0.5).rgb, threshold.w), 1);
#else
    vec4 seen = Near(picture, pixel.xy);
    vec3 light = seen.rgb;
    if (any(isnan(seen))) // one faulty pixel would light up everything
        light = vec3(0);
#ifdef BRIGHT
    light = min(light, vec3(threshold.z));
    float most = max(light.r, max(light.g, light.b));
    float soft = clamp(most - threshold.y, 0.0, 2.0 * (threshold.x - threshold.y));
    soft = soft * soft / (4.0 * (threshold.x - threshold.y) + 0.0001);
    light *= max(soft, most - threshold.x) / max(most, 0.0001) + 1.5 * clamp(seen.a - 1.0, 0.0, 1.0);
#endif
    colour = vec4(light, 1);
#endif
}
