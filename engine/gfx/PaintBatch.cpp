/*
 * Gathers the textures and clips of neighbouring paints under small numbers, so that one call can
 * draw all their quads. During a layout, Suits weighs whether another paint is worth taking in and
 * Join gives it its numbers. Finish then turns what was gathered into shader values and picks a
 * material, which Draw needs; Draw adds the values that can differ from frame to frame.
 */
#include "engine/gfx/PaintBatch.h"

#include "engine/base/PerWorld.h"
#include "engine/gfx/BlurredTarget.h"
#include "engine/gfx/Graphics.h"

#include <algorithm>
#include <array>
#include <map>

namespace engine {

namespace {

// A clip's mask takes one of the texture places too. More textures would also need names in
// Pictures and keywords in MaterialFor and Finish.
constexpr std::size_t MostTextures = 3, MostClips = 8; // as in paint.glsl

const std::array<ValueName, MostTextures>& Pictures() {
    static const std::array<ValueName, MostTextures> names{"picture1", "picture2", "picture3"};
    return names;
}

Ref<Texture> Transparent() {
    static PerWorld<Ref<Texture>> texture;
    if (!*texture)
        *texture = Create<Texture>();
    return *texture;
}

// Appends `wanted` if it is new. Numbers are places plus one, which leaves 0 to mean none. A full
// list still finds what it already holds.
template <class T>
std::optional<std::uint8_t> NumberIn(std::vector<T>& list, const T& wanted, std::size_t most) {
    auto place = std::find(list.begin(), list.end(), wanted);
    if (place == list.end()) {
        if (list.size() == most)
            return std::nullopt;
        place = list.insert(place, wanted);
    }
    return std::uint8_t(place - list.begin() + 1);
}

// One for each set of keywords.
Ref<Material> MaterialFor(const std::array<bool, 7>& needs) {
    static PerWorld<std::map<std::array<bool, 7>, Ref<Material>>> materials;
    // Batches with equal needs share a material, so what differs between them goes into their own
    // values_. The order here has to match the list that Finish passes.
    constexpr std::array<const char*, 7> keywords{"PICTURE1", "PICTURE2", "PICTURE3", "DISTANCES",
                                                  "BACKDROP", "CLIPS",    "MASKS"};
    Ref<Material>& material = (*materials)[needs];
    if (!material) {
        material = Create<Material>("paint");
        for (std::size_t i = 0; i < needs.size(); ++i)
            material->SetKeyword(keywords[i], needs[i]);
    }
    return material;
}

} // namespace

// What a million pixels cost, in milliseconds of one core where the processor draws.
float PaintBatch::Price(std::size_t textures, bool clips, bool masks) const {
    constexpr float Plain = 6, Sample = 4, Clip = 4;
    return Plain + Sample * textures * (masks ? 2 : 1) + Clip * clips + Sample * (backdropBlur > 0);
}

bool PaintBatch::Suits(const PaintNeeds& needs) const {
    constexpr float Call = 2; // the price of another draw call
    std::size_t textures = textures_.size();
    for (const Ref<Texture>& texture : needs.textures)
        textures += std::find(textures_.begin(), textures_.end(), texture) == textures_.end();
    bool clips = needs.clip && needs.clip->shaped, masks = clips && needs.clip->mask;
    float together = Price(textures, clips || !clips_.empty(), masks || masks_);
    float apart = pixels_ * Price(textures_.size(), !clips_.empty(), masks_) +
                  needs.pixels * Price(needs.textures.size(), clips, masks);
    // 400,000 plain pixels here and 1,000,000 with one texture cost 14 together and 2.4 + 10
    // apart: 1.6 more is less than Call, so they join. From 1,000,000 plain pixels it is 20
    // against 16, and another call is cheaper.
    return ((pixels_ + needs.pixels) * together - apart) / 1e6f < Call;
}

std::optional<std::uint8_t> PaintBatch::Join(const PaintNeeds& needs,
                                             std::vector<std::uint8_t>& numbers) {
    numbers.clear();
    // Textures come before the clip, so a mask that is also one of them shares its number. When
    // room runs out, what was added stays, and numbers given earlier keep their meaning.
    for (const Ref<Texture>& texture : needs.textures) {
        auto number = NumberOf(texture);
        if (!number)
            return std::nullopt;
        numbers.push_back(*number);
    }
    pixels_ += needs.pixels;
    distances_ |= needs.distances;
    return NumberOf(needs.clip);
}

std::optional<std::uint8_t> PaintBatch::NumberOf(const Ref<Texture>& texture) {
    return NumberIn(textures_, texture, MostTextures);
}

std::optional<std::uint8_t> PaintBatch::NumberOf(const PaintClipRef& clip) {
    if (!clip || !clip->shaped) // square ones have cut the shapes already
        return 0;
    // The mask gets its number before the clip is listed, so Finish finds one for each listed clip
    // that has a mask.
    if (clip->mask && !NumberOf(clip->mask))
        return std::nullopt;
    masks_ |= bool(clip->mask);
    return NumberIn(clips_, clip, MostClips);
}

void PaintBatch::Finish() {
    values_ = {};
    for (std::size_t i = 0; i < textures_.size(); ++i)
        values_.Set(Pictures()[i], textures_[i]);

    std::vector<Vector4> places, radii, sizes, uvs;
    for (const PaintClipRef& clip : clips_) {
        // The matrix stores columns, so these are its first two rows: x in the area is m[0] x +
        // m[4] y + m[8] z + m[12]. The area is flat and needs no third.
        const float* m = clip->toArea.m;
        places.push_back({m[0], m[4], m[8], m[12]});
        places.push_back({m[1], m[5], m[9], m[13]});
        const Radii& r = clip->radii;
        radii.push_back({r.topLeft, r.topRight, r.bottomRight, r.bottomLeft});
        sizes.push_back(
            {clip->half.x, clip->half.y, clip->mask ? float(*NumberOf(clip->mask)) : 0.0f, 0});
        uvs.push_back({clip->uv.x, clip->uv.y, clip->uv.width, clip->uv.height});
    }
    if (!clips_.empty()) {
        values_.Set("clipPlaces", places);
        values_.Set("clipRadii", radii);
        values_.Set("clipSizes", sizes);
        values_.Set("clipUvs", uvs);
    }
    material_ = MaterialFor({textures_.size() > 0, textures_.size() > 1, textures_.size() > 2,
                             distances_, backdropBlur > 0, !clips_.empty(), masks_});
}

void PaintBatch::Draw(const MeshBuffer& mesh, const Matrix4& toView, bool testsDepth,
                      bool inLight) {
    static const ValueName toViewName("toView"), backdrop("backdrop"), tests("_ZTest");
    for (std::size_t i = 0; i < textures_.size(); ++i)
        if (!textures_[i]) // gone since: leaves a hole rather than a white patch
            values_.Set(Pictures()[i], Transparent());
    values_.Set(toViewName, toView);
    values_.Set(tests, float(testsDepth));
    if (backdropBlur > 0)
        values_.Set(backdrop, BlurredTarget(backdropBlur));
    Ref<Shader> shader = material_->GetShader();
    // A quad has six indices: first 10 and count 3 draw the indices 60 to 77.
    Graphics::Draw(mesh, *material_,
                   {.own = &values_,
                    .first = first * 6,
                    .count = count * 6,
                    .keywords = inLight && shader ? shader->KeywordBit("LIGHT") : 0});
}

} // namespace engine
