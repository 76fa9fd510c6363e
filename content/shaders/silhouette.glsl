// A figure in one colour, of which only what lies below a height shows.
#include view
uniform vec4 _Color = vec4(0, 0, 0, 0);
uniform float _CutoffHeight = 1000.0;

#vertex
#include mesh
out float height;
void main() {
    vec3 place, normal;
    PlaceMesh(place, normal);
    height = place.y;
    gl_Position = toView * vec4(place, 1);
}

#fragment
#include finish
in float height;
out vec4 colour;
void main() {
    if (height > _CutoffHeight)
        discard;
    colour = vec4(Given(_Color.rgb), 1);
}
