/*
 * Chooses the lights that matter to a view and packs them for the shaders. Begin comes first: it
 * sorts the suns, picks the lamps and gives layers with the same lights one common set. Describe
 * then hands out the suns of a set, Write puts the lamps and their shadow squares into the
 * numbers, and Share, after Write, tells where they are and sends the grid. A lamp's index in
 * lamps_ is its bit in the sets and in the grid and its place among the rows, so their order must
 * hold after Begin.
 */
#include "engine/draw/ViewLights.h"

#include "engine/draw/DrawNumbers.h"
#include "engine/draw/LampShadows.h"
#include "engine/draw/Light.h"
#include "engine/draw/Quality.h"
#include "engine/scene/Node.h"

#include <algorithm>

namespace engine {

// A set keeps its lamps in 32 bits, and a point of the grid has four bytes, so more lamps would
// need wider masks in both.
constexpr int MostLamps = 32, MostSuns = 4, GridSide = 32; // as in light.glsl

// Colours are as people see them; light adds up in equal steps.
static Vector4 LightOf(const Light& light) {
    auto linear = [](float c) {
        // A cubic close to the sRGB curve: 0.5 becomes about 0.215, while 0 and 1 stay.
        return c * (c * (c * 0.305306011f + 0.682171111f) + 0.012522878f);
    };
    const Colour& c = light.colour;
    return {linear(c.r) * light.intensity, linear(c.g) * light.intensity,
            linear(c.b) * light.intensity, 0};
}

static float Brightness(const Light& light) {
    Vector4 c = LightOf(light);
    return c.x * 0.2f + c.y * 0.7f + c.z * 0.1f;
}

// Keeps pointers to the lights, which must live until the view's values have been written.
void ViewLights::Begin(const DrawView& view, const std::vector<Light*>& lights) {
    view_ = view;
    suns_.clear();
    lamps_.clear();
    for (const Light* light : lights) {
        if (Brightness(*light) <= 0)
            continue;
        float range = light->range;
        if (light->kind == LightKind::Directional)
            suns_.push_back(light);
        else if (range > 0 && view.Sees(light->ThisNode().Position(), {range, range, range}))
            lamps_.push_back(light);
    }
    // Suns with shadows come first, then brighter ones. The id settles ties, so that the order
    // doesn't change from frame to frame.
    std::ranges::sort(suns_, std::greater(), [](const Light* sun) {
        return std::tuple(sun->shadows != LightShadows::None, Brightness(*sun), sun->Id());
    });
    shadowSun_ = !suns_.empty() && suns_[0]->shadows != LightShadows::None ? suns_[0] : nullptr;

    auto most = std::size_t(std::clamp(Quality::Now().lamps, 0, MostLamps));
    if (lamps_.size() > most) {
        // Those that make the largest spots in the picture.
        std::ranges::sort(lamps_, std::greater(), [&](const Light* lamp) {
            float distance = (lamp->ThisNode().Position() - view.eye).Length();
            // Brightness 1 and range 5 count 0.25 from 20 away. Within its range a lamp counts
            // with its full brightness, which also keeps the divisor above zero.
            return std::pair(Brightness(*lamp) * lamp->range / std::max(distance, lamp->range),
                             lamp->Id());
        });
        lamps_.resize(most);
    }

    sets_.clear();
    for (int layer = 0; layer < 32; ++layer) {
        Set set;
        // The sorted order carries over, so a shadow-casting sun isn't pushed out by one without
        // shadows.
        for (const Light* sun : suns_)
            if (sun->layers >> layer & 1 && set.suns.size() < MostSuns)
                set.suns.push_back(sun);
        for (std::size_t i = 0; i < lamps_.size(); ++i)
            if (lamps_[i]->layers >> layer & 1)
                set.lamps |= 1u << i;
        auto known = std::find(sets_.begin(), sets_.end(), set);
        // If the set is new, this is the index at which it is added just below.
        setOfLayer_[layer] = int(known - sets_.begin());
        if (known == sets_.end())
            sets_.push_back(std::move(set));
    }
}

// Points from the scene towards the sun. A sun that fills ignores its own node and moves with the
// camera, a little to the right of the eye and above it.
Vector3 ViewLights::WayTo(const Light& sun) const {
    constexpr float Aside = 0.35f, Above = 0.3f; // straight from the eye, faces would look flat
    return sun.fills ? (view_.right * Aside + view_.up * Above - view_.forward).Normalised()
                     : -sun.ThisNode().Forward();
}

// Takes away from a fill light what the other suns already give from its side, so that the two
// don't add up to too much.
Vector4 ViewLights::Missing(const Set& set, const Light& fill) const {
    Vector4 left = LightOf(fill);
    for (const Light* sun : set.suns) {
        if (sun->fills)
            continue;
        constexpr float Wrap = 0.18f; // as in light.glsl
        // From the same direction this is 1, at right angles about 0.15, and from behind 0.
        float reaches = std::max(0.0f, Vector3::Dot(WayTo(*sun), WayTo(fill)) + Wrap) / (1 + Wrap);
        if (sun->shadows != LightShadows::None)
            reaches /= 2; // what it lights may stand in a shadow
        Vector4 light = LightOf(*sun);
        // A fill of 0.5 and a shadow-casting sun of 0.3 from the same direction leave 0.35.
        left = {std::max(left.x - light.x * reaches, 0.0f),
                std::max(left.y - light.y * reaches, 0.0f),
                std::max(left.z - light.z * reaches, 0.0f), 0};
    }
    return left;
}

void ViewLights::Describe(int number, ValueTable& values) const {
    const Set& set = sets_[number];
    // The lists keep their full length however few suns there are. The w of a way is the shadow
    // strength, and 0 for suns other than the one that has the shadow map.
    std::vector<Vector4> ways(MostSuns), colours(MostSuns);
    for (std::size_t i = 0; i < set.suns.size(); ++i) {
        const Light& sun = *set.suns[i];
        Vector3 way = WayTo(sun);
        ways[i] = {way.x, way.y, way.z, &sun == shadowSun_ ? shadowSun_->shadowStrength : 0};
        colours[i] = sun.fills ? Missing(set, sun) : LightOf(sun);
    }
    values.Set("sunWays", std::move(ways));
    values.Set("sunColours", std::move(colours));
    // Split into bytes, since a float can't hold all whole numbers of 32 bits exactly.
    values.Set("ownLamps", Vector4{float(set.lamps & 255), float(set.lamps >> 8 & 255),
                                   float(set.lamps >> 16 & 255), float(set.lamps >> 24)});
}

void ViewLights::Write(DrawNumbers& numbers, const LampShadows& shadows) {
    if (lamps_.empty())
        return;
    // Four rows for each lamp, then four for each shadow square.
    lampsAt_ = numbers.Add(lamps_.size() * 4 + std::size_t(shadows.SquareCount()) * 4);
    Vector4* row = numbers.At(lampsAt_);
    for (std::size_t i = 0; i < lamps_.size(); ++i, row += 4) {
        const Light& lamp = *lamps_[i];
        Vector3 place = lamp.ThisNode().Position(), way = lamp.ThisNode().Forward();
        bool isSpot = lamp.kind == LightKind::Spot;
        auto cosine = [&](float angle) {
            // Takes half of the full angle: 60 degrees give 0.866. Lamps without a cone get -2,
            // which is below any cosine, so no direction lies outside.
            return isSpot ? std::cos(std::clamp(angle, 0.0f, 179.0f) / 2 * DegreesToRadians) : -2;
        };
        float outer = cosine(lamp.outerAngle);
        // Stays a little above the outer cosine, so that the division for row[1].w never meets
        // zero, even when both angles are equal.
        float inner = std::max(cosine(std::min(lamp.innerAngle, lamp.outerAngle)), outer + 0.001f);
        // Half the cone's width at distance 1; the limit of 170 degrees keeps the tangent from
        // growing without bound.
        float half =
            isSpot ? std::tan(std::min(lamp.outerAngle, 170.0f) / 2 * DegreesToRadians) : 1;
        row[0] = {place.x, place.y, place.z, lamp.range};
        row[1] = LightOf(lamp);
        row[1].w = 1 / (inner - outer);
        row[2] = {way.x, way.y, way.z, outer};
        row[3] = {float(shadows.SquareOf(i)), lamp.shadowStrength,
                  half * 8 / float(std::max(Quality::Now().shadowSize, 256)), isSpot ? 0.0f : 1.0f};
    }
    // With 3 lamps from row 100 on, the squares begin at 112.
    squaresAt_ = lampsAt_ + int(lamps_.size()) * 4;
    for (int i = 0; i < shadows.SquareCount(); ++i)
        for (int column = 0; column < 4; ++column, ++row) {
            const float* m = shadows.ToSquare(i).m + column * 4;
            *row = {m[0], m[1], m[2], m[3]};
        }
}

void ViewLights::Share(ValueTable& values) {
    if (lamps_.empty())
        return;
    values.Set("lampsAt", float(lampsAt_));
    values.Set("squaresAt", float(squaresAt_));
    if (!grid_)
        grid_ = Create<Texture>(TextureInfo{
            .width = GridSide, .height = GridSide, .filter = TextureInfo::Filter::Nearest});
    grid_->Update(0, 0, GridSide, GridSide, Grid());
    values.Set("lampGrid", grid_);
}

// The picture in squares: which lamps may light something in each, a bit for each lamp.
std::vector<std::uint8_t> ViewLights::Grid() const {
    // Lamp 10 is bit 2 of byte 1 in a square's four bytes.
    std::vector<std::uint8_t> grid(GridSide * GridSide * 4);
    for (std::size_t lamp = 0; lamp < lamps_.size(); ++lamp) {
        Vector3 centre = lamps_[lamp]->ThisNode().Position();
        float range = lamps_[lamp]->range;
        // The whole picture, which stays the answer for lamps near the eye or behind it.
        Vector2 low{-1, -1}, high{1, 1};
        // While the eye is far enough away, the corners of a box around it frame what it lights.
        if (Vector3::Dot(centre - view_.eye, view_.forward) > range * 1.8f) {
            // Starts the wrong way round, so that the first corner sets both limits.
            low = {1, 1}, high = {-1, -1};
            for (int corner = 0; corner < 8; ++corner) {
                Vector3 seen = view_.toView.Project(centre + Vector3{corner & 1 ? range : -range,
                                                                     corner & 2 ? range : -range,
                                                                     corner & 4 ? range : -range});
                low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
                high = {std::max(high.x, seen.x), std::max(high.y, seen.y)};
            }
        }
        auto square = [](float place) {
            // From -1 to 1 into 0 to 31: the middle, 0, falls into square 16, and what lies
            // outside the picture goes to its border.
            return std::clamp(int((place * 0.5f + 0.5f) * GridSide), 0, GridSide - 1);
        };
        for (int y = square(low.y); y <= square(high.y); ++y)
            for (int x = square(low.x); x <= square(high.x); ++x)
                grid[(y * GridSide + x) * 4 + lamp / 8] |= 1 << lamp % 8;
    }
    return grid;
}

} // namespace engine
