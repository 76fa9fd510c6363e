// The flat shapes of PaintList: rounded, outlined and soft areas, pictures and glyphs, all in one
// draw call. Colours come out multiplied by their opacity.
//
// Software renderers run every branch for every pixel, so what a draw call doesn't need is left
// out, and a draw call has few pictures.
#keywords PICTURE1 PICTURE2 PICTURE3 DISTANCES BACKDROP CLIPS MASKS LIGHT
#state _SrcBlend 1
#state _DstBlend 10
#state _ZWrite 0
#state _Cull 0
uniform mat4 toView;
uniform sampler2D backdrop;
uniform sampler2D picture1;
uniform sampler2D picture2;
uniform sampler2D picture3;
uniform vec4 clipPlaces[16]; // two rows of a matrix each
uniform vec4 clipRadii[8];
uniform vec4 clipSizes[8];   // half width, half height, number of the mask's picture
uniform vec4 clipUvs[8];

#vertex
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec2 spotIn;
layout(location = 3) in vec4 colourIn;
layout(location = 4) in vec2 halfIn;
layout(location = 5) in vec4 radiiIn;
layout(location = 6) in vec2 lineIn;
layout(location = 7) in vec4 kindIn;
out vec4 uvAndSpot;
out vec4 tint;
out vec2 clipSpot;
flat out vec4 radii;
flat out vec4 halfAndLine;
flat out ivec4 kind;

void main() {
    gl_Position = toView * vec4(place, 1);
    kind = ivec4(kindIn + 0.5);
    uvAndSpot = vec4(uvIn, spotIn);
    if (kind.y == 2) // the backdrop lies where it is seen
        uvAndSpot.xy = gl_Position.xy / gl_Position.w * 0.5 + 0.5;
    tint = vec4(colourIn.rgb * colourIn.a, colourIn.a);
    radii = radiiIn;
    halfAndLine = vec4(halfIn, lineIn);
    clipSpot = vec2(0);
    if (kind.z > 0)
        clipSpot = vec2(dot(clipPlaces[kind.z * 2 - 2], vec4(place, 1)),
                        dot(clipPlaces[kind.z * 2 - 1], vec4(place, 1)));
}

#fragment
in vec4 uvAndSpot;
in vec4 tint;
in vec2 clipSpot;
flat in vec4 radii;
flat in vec4 halfAndLine;
flat in ivec4 kind;
out vec4 colour;

vec4 Picture(int slot, vec2 uv) {
    switch (slot) {
#ifdef PICTURE1
    case 1: return texture(picture1, uv);
#endif
#ifdef PICTURE2
    case 2: return texture(picture2, uv);
#endif
#ifdef PICTURE3
    case 3: return texture(picture3, uv);
#endif
    default: return vec4(1);
    }
}

// How far outside of a rounded rectangle a spot is. Radii: top left, top right, bottom right,
// bottom left.
float Outside(vec2 spot, vec2 halfSize, vec4 radii) {
    vec2 side = spot.x > 0.0 ? radii.yz : radii.xw;
    float radius = spot.y > 0.0 ? side.x : side.y;
    vec2 over = abs(spot) - halfSize + radius;
    return min(max(over.x, over.y), 0.0) + length(max(over, 0.0)) - radius;
}

void main() {
    vec2 uv = uvAndSpot.xy, spot = uvAndSpot.zw;
    vec4 picture = Picture(kind.x, uv);
#ifdef BACKDROP
    if (kind.y == 2)
        picture = texture(backdrop, uv);
#endif
    float pixel = length(dFdx(spot));
    float outside = Outside(spot, halfAndLine.xy, radii);
#ifdef DISTANCES
    if (kind.y == 1) { // the picture holds distances
        outside = (0.5 - picture.a) * halfAndLine.x - halfAndLine.y;
        picture = vec4(1);
    }
#endif
    float line = halfAndLine.z, soft = halfAndLine.w;
    if (line > 0.0)
        outside = abs(outside + line * 0.5) - line * 0.5;
    float cover = clamp(0.5 - outside / max(pixel, soft), 0.0, 1.0);
    if (soft > 0.0) // close to the curve of a Gaussian blur
        cover = cover * cover * cover * (cover * (cover * 6.0 - 15.0) + 10.0);

#ifdef CLIPS
    if (kind.z > 0) {
        vec4 size = clipSizes[kind.z - 1];
        float over = Outside(clipSpot, size.xy, clipRadii[kind.z - 1]);
        cover *= clamp(0.5 - over / length(dFdx(clipSpot)), 0.0, 1.0);
#ifdef MASKS
        if (size.z > 0.0) {
            vec4 part = clipUvs[kind.z - 1];
            cover *= Picture(int(size.z), part.xy + part.zw * (clipSpot / size.xy * 0.5 + 0.5)).a;
        }
#endif
    }
#endif
    if (kind.w == 0)
        picture.rgb *= picture.a;
    colour = tint * picture * cover;
#ifdef LIGHT // becomes the same colour again in the end; see finish.glsl
    vec3 light = pow(colour.rgb / max(colour.a, 0.001), vec3(2.2));
    vec3 over = 1.0 - max(light - 0.7, vec3(0)) / 0.3;
    colour.rgb = (min(light, vec3(0.7)) - 0.3 * log(max(over, vec3(0.03)))) * colour.a;
#endif
}
