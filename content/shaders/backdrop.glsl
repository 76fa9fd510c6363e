// A sky that is one picture over the whole screen, and fades to the next one.
#keywords ALL_AROUND
#state _ZWrite 0
#state _Cull 0
#include view
uniform sampler2D _MainTex = white;
uniform sampler2D _NextTex = white;
uniform float _Part = 0;                // of the next one
uniform vec4 _Shown = vec4(1, 1, 0, 0); // how much of the picture's width and height

#vertex
layout(location = 0) in vec2 corner;
out vec2 uv;
void main() {
    gl_Position = vec4(corner, 0.999999, 1);
    uv = corner * _Shown.xy * 0.5 + 0.5;
}

#fragment
#include finish
in vec2 uv;
out vec4 colour;
void main() {
    vec3 before = texture(_MainTex, uv).rgb, next = texture(_NextTex, uv).rgb;
    colour = vec4(Given(ToLight(mix(before, next, _Part))), 1);
}
