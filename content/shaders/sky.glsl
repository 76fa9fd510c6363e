// A clear sky from the horizon up and, by night, stars and a moon. The moon stands at
// _MoonComputedPositionData, or where its height and angle put it while that is unset; both go from
// 0 to 1.
#keywords ALL_AROUND
#state _ZWrite 0
#state _Cull 0
#include view
uniform mat4 fromView;
uniform vec4 _Tint = vec4(1, 1, 1, 1);
uniform vec4 _GradientSkyColor = vec4(0.42, 0.66, 0.96, 1);
uniform vec4 _GradientHorizonColor = vec4(1, 0.9, 0.82, 1);
uniform float _GradientFadeBegin = 0;
uniform float _GradientFadeEnd = 0.45;

uniform float _StarFadeBegin = 0.05; // how high they begin to show
uniform float _StarFadeEnd = 0.3;
uniform vec4 _StarLayer1Color = vec4(1, 1, 1, 1);
uniform float _StarLayer1Density = 0; // how much of the sky has one, 0 to 1
uniform float _StarLayer1MaxRadius = 0.3;
uniform vec4 _StarLayer2Color = vec4(1, 0.9, 0.7, 1);
uniform float _StarLayer2Density = 0;
uniform float _StarLayer2MaxRadius = 0.2;
uniform vec4 _StarLayer3Color = vec4(0.7, 0.8, 1, 1);
uniform float _StarLayer3Density = 0;
uniform float _StarLayer3MaxRadius = 0.15;

uniform vec4 _MoonColor = vec4(1, 0.97, 0.85, 0); // without opacity there is none
uniform vec4 _MoonComputedPositionData = vec4(0, 0, 0, 0);
uniform float _MoonHeight = 0.75;
uniform float _MoonAngle = 0;
uniform float _MoonRadius = 0.06;
uniform float _MoonEdgeFade = 0.1;
uniform float _MoonHDRBoost = 1;

#vertex
#define VERTEX
#include sky-directions

#fragment
#include finish
#include sky-directions
out vec4 colour;

vec3 Stars(vec3 way, vec4 tint, float density, float radius, float size) {
    if (density <= 0.0)
        return vec3(0);
    // One in some of the cells of a net over the sky, each somewhere else in its cell.
    vec2 at = vec2(atan(way.x, way.z) * 0.63661977, way.y) * size;
    vec2 cell = floor(at);
    vec3 chance = fract(sin(vec3(dot(cell, vec2(127.1, 311.7)), dot(cell, vec2(269.5, 183.3)),
                                 dot(cell, vec2(419.2, 371.9)))) * 43758.5453);
    if (chance.z > density)
        return vec3(0);
    float away = length(at - cell - 0.3 - chance.xy * 0.4);
    float light = 1.0 - smoothstep(0.3, 1.0, away / (radius * (0.2 + 0.4 * chance.x)));
    return ToLight(tint.rgb) * light * tint.a;
}

void main() {
    vec3 way = SkyDirection();
    float up = clamp((way.y - _GradientFadeBegin) / (_GradientFadeEnd - _GradientFadeBegin), 0.0, 1.0);
    vec3 light = mix(ToLight(_GradientHorizonColor.rgb), ToLight(_GradientSkyColor.rgb), pow(up, 0.8));
    light *= ToLight(_Tint.rgb);

    float night = clamp((way.y - _StarFadeBegin) / max(_StarFadeEnd - _StarFadeBegin, 0.001), 0.0, 1.0);
    light += night * (Stars(way, _StarLayer1Color, _StarLayer1Density, _StarLayer1MaxRadius, 40.0) +
                      Stars(way, _StarLayer2Color, _StarLayer2Density, _StarLayer2MaxRadius, 60.0) +
                      Stars(way, _StarLayer3Color, _StarLayer3Density, _StarLayer3MaxRadius, 90.0));
    if (_MoonColor.a > 0.0) {
        float height = _MoonHeight * 2.0 - 1.0, wide = sqrt(max(1.0 - height * height, 0.0));
        float angle = _MoonAngle * 6.2831853;
        vec3 moon = _MoonComputedPositionData.xyz;
        if (dot(moon, moon) < 0.5)
            moon = vec3(wide * cos(angle), height, wide * sin(angle));
        float away = distance(way, normalize(moon));
        float disc = 1.0 - smoothstep(_MoonRadius * (1.0 - _MoonEdgeFade), _MoonRadius, away);
        light = mix(light, ToLight(_MoonColor.rgb) * max(_MoonHDRBoost, 1.0), disc * _MoonColor.a);
    }
    colour = vec4(Given(light), 1);
}
