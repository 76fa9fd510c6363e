// A line around things: first fills their shape in a picture beside, then draws where that is near.
#keywords FILL HIDDEN
#state _ZWrite 0
#state _ZTest 0
#state _Cull 0
#include view
uniform vec4 _BaseColor = vec4(1, 1, 1, 1);
uniform sampler2D filled;
uniform highp sampler2D depth; // of everything
uniform vec4 wide;

#vertex
#ifdef FILL
#include mesh
void main() {
    vec3 place, normal;
    PlaceMesh(place, normal);
    gl_Position = toView * vec4(place, 1);
}
#else
#include full-picture
#endif

#fragment
#ifdef FILL
out vec4 colour;
void main() {
#ifdef HIDDEN
    // Seen from the side a surface is far deeper one pixel on, and where one ends in front of another, `depth` knows
    // only one of the two.
    // Whoever stands close before the camera is drawn in dots: what shows only between them doesn't count.
    vec2 at = gl_FragCoord.xy * pictureSize.zw;
    float seen = 0.0, free = 0.0;
    for (int i = 0; i < 5; ++i) {
        vec2 way = i == 4 ? vec2(0) : i < 2 ? vec2(i * 2 - 1, 0) : vec2(0, i * 2 - 5);
        float there = texture(depth, at + way * pictureSize.zw).r;
        seen = max(seen, there);
        free += step(gl_FragCoord.z, there + 0.005);
    }
    float slope = min(fwidth(gl_FragCoord.z), 0.0003);
    if (gl_FragCoord.z > seen + 0.00002 + slope || free < 3.0)
        discard;
#endif
    colour = vec4(1);
}
#else
#include finish
in vec2 uv;
out vec4 colour;
void main() {
    float most = 0.0;
    for (int i = 0; i < 16; ++i) {
        float angle = float(i) * 0.3926991;
        vec2 way = vec2(cos(angle), sin(angle)) * wide.xy;
        most = max(most, max(texture(filled, uv + way).a, texture(filled, uv + way * 0.5).a));
    }
    float line = most * (1.0 - texture(filled, uv).a);
    if (line < 0.01)
        discard;
    colour = vec4(Given(ToLight(_BaseColor.rgb)), _BaseColor.a * line);
}
#endif
