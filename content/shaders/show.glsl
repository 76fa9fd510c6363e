// Shows what a camera drew beside its target, as through a lens.
#keywords LIGHT GLOW VIGNETTE BENT FRINGES FOCUS MOTION
#state _ZWrite 0
#state _ZTest 0
#state _Cull 0
#include view
uniform highp sampler2D picture;
uniform highp sampler2D glow;
uniform vec4 glowTint;    // w: dirt on the lens
uniform sampler2D dirt;
uniform vec4 vignette;    // centre, how much, how soft
uniform vec4 vignetteColour; // w: the width of a round one for a height of 1
uniform vec4 bend;        // barrel, panini, fringes
uniform highp sampler2D depth;
uniform vec4 lens;        // nearest, farthest, in focus at, pixels out of focus for each part of that
uniform mat4 toLastView;  // from this view to that of the last picture
uniform vec4 motion;      // how much, its most, steps

#vertex
#include full-picture

#fragment
#include finish
in vec2 uv;
out vec4 colour;

vec2 Bent(vec2 at) {
    vec2 side = at - 0.5;
    float far = dot(side, side);
    side *= (1.0 + bend.x * 3.0 * far) / (1.0 + max(bend.x, 0.0) * 1.5); // stays within the picture
    side.x *= 1.0 - bend.y * (0.25 - side.x * side.x) * 0.6;
    return side + 0.5;
}

float AwayAt(vec2 at) {
    float d = textureLod(depth, at, 0.0).r;
    return eye.w > 0.5 ? lens.x * lens.y / (lens.y - d * (lens.y - lens.x)) : mix(lens.x, lens.y, d);
}

// In parts of the picture's height.
float OutOfFocus(vec2 at) {
    return min(abs(1.0 - lens.z / max(AwayAt(at), 0.01)) * lens.w, 0.02);
}

vec4 Seen(vec2 at) {
#ifdef MOTION
    vec4 last = toLastView * vec4(at * 2.0 - 1.0, textureLod(depth, at, 0.0).r * 2.0 - 1.0, 1);
    vec2 way = (at - (last.xy / last.w * 0.5 + 0.5)) * motion.x;
    way *= min(1.0, motion.y / max(length(way), 0.00001));
    vec4 sum = vec4(0);
    for (float i = 0.0; i < motion.z; ++i)
        sum += texture(picture, at + way * (i / (motion.z - 1.0) - 0.5));
    return sum / motion.z;
#elif defined(FOCUS)
    float own = OutOfFocus(at);
    vec4 sum = texture(picture, at);
    float all = 1.0, wide = pictureSize.y / pictureSize.x;
    for (int i = 0; i < 18; ++i) {
        float angle = float(i) * 2.3999632, far = sqrt((float(i) + 0.5) / 18.0);
        vec2 there = at + vec2(cos(angle) * wide, sin(angle)) * far * max(own, 0.001);
        // What is sharp doesn't run into what isn't.
        float weight = clamp(OutOfFocus(there) / max(own, 0.001), 0.0, 1.0);
        sum += texture(picture, there) * weight;
        all += weight;
    }
    return sum / all;
#else
    return texture(picture, at);
#endif
}

void main() {
    vec2 at = uv;
#ifdef BENT
    at = Bent(uv);
#endif
    colour = Seen(at);
#ifdef FRINGES
    vec2 away = (at - 0.5) * dot(at - 0.5, at - 0.5) * bend.z * 0.1;
    colour.r = Seen(at + away).r;
    colour.b = Seen(at - away).b;
#endif
#ifdef GLOW
    vec3 around = texture(glow, at).rgb * glowTint.rgb;
    colour.rgb += around + around * texture(dirt, uv).rgb * glowTint.w;
#endif
#ifdef VIGNETTE
    vec2 side = abs(uv - vignette.xy) * vignette.z * vec2(vignetteColour.w, 1);
    float light = pow(clamp(1.0 - dot(side, side), 0.0, 1.0), vignette.w);
    colour.rgb *= mix(vignetteColour.rgb, vec3(1), light);
#endif
#ifdef LIGHT
    colour.rgb = Finish(colour.rgb);
#endif
}
