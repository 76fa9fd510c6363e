// Shows a picture as it is, whatever the light: screens, signs.
#include view
uniform vec4 _BaseColor = vec4(1, 1, 1, 1);
uniform sampler2D _BaseMap = white;
uniform vec4 _BaseMapPlace = vec4(1, 1, 0, 0);

#vertex
#include mesh
out vec2 uv;
void main() {
    vec3 place, normal;
    PlaceMesh(place, normal);
    uv = uvIn * _BaseMapPlace.xy + _BaseMapPlace.zw;
    gl_Position = toView * vec4(place, 1);
}

#fragment
#include finish
in vec2 uv;
out vec4 colour;
void main() { colour = vec4(Given(ToLight(texture(_BaseMap, uv).rgb) * ToLight(_BaseColor.rgb)), 1); }
