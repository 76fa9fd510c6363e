// How light falls on things: soft and warm, as on toys. Included behind "#fragment"; see ViewLights
// and ShadowMap.
#keywords SHADOWS SOFT SUNS LAMPS LAMP_SHADOWS LIGHT_MAP
const int MostSuns = 4, GridSide = 32;
uniform vec4 sunWays[MostSuns];    // towards it; w: how dark its shadows are
uniform vec4 sunColours[MostSuns];
uniform mat4 toShadows;
uniform highp sampler2DShadow shadows;
uniform vec4 shadowRange;          // where they fade and end, the size of a pixel in the world and in uv
// For each lamp: place and range; colour and how sharp its cone's edge is; way and the cosine at
// that edge; its first square of shadows, or -1, how dark they are, and the size of a pixel at
// distance 1.
uniform int lampsAt;
uniform int squaresAt; // their matrices
uniform highp sampler2DShadow lampShadows;
uniform vec4 ownLamps;               // those that light this thing, 8 to a number
uniform sampler2D lampGrid;          // those that reach a part of the picture
uniform sampler2D lightMap;
uniform vec4 shadowColour;           // the darkest that shadows make what a light map lights
uniform sampler2D surroundings;      // all directions, seen from here
uniform float mirroring;

struct Surface {
    vec3 colour; // as light
    vec3 place, normal;
    float gloss; // 0 to 1
    float metal;
    float open;  // how much light from everywhere reaches it
    float glow;  // light that skin and leaves let through at the edge of their shadow
};

float SunShadow(vec3 place, vec3 normal) {
#ifdef SHADOWS
    float away = eye.w > 0.5 ? distance(place, eye.xyz) : 0.0;
    float fade = clamp((away - shadowRange.x) / (shadowRange.y - shadowRange.x), 0.0, 1.0);
    if (sunWays[0].w <= 0.0 || fade >= 1.0)
        return 1.0;
    vec3 at = (toShadows * vec4(place + normal * shadowRange.z * 2.5, 1)).xyz;
    at.z -= 0.0004;
    if (any(greaterThan(abs(at - 0.5), vec3(0.5))))
        return 1.0;
#ifdef SOFT
    // Each sample is a blend of four pixels, so that nine of them make a soft edge.
    float r = shadowRange.w * 1.7;
    float lit = texture(shadows, at) * 0.16;
    lit += (texture(shadows, at + vec3(r, 0, 0)) + texture(shadows, at - vec3(r, 0, 0)) +
            texture(shadows, at + vec3(0, r, 0)) + texture(shadows, at - vec3(0, r, 0))) * 0.12;
    lit += (texture(shadows, at + vec3(r, r, 0)) + texture(shadows, at - vec3(r, r, 0)) +
            texture(shadows, at + vec3(r, -r, 0)) + texture(shadows, at - vec3(r, -r, 0))) * 0.09;
#else
    float lit = texture(shadows, at);
#endif
    return mix(1.0, lit, sunWays[0].w * (1.0 - fade));
#else
    return 1.0;
#endif
}

// From every side, as a surface that looks along `normal` gets it.
vec3 LightAround(vec3 normal) {
    return mix(lightAside.rgb, normal.y > 0.0 ? lightAbove.rgb : lightBelow.rgb, abs(normal.y));
}

vec3 Shine(Surface s, vec3 toEye, vec3 way, vec3 light) {
    float facing = max(0.0, dot(s.normal, Unit(way + toEye)));
    return light * pow(facing, 18.0 + 90.0 * s.gloss) * s.gloss * 0.75;
}

// Light wraps a little around what it falls on.
float Falling(float facing, float wrap) { return clamp((facing + wrap) / (1.0 + wrap), 0.0, 1.0); }

float LampShadow(vec3 place, vec3 normal, vec3 way, float away, vec4 shadow) {
#ifdef LAMP_SHADOWS
    if (shadow.x < 0.0)
        return 1.0;
    int square = int(shadow.x);
    if (shadow.w > 0.5) { // a point: one of six sides
        vec3 far = abs(way);
        square += far.x > max(far.y, far.z) ? (way.x < 0.0 ? 0 : 1)
                  : far.y > far.z           ? (way.y < 0.0 ? 2 : 3)
                                            : (way.z < 0.0 ? 4 : 5);
    }
    int at = squaresAt + square * 4;
    vec4 from = vec4(place + normal * shadow.z * away * 3.0, 1);
    vec4 seen = NumberAt(at) * from.x + NumberAt(at + 1) * from.y + NumberAt(at + 2) * from.z +
                NumberAt(at + 3);
    vec3 there = seen.xyz / seen.w;
    there.z -= 0.0005;
    float r = 1.2 / float(textureSize(lampShadows, 0).x);
    float lit = (texture(lampShadows, there + vec3(r, r, 0)) +
                 texture(lampShadows, there + vec3(-r, r, 0)) +
                 texture(lampShadows, there + vec3(r, -r, 0)) +
                 texture(lampShadows, there - vec3(r, r, 0))) * 0.25;
    return mix(1.0, lit, shadow.y);
#else
    return 1.0;
#endif
}

