// A sky from a picture of all directions, twice as wide as high.
#keywords ALL_AROUND
#state _ZWrite 0
#state _Cull 0
#include view
uniform mat4 fromView;
uniform sampler2D _Tex = white;
uniform vec4 _Tint = vec4(1, 1, 1, 1);
uniform float _Exposure = 1;
uniform float _Rotation = 0; // degrees

#vertex
#define VERTEX
#include sky-directions

#fragment
#include finish
#include sky-directions
out vec4 colour;
void main() {
    vec3 way = SkyDirection();
    vec2 uv = vec2(atan(way.x, way.z) * 0.15915494 + 0.5 + _Rotation / 360.0,
                   asin(clamp(way.y, -1.0, 1.0)) * 0.31830989 + 0.5);
    vec3 light = ToLight(textureLod(_Tex, uv, 0.0).rgb) * ToLight(_Tint.rgb) * _Exposure;
    colour = vec4(Given(light), 1);
}
