// Blurs a picture along one direction; two passes make the whole blur.
#state _SrcBlend 1
#state _DstBlend 0
#state _ZWrite 0
#state _ZTest 0
#state _Cull 0
uniform sampler2D picture = white;
uniform vec2 step;
uniform float spread = 2;

#vertex
#include full-picture

#fragment
in vec2 uv;
out vec4 colour;

void main() {
    vec4 sum = texture(picture, uv);
    float weights = 1.0;
    // Each sample lies between two pixels and so takes both.
    for (int i = 0; i < 6; ++i) {
        float a = float(2 * i + 1), b = a + 1.0;
        float first = exp(-a * a / (2.0 * spread * spread));
        float second = exp(-b * b / (2.0 * spread * spread));
        float weight = first + second;
        vec2 away = step * (a * first + b * second) / max(weight, 1e-6);
        sum += weight * (texture(picture, uv + away) + texture(picture, uv - away));
        weights += 2.0 * weight;
    }
    colour = sum / weights;
}
