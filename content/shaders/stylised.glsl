// Surfaces that users make: flat colours with bands of shade, like those of a drawing. Without a
// kind of bands it is lit as softly as everything else.
#keywords _CELPRIMARYMODE_SINGLE _CELPRIMARYMODE_STEPS _CELPRIMARYMODE_CURVE DR_CEL_EXTRA_ON
#keywords DR_SPECULAR_ON DR_RIM_ON DR_GRADIENT_ON DR_VERTEX_COLORS_ON DR_OUTLINE_ON
#keywords DR_ENABLE_LIGHTMAP_DIR _BUILTINSHADOW_OCCLUSION _EMISSION _ALPHATEST_ON _ALPHAPREMULTIPLY_ON
#state _SrcBlend 1
#state _DstBlend 0
#pass ShadowCaster
#pass SRPDefaultUnlit if DR_OUTLINE_ON _Cull 1
#include view
uniform vec4 _BaseColor = vec4(1, 1, 1, 1);
uniform sampler2D _BaseMap = white;
uniform vec4 _BaseMapPlace = vec4(1, 1, 0, 0);
uniform float _TextureBlendingMode = 0; // 0: multiplies the colour, 1: is added to it
uniform float _TextureImpact = 1;
uniform vec4 _EmissionColor = vec4(0, 0, 0, 1);
uniform sampler2D _EmissionMap = white;

uniform float _CelPrimaryMode = 0;
uniform vec4 _ColorDim = vec4(0.85, 0.85, 0.85, 1);
uniform vec4 _ColorDimSteps = vec4(0.85, 0.85, 0.85, 1);
uniform vec4 _ColorDimCurve = vec4(0.85, 0.85, 0.85, 1);
uniform float _SelfShadingSize = 0.5; // how much of a ball lies in its own shade
uniform float _ShadowEdgeSize = 0.05; // from there to the light
uniform float _Flatness = 1;          // 0: the light within a band fades as on a real ball
uniform float _CelNumSteps = 3;
uniform float _CelExtraEnabled = 0;
uniform vec4 _ColorDimExtra = vec4(0.75, 0.75, 0.75, 1);
uniform float _SelfShadingSizeExtra = 0.6;
uniform float _ShadowEdgeSizeExtra = 0.05;
uniform float _FlatnessExtra = 1;

uniform float _SpecularEnabled = 0;
uniform vec4 _FlatSpecularColor = vec4(0.95, 0.95, 0.95, 0.5);
uniform float _FlatSpecularSize = 0.1;
uniform float _FlatSpecularEdgeSmoothness = 0;
uniform float _RimEnabled = 0;
uniform vec4 _FlatRimColor = vec4(0.95, 0.95, 0.95, 0.5);
uniform float _FlatRimLightAlign = 0;
uniform float _FlatRimSize = 0.5;
uniform float _FlatRimEdgeSmoothness = 0.5;

uniform float _GradientEnabled = 0;
uniform vec4 _ColorGradient = vec4(0.85, 0.85, 0.85, 0.85);
uniform float _GradientCenterX = 0;
uniform float _GradientCenterY = 0;
uniform float _GradientSize = 10;
uniform float _GradientAngle = 0;
uniform float _VertexColorsEnabled = 0;

uniform float _OutlineEnabled = 0;
uniform vec4 _OutlineColor = vec4(1, 1, 1, 1);
uniform float _OutlineWidth = 1;
uniform float _OutlineScale = 1;
uniform float _OutlineDepthOffset = 0;
uniform float _CameraDistanceImpact = 0; // 0: equally wide in the picture, 1: in the world

uniform float _OverrideLightmapDir = 0;
uniform float _LightContribution = 1; // how much the light's colour counts
uniform float _LightFalloffSize = 0;
uniform float _LightmapDirectionPitch = 0;
uniform float _LightmapDirectionYaw = 0;
uniform float _BuiltinShadowMode = 1; // 0: none, 1: darker, 2: with a colour of their own
uniform float _BuiltinShadowPower = 0.7;
uniform float _BuiltinShadowSharpness = 1;
uniform vec4 _BuiltinShadowColor = vec4(0, 0, 0, 1);
uniform float _BuiltinShadowOcclusion = 0;

