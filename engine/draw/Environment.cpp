/*
 * Works out the ambient light, reflections and fog of a scene and hands them to the shaders as
 * named values. Share is the way in: it has LookAtSky draw the sky into a small picture when that
 * is not yet done or the sky is another one, then sets the values from the chosen sources. The
 * sky's picture serves twice, for the light from above, aside and below and as the surroundings
 * that are mirrored.
 */
#include "engine/draw/Environment.h"

#include "engine/base/PerWorld.h"
#include "engine/gfx/FullPicture.h"
#include "engine/gfx/RenderTexture.h"

#include <cmath>

namespace engine {

// The light of a mild day.
Environment::Environment()
    : above(Colour::FromBytes(183, 193, 215)), aside(Colour::FromBytes(176, 172, 180)),
      below(Colour::FromBytes(166, 143, 138)) {}

Environment& Environment::Now() {
    static PerWorld<Environment> environment;
    return *environment;
}

static Vector4 Linear(Colour c, float by = 1) {
    // Negative parts become 0 before the power, which has no real result for them; 0.5 becomes
    // about 0.22.
    auto part = [by](float v) { return std::pow(std::max(v, 0.0f), 2.2f) * by; };
    return {part(c.r), part(c.g), part(c.b), 1};
}

// Outside of Environment, which scenes keep and bring back: one picture is enough for all.
static Ref<RenderTexture>& SkyPicture() {
    static PerWorld<Ref<RenderTexture>> picture;
    return *picture;
}

// Draws the sky in all directions into a small picture and adds up the light that comes from it.
void Environment::LookAtSky() {
    isFresh_ = true;
    seenSky_ = sky;
    for (Vector4& light : skyLight_)
        light = {0.2f, 0.2f, 0.2f, 1};
    if (!sky)
        return;
    int height = std::clamp(reflectionSize, 16, 1024);
    Ref<RenderTexture>& picture = SkyPicture();
    if (!picture)
        picture = Create<RenderTexture>(height * 2, height, RenderTexture::Depth::None);
    picture->Resize(height * 2, height);
    // Drawing the sky changes the target, so the present one is kept and set again after the
    // reading.
    Ref<RenderTexture> target = Graphics::Target();
    Graphics::SetTarget(picture);
    Graphics::Clear(Colour::Black);
    Graphics::Shared().Set("eye", Vector4{0, 0, 0, 1});
    Graphics::DrawCall call;
    Ref<Shader> shader = sky->GetShader();
    call.keywords = shader ? shader->KeywordBit("ALL_AROUND") | shader->KeywordBit("FINISHED") : 0;
    DrawFullPicture(*sky, call);
    std::vector<std::uint8_t> pixels = picture->Read();
    Graphics::SetTarget(target);

    // Up, around and down, each weighed by how much of it a surface that looks there sees.
    const Vector3 ways[3] = {Vector3::Up, {}, Vector3::Down};
    float sums[3] = {};
    for (Vector4& light : skyLight_)
        light = {0, 0, 0, 1};
    // A height of 256 gives steps of 8, so 32 rows of 64 pixels are added up instead of all
    // 131072.
    int step = std::max(1, height / 32);
    for (int y = 0; y < height; y += step) {
        // Rows run from straight down to straight up, and up is the sine of that angle. Its
        // cosine, area, allows for rows near the poles covering less of the sky. At up = 0.6 area
        // is 0.8, so a pixel counts 0.48 for above and 0.64 for aside.
        float up = std::sin((float(y) + 0.5f) / float(height) * Pi - Pi / 2);
        float area = std::sqrt(1 - up * up);
        for (int x = 0; x < height * 2; x += step) {
            const std::uint8_t* pixel = &pixels[(std::size_t(y) * height * 2 + x) * 4];
            Vector4 light = Linear(Colour::FromBytes(pixel[0], pixel[1], pixel[2]));
            for (int i = 0; i < 3; ++i) {
                float weight = area * (i == 1 ? area : std::max(0.0f, up * ways[i].y));
                sums[i] += weight;
                skyLight_[i].x += light.x * weight;
                skyLight_[i].y += light.y * weight;
                skyLight_[i].z += light.z * weight;
            }
        }
    }
    for (int i = 0; i < 3; ++i)
        skyLight_[i] = {skyLight_[i].x / sums[i], skyLight_[i].y / sums[i],
                        skyLight_[i].z / sums[i], 1};
}

void Environment::Share(ValueTable& values) {
    if (!isFresh_ || seenSky_ != sky)
        LookAtSky();
    const Vector4 own[] = {Linear(above), Linear(aside), Linear(below)};
    const char* names[] = {"lightAbove", "lightAside", "lightBelow"};
    for (int i = 0; i < 3; ++i) {
        Vector4 light = ambient == AmbientSource::Colours ? own[i] : Linear(flat);
        if (ambient == AmbientSource::Sky)
            light = {skyLight_[i].x * ambientIntensity, skyLight_[i].y * ambientIntensity,
                     skyLight_[i].z * ambientIntensity, 1};
        values.Set(names[i], light);
    }

    bool usesPicture = reflections == ReflectionSource::Picture && reflectedPicture;
    // LookAtSky has to come before this, as it makes the sky's picture; without any picture
    // mirroring is set to 0.
    Ref<Texture> mirrored = usesPicture ? reflectedPicture : Ref<Texture>(SkyPicture());
    values.Set("surroundings", mirrored);
    values.Set("mirroring", mirrored ? reflectionIntensity : 0);

    values.Set("shadowColour", Linear(shadowColour));
    Vector4 colour = Linear(fog.colour);
    colour.w = !fog.on ? 0.0f : fog.mode == FogMode::Linear ? 1 : 2;
    values.Set("fogColour", colour);
    // From 10 to 60 the second number is 1 / 50 = 0.02; the lower bound avoids dividing by 0 when
    // start and end meet.
    values.Set("fogRange",
               Vector4{fog.start, 1 / std::max(fog.end - fog.start, 0.001f), fog.density});
}

} // namespace engine