void AddLamps(Surface s, vec3 toEye, inout vec3 lit, inout vec3 shine) {
#ifdef LAMPS
    ivec2 square = ivec2(gl_FragCoord.xy * pictureSize.zw * float(GridSide));
    ivec4 lamps = ivec4(texelFetch(lampGrid, square, 0) * 255.0 + 0.5) & ivec4(ownLamps);
    for (int part = 0; part < 4; ++part)
        for (int i = part * 8, left = lamps[part]; left != 0; left >>= 1, ++i) {
            if ((left & 1) == 0)
                continue;
            int at = lampsAt + i * 4;
            vec4 lamp = NumberAt(at);
            vec3 to = lamp.xyz - s.place;
            float away = length(to);
            float reach = clamp(1.0 - away / lamp.w, 0.0, 1.0);
            if (reach <= 0.0)
                continue;
            vec3 way = to / max(away, 0.0001);
            vec4 colour = NumberAt(at + 1), cone = NumberAt(at + 2);
            reach *= reach * clamp((dot(-way, cone.xyz) - cone.w) * colour.w, 0.0, 1.0);
            reach *= LampShadow(s.place, s.normal, way, away, NumberAt(at + 3));
            vec3 light = colour.rgb * reach;
            lit += light * Falling(dot(s.normal, way), 0.35) * (s.open * 0.7 + 0.3);
            if (s.gloss > 0.02)
                shine += Shine(s, toEye, way, light);
        }
#endif
}

vec3 Lit(Surface s, vec2 lightUv) {
    vec3 toEye = ToEye(s.place);
    vec3 sun = sunColours[0].rgb, way = sunWays[0].xyz;
    float facing = dot(s.normal, way);
    float shadow = facing > -0.2 ? SunShadow(s.place, s.normal) : 1.0;
    vec3 fromSun = sun * Falling(facing, 0.18) * shadow;
    vec3 around = LightAround(s.normal) * (s.open * 0.95 + 0.05);
#ifdef LIGHT_MAP
    // The sun is in the map already; only what moves since then takes some of it away.
    vec3 lit = ToLight(texture(lightMap, lightUv).rgb) * 2.0;
    vec3 darker = lit - sun * Falling(facing, 0.18) * (1.0 - shadow);
    lit = min(lit, max(darker, shadowColour.rgb));
#else
    vec3 lit = fromSun + around;
    // What the sunlit ground sends back.
    vec3 back = normalize(vec3(-way.x, 0.15, -way.z) + vec3(0, 0.0001, 0));
    lit += lightBelow.rgb * (dot(s.normal, back) * 0.5 + 0.5) * 0.25 * s.open;
#endif
    if (s.glow > 0.0) {
        float edge = smoothstep(-0.35, 0.25, facing) * (1.0 - smoothstep(0.25, 0.75, facing));
        lit += vec3(0.55, 0.16, 0.10) * edge * s.glow * s.open * min(dot(sun, vec3(0.33)), 1.0);
    }
    vec3 shine = s.gloss > 0.02 ? Shine(s, toEye, way, sun * shadow) : vec3(0);
#ifdef SUNS
    for (int i = 1; i < MostSuns; ++i) {
        lit += sunColours[i].rgb * Falling(dot(s.normal, sunWays[i].xyz), 0.18);
        if (s.gloss > 0.02)
            shine += Shine(s, toEye, sunWays[i].xyz, sunColours[i].rgb);
    }
#endif
    AddLamps(s, toEye, lit, shine);

    float rim = 1.0 - clamp(dot(s.normal, toEye), 0.0, 1.0);
    rim = rim * rim * rim;
    vec3 colour = s.colour * lit * (1.0 - s.metal * 0.8);
    colour += mix(vec3(1), s.colour, s.metal) * shine;
    colour += lightAbove.rgb * rim * 0.3 * s.open * (0.35 + s.gloss);
#ifndef PERSON
    if (mirroring > 0.0 && s.gloss > 0.3) {
        vec3 seen = reflect(-toEye, s.normal);
        vec2 uv = vec2(atan(seen.x, seen.z) * 0.15915494 + 0.5,
                       asin(clamp(seen.y, -1.0, 1.0)) * 0.31830989 + 0.5);
        vec3 mirrored = ToLight(textureLod(surroundings, uv, 0.0).rgb) * mirroring;
        colour += mirrored * mix(vec3(0.06 + 0.5 * rim), s.colour, s.metal) * (s.gloss - 0.3) * s.open;
    }
#endif
    return colour;
}

vec3 InFog(vec3 colour, vec3 place) {
    if (fogColour.w < 0.5)
        return colour;
    float away = distance(place, eye.xyz);
    float fog = fogColour.w < 1.5 ? clamp((away - fogRange.x) * fogRange.y, 0.0, 1.0)
                                  : 1.0 - exp(-away * fogRange.z);
    return mix(colour, fogColour.rgb, fog);
}