uniform float _Surface = 0;
uniform float _Blend = 0;
uniform float _AlphaClip = 0; // between 0 and 1: how much alpha is enough, instead of _Cutoff
uniform float _Cutoff = 0.5;
uniform float _QueueOffset = 0;
uniform float _SrcBlend;
uniform float _DstBlend;

#vertex
#include mesh
centroid out vec3 fromEye; // see surface.glsl
centroid out vec3 normal;
centroid out vec3 own;
centroid out vec2 uv;
centroid out vec2 lightUv;
centroid out vec4 tint;

void main() {
    vec3 place;
    PlaceMesh(place, normal);
    fromEye = place - eye.xyz;
    own = pointIn;
    uv = uvIn * _BaseMapPlace.xy + _BaseMapPlace.zw;
    lightUv = LightUv();
    tint = vec4(ToLight(_BaseColor.rgb), _BaseColor.a);
#ifdef DR_VERTEX_COLORS_ON
    tint *= colourIn;
#endif
    gl_Position = toView * vec4(place, 1);
#ifdef SRPDefaultUnlit
    // Away from the surface, by pixels of a picture 1000 high.
    vec4 out_ = toView * vec4(place + normal, 1);
    vec2 way = out_.xy / out_.w - gl_Position.xy / gl_Position.w;
    way = normalize(way * vec2(pictureSize.x / pictureSize.y, 1) + 0.00001);
    float wide = _OutlineWidth * _OutlineScale * 0.002;
    float w = gl_Position.w;
    gl_Position.xy += way * vec2(pictureSize.y / pictureSize.x, 1) * wide *
                      mix(w, 4.0, _CameraDistanceImpact);
    gl_Position.z += _OutlineDepthOffset * 0.1;
#endif
}

#fragment
#include finish
#include light
#include dissolve
centroid in vec3 fromEye;
centroid in vec3 normal;
centroid in vec3 own;
centroid in vec2 uv;
centroid in vec2 lightUv;
centroid in vec4 tint;
out vec4 colour;

// 0 in the shade, 1 in the light.
float Band(float facing, float size, float edge, float flat_) {
    float lit = smoothstep(0.0, max(edge, 0.001), facing * 0.5 + 0.5 - size);
    return lit * mix(clamp(facing * 0.5 + 0.5, 0.0, 1.0), 1.0, flat_);
}

vec3 Shaded(vec3 plain, float facing) {
#if defined(_CELPRIMARYMODE_SINGLE)
    plain = mix(plain * ToLight(_ColorDim.rgb), plain,
                Band(facing, _SelfShadingSize, _ShadowEdgeSize, _Flatness));
#elif defined(_CELPRIMARYMODE_STEPS)
    float steps = max(_CelNumSteps, 1.0);
    float lit = floor(clamp(facing * 0.5 + 0.5, 0.0, 0.999) * (steps + 1.0)) / steps;
    plain = mix(plain * ToLight(_ColorDimSteps.rgb), plain, lit);
#elif defined(_CELPRIMARYMODE_CURVE)
    plain = mix(plain * ToLight(_ColorDimCurve.rgb), plain, smoothstep(-1.0, 1.0, facing));
#endif
#ifdef DR_CEL_EXTRA_ON
    plain = mix(plain * ToLight(_ColorDimExtra.rgb), plain,
                Band(facing, _SelfShadingSizeExtra, _ShadowEdgeSizeExtra, _FlatnessExtra));
#endif
    return plain;
}

