// Corners and creases are darker, since less light from around reaches them. First finds them in a
// small picture, from the depth alone, then smooths that and darkens the large one.
#keywords SMOOTH DARKEN
#state _ZWrite 0
#state _ZTest 0
#state _Cull 0
#include view
uniform highp sampler2D depth;
uniform sampler2D found;
uniform vec4 lens;  // half the picture's width and height at distance 1 (or everywhere), nearest, farthest
uniform vec4 reach; // in the world, its inverse square, how dark, size of a pixel of `found`

#vertex
#include full-picture

#fragment
in vec2 uv;
out vec4 colour;

float AwayAt(vec2 at) {
    float d = textureLod(depth, at, 0.0).r;
    return eye.w > 0.5 ? lens.z * lens.w / (lens.w - d * (lens.w - lens.z)) : mix(lens.z, lens.w, d);
}
vec3 SeenAt(vec2 at) {
    // Places of the small picture lie between the large one's pixels: always take the same
    // neighbour.
    vec2 whole = vec2(textureSize(depth, 0));
    at = (floor(at * whole + 0.25) + 0.5) / whole;
    float away = AwayAt(at);
    return vec3((at * 2.0 - 1.0) * lens.xy * (eye.w > 0.5 ? away : 1.0), away);
}

void main() {
#ifdef DARKEN
    float open = texture(found, uv).r;
    colour = vec4(mix(vec3(0.36, 0.30, 0.36), vec3(1), min(open + 0.04, 1.0)), 0);
#elif defined(SMOOTH)
    // Over four by four pixels, which differ in where they looked; not across edges.
    float away = texture(found, uv).g, sum = 0.0, all = 0.0;
    vec2 pixel = vec2(reach.w) * vec2(1, pictureSize.x / pictureSize.y);
    for (int y = 0; y < 4; ++y)
        for (int x = 0; x < 4; ++x) {
            vec2 near = texture(found, uv + (vec2(x, y) - 1.5) * pixel).rg;
            float weight = max(0.02, 1.0 - abs(near.g - away) * 60.0);
            sum += near.r * weight;
            all += weight;
        }
    colour = vec4(sum / all, away, 0, 1);
#else
    vec3 place = SeenAt(uv);
    if (place.z > lens.w * 0.99) {
        colour = vec4(1);
        return;
    }
    // The flatter way to the neighbours on each side gives the surface's direction.
    vec2 pixel = pictureSize.zw;
    vec3 r = SeenAt(uv + vec2(pixel.x, 0)) - place, l = place - SeenAt(uv - vec2(pixel.x, 0));
    vec3 t = SeenAt(uv + vec2(0, pixel.y)) - place, b = place - SeenAt(uv - vec2(0, pixel.y));
    vec3 across = abs(r.z) < abs(l.z) ? r : l, up = abs(t.z) < abs(b.z) ? t : b;
    vec3 normal = normalize(cross(up, across));

    ivec2 square = ivec2(gl_FragCoord.xy) & 3;
    int pixelOf16 = square.x * 4 + square.y; // each looks another way and as far again, or there are streaks
    float turn = float(pixelOf16 * 7 & 15) * 0.3926991, start = (float(pixelOf16 * 11 & 15) + 0.5) / 16.0;
    vec2 size = reach.x / (lens.xy * 2.0 * (eye.w > 0.5 ? place.z : 1.0));
    float hidden = 0.0;
    for (int i = 0; i < 8; ++i) {
        float angle = turn + float(i) * 2.3999632, far = (float(i) + start) / 8.0;
        vec3 way = SeenAt(uv + vec2(cos(angle), sin(angle)) * far * size) - place;
        float length2 = dot(way, way);
        float fall = max(0.0, 1.0 - length2 * reach.y);
        hidden += max(0.0, dot(way, normal) * inversesqrt(length2 + 0.0001) - 0.12) * fall;
    }
    colour = vec4(max(0.0, 1.0 - hidden / 8.0 * reach.z), min(place.z / 40.0, 1.0), 0, 1);
#endif
}
