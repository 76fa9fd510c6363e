// Particles and trails: small pictures, or soft dots and bands, with light of their own.
#keywords DOT BAND LIT
#state _SrcBlend 5
#state _DstBlend 10
#state _ZWrite 0
#state _Cull 0
#include view
uniform vec4 _BaseColor = vec4(1, 1, 1, 1);
uniform sampler2D _BaseMap = white;
uniform float _Brightness = 1;

#vertex
#include mesh
out vec2 uv;
out vec3 place;
out vec4 tint;
void main() {
    vec3 normal;
    PlaceMesh(place, normal);
    uv = uvIn;
    tint = vec4(ToLight(_BaseColor.rgb * colourIn.rgb) * _Brightness, _BaseColor.a * colourIn.a);
#ifdef LIT
    tint.rgb *= lightAbove.rgb + lightAside.rgb;
#endif
    gl_Position = toView * vec4(place, 1);
}

#fragment
#include finish
in vec2 uv;
in vec3 place;
in vec4 tint;
out vec4 colour;
void main() {
    colour = tint;
#if defined(DOT)
    colour.a *= 1.0 - smoothstep(0.5, 1.0, length(uv * 2.0 - 1.0));
#elif defined(BAND)
    colour.a *= 1.0 - smoothstep(0.4, 1.0, abs(uv.y * 2.0 - 1.0));
#else
    vec4 picture = texture(_BaseMap, uv);
    colour *= vec4(ToLight(picture.rgb), picture.a);
#endif
    float away = distance(place, eye.xyz);
    if (fogColour.w > 0.5 && fogColour.w < 1.5)
        colour.rgb = mix(colour.rgb, fogColour.rgb, clamp((away - fogRange.x) * fogRange.y, 0.0, 1.0));
    colour.rgb = Given(colour.rgb);
}