void main() {
    vec3 place = eye.xyz + fromEye;
    Dissolve(place, normal);
#ifdef SRPDefaultUnlit
    colour = vec4(Given(InFog(ToLight(_OutlineColor.rgb), place)), _OutlineColor.a);
    return;
#endif
    vec4 picture = texture(_BaseMap, uv);
    float alpha = picture.a * tint.a;
#ifdef _ALPHATEST_ON
    if (alpha < (_AlphaClip > 0.0 && _AlphaClip < 1.0 ? _AlphaClip : _Cutoff))
        discard;
#endif
#ifdef ShadowCaster
    colour = vec4(0);
#else
    vec3 up = Unit(gl_FrontFacing ? normal : -normal), toEye = ToEye(place);
    vec3 seen = ToLight(picture.rgb), plain = tint.rgb;
    plain = _TextureBlendingMode < 0.5 ? plain * mix(vec3(1), seen, _TextureImpact)
                                       : plain + seen * _TextureImpact;
#ifdef DR_GRADIENT_ON
    float angle = radians(_GradientAngle);
    vec2 from = own.xy - vec2(_GradientCenterX, _GradientCenterY);
    float along = dot(from, vec2(-sin(angle), cos(angle))) / max(_GradientSize, 0.001) + 0.5;
    plain = mix(ToLight(_ColorGradient.rgb), plain, clamp(along, 0.0, 1.0));
#endif

    vec3 way = sunWays[0].xyz, sun = sunColours[0].rgb;
#ifdef DR_ENABLE_LIGHTMAP_DIR
    vec2 turn = radians(vec2(_LightmapDirectionPitch, _LightmapDirectionYaw));
    way = vec3(sin(turn.x) * sin(turn.y), cos(turn.x), sin(turn.x) * cos(turn.y));
#endif
    float facing = dot(up, way);
#if defined(_CELPRIMARYMODE_SINGLE) || defined(_CELPRIMARYMODE_STEPS) || defined(_CELPRIMARYMODE_CURVE)
    plain = Shaded(plain, facing);
    float shadow = SunShadow(place, up);
    shadow = smoothstep(0.5 - 0.5 / max(_BuiltinShadowSharpness, 1.0),
                        0.5 + 0.5 / max(_BuiltinShadowSharpness, 1.0), shadow);
    if (_BuiltinShadowMode > 1.5)
        plain = mix(mix(plain, ToLight(_BuiltinShadowColor.rgb), _BuiltinShadowColor.a), plain, shadow);
    else if (_BuiltinShadowMode > 0.5)
        plain *= mix(1.0 - _BuiltinShadowPower * 0.6, 1.0, shadow);
    // All of it gets the light that falls on its top.
    vec3 lit = sun * 0.75 + LightAround(up);
    Surface s = Surface(plain, place, up, 0.0, 0.0, 1.0, 0.0);
    vec3 shine = vec3(0);
    AddLamps(s, toEye, lit, shine);
    vec3 light = plain * mix(vec3(1), lit, _LightContribution);
#else
    vec3 light = Lit(Surface(plain, place, up, 0.1, 0.0, 1.0, 0.0), lightUv);
#endif

#ifdef DR_SPECULAR_ON
    float mirrored = dot(up, normalize(way + toEye));
    float spot = 1.0 - _FlatSpecularSize * 0.4;
    spot = smoothstep(spot - _FlatSpecularEdgeSmoothness * 0.2, spot + 0.001, mirrored);
    light = mix(light, ToLight(_FlatSpecularColor.rgb), spot * _FlatSpecularColor.a);
#endif
#ifdef DR_RIM_ON
    float rim = 1.0 - dot(up, toEye) + facing * _FlatRimLightAlign * 0.5;
    float edge = 1.0 - _FlatRimSize * 0.8;
    rim = smoothstep(edge - _FlatRimEdgeSmoothness * 0.4, edge + 0.001, rim);
    light = mix(light, ToLight(_FlatRimColor.rgb), rim * _FlatRimColor.a);
#endif
    float glow = 0.0;
#ifdef _EMISSION
    vec3 emitted = ToLight(_EmissionColor.rgb) * ToLight(texture(_EmissionMap, uv).rgb);
    light += emitted;
    glow = min(max(emitted.r, max(emitted.g, emitted.b)), 1.0);
#endif
    colour = vec4(Given(InFog(light, place)), _DstBlend > 0.5 ? alpha : 1.0 + glow); // see glow.glsl
    if (_DstBlend > 0.5 && _SrcBlend < 1.5) // nobody else multiplies
        colour.rgb *= alpha;
#endif
}
