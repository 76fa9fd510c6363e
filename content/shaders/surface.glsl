// The surface of most things: a colour with a picture on it, matt or glossy.
#keywords _NORMALMAP _EMISSION _ALPHATEST_ON _WEAVE WEAVES
#state _SrcBlend 1
#state _DstBlend 0
#pass ShadowCaster
#include view
uniform vec4 _BaseColor = vec4(1, 1, 1, 1);
uniform sampler2D _BaseMap = white;
uniform vec4 _BaseMapPlace = vec4(1, 1, 0, 0);
uniform sampler2D _BumpMap = white;
uniform float _BumpScale = 1;
uniform sampler2D _OcclusionMap = white;
uniform float _OcclusionStrength = 1;
uniform float _Metallic = 0;
uniform float _Smoothness = 0.4;
uniform vec4 _EmissionColor = vec4(0, 0, 0, 1);
uniform sampler2D _EmissionMap = white;
uniform float _Cutoff = 0.5;
uniform float _SrcBlend;
uniform float _DstBlend;
uniform float _Glow = 0; // how much light leaves, skin or wax let through
uniform sampler2D _Weave = white; // what it is made of: see pictures/scripts/weaves.py
uniform float _WeaveWidth = 0.1;
uniform float _WeaveOnTop = 1;   // 0: what is on top hangs down, too, as hair does
uniform float _WeavePatches = 0; // how far they go from dark to light
#if defined(_WEAVE) && defined(WEAVES) && !defined(PERSON)
#define WOVEN
#endif

#vertex
#include mesh
// Not the place itself: far from the world's middle, that is too coarse between the points of a mesh.
centroid out vec3 fromEye;
centroid out vec3 normal;
centroid out vec2 uv;
centroid out vec2 lightUv;
centroid out vec4 tint;
#ifdef WOVEN
out vec3 own; // the place on the thing, as it was made
out mat3 ways;
#endif

void main() {
    vec3 place;
    PlaceMesh(place, normal);
    fromEye = place - eye.xyz;
    uv = uvIn * _BaseMapPlace.xy + _BaseMapPlace.zw;
    lightUv = LightUv();
    tint = vec4(ToLight(_BaseColor.rgb) * colourIn.rgb, _BaseColor.a * colourIn.a);
#ifdef WOVEN
    own = pointIn;
    ways = mat3(Unit(axes[0]), Unit(axes[1]), Unit(axes[2]));
    tint.rgb *= 1.0 + _WeavePatches * (0.5 - textureLod(_Weave, own.xz / 16.0, 0.0).a);
#endif
    gl_Position = toView * vec4(place, 1);
}

#fragment
#include finish
#include light
#include dissolve
centroid in vec3 fromEye;
centroid in vec3 normal;
centroid in vec2 uv;
centroid in vec2 lightUv;
centroid in vec4 tint;
out vec4 colour;
vec3 place;

#ifdef _NORMALMAP
// Turns the normal by the picture; the way uv runs over the surface follows from its neighbours.
vec3 Bumped(vec3 up) {
    vec3 bump = texture(_BumpMap, uv).xyz * 2.0 - 1.0;
    vec3 px = dFdx(fromEye), py = dFdy(fromEye);
    vec2 ux = dFdx(uv), uy = dFdy(uv);
    vec3 a = cross(py, up), b = cross(up, px);
    vec3 right = a * ux.x + b * uy.x, top = a * ux.y + b * uy.y;
    float size = inversesqrt(max(max(dot(right, right), dot(top, top)), 1e-20));
    return normalize(right * size * bump.x * _BumpScale + top * size * bump.y * _BumpScale +
                     up * bump.z);
}
#endif

#ifdef WOVEN
in vec3 own;
in mat3 ways;

// Each place has it from the side that it faces most, so that things need no coordinates for it.
void Weave(inout vec3 up, inout vec3 plain) {
    vec3 facing = abs(up * ways) * vec3(1, _WeaveOnTop, 1);
    bool isSide = facing.x > max(facing.y, facing.z), isTop = facing.y > facing.z;
    vec2 at = isSide ? own.zy : isTop ? own.xz : own.xy;
    vec3 weave = texture(_Weave, at / _WeaveWidth).xyz * 2.0;
    vec2 bump = weave.xy - 1.0;
    up = Unit(up + ways * (isSide ? vec3(0, bump.yx) : isTop ? vec3(bump.x, 0, bump.y) : vec3(bump, 0)));
    plain *= weave.z;
}
#endif

#ifdef PAINTED // by the shader that includes this one
vec4 Painted(vec4 picture);
#else
vec4 Painted(vec4 picture) { return picture; }
#endif

#ifdef GLOWING // the same
vec3 Emitted();
#elif defined(_EMISSION)
vec3 Emitted() { return ToLight(_EmissionColor.rgb) * ToLight(texture(_EmissionMap, uv).rgb); }
#endif

void main() {
    place = eye.xyz + fromEye;
    Dissolve(place, normal);
    vec4 picture = Painted(texture(_BaseMap, uv));
    float alpha = picture.a * tint.a;
#ifdef _ALPHATEST_ON
    if (alpha < _Cutoff)
        discard;
#endif
#ifdef ShadowCaster
    colour = vec4(0);
#else
    vec3 up = Unit(gl_FrontFacing ? normal : -normal);
#ifdef _NORMALMAP
    up = Bumped(up);
#endif
    vec3 plain = ToLight(picture.rgb) * tint.rgb;
#ifdef WOVEN
    Weave(up, plain);
#endif
#ifdef PERSON
    float open = 1.0;
#else
    float open = mix(1.0, texture(_OcclusionMap, uv).r, _OcclusionStrength);
#endif
    Surface s = Surface(plain, place, up, _Smoothness * _Smoothness, _Metallic, open, _Glow);
    vec3 light = Lit(s, lightUv);
    float glow = 0.0;
#if defined(_EMISSION) || defined(GLOWING)
    vec3 emitted = Emitted();
    light += emitted;
    glow = min(max(emitted.r, max(emitted.g, emitted.b)), 1.0);
#endif
    colour = vec4(Given(InFog(light, place)), _DstBlend > 0.5 ? alpha : 1.0 + glow); // see glow.glsl
    if (_DstBlend > 0.5 && _SrcBlend < 1.5) // nobody else multiplies
        colour.rgb *= alpha;
#endif
}
