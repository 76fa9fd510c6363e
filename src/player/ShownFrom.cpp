#include "player/ShownFrom.h"

#include "engine/draw/Renderer.h"

#include <algorithm>

// 0 up to `from`, then softly up to 1 at `to`.
static float Between(float value, float from, float to) {
    float part = std::clamp((value - from) / (to - from), 0.f, 1.f);
    return part * part * (3 - 2 * part);
}

float ShownFrom(Vector3 feet, Vector3 camera, std::optional<Vector3> watched) {
    constexpr float Radius = 0.45f, Height = 1.9f; // with hair and hat
    auto apart = [&](Vector3 place) {              // from their middle line
        Vector3 way = place - feet;
        way.y = std::max({way.y - (Height - Radius), -way.y, 0.f});
        return way.Length();
    };
    constexpr float Ghost = 0.25f; // one still sees who is there
    const float near = apart(camera);
    if (!watched)
        return Between(near, Radius, 0.6f) * std::max(2 * Ghost, Between(near, 0.5f, 2));
    Vector3 way = *watched - camera, to = feet - camera;
    float length = std::max(Vector2(way.x, way.z).Length(), 0.01f);
    const float ahead = (way.x * to.x + way.z * to.z) / length;
    // From nearer, a head alone is a third as high as the picture. Whoever hugs the watched one belongs to it.
    const float large = std::clamp(length * 0.65f, 2.f, 2.6f);
    constexpr float Edge = 0.6f; // where the picture stretches it
    const float shown = Between(std::clamp(ahead, near * Edge, near), large, large + 0.1f);
    float part = std::clamp(ahead / length, 0.f, 1.f);
    float aside = Between(apart(camera + way * part), Radius, 0.9f);
    // Near the watched one they hide nobody.
    float beside = Between(length * part, length - 1.4f, length - 0.7f);
    return std::min(shown, std::max({Ghost, aside, beside}));
}

void SetShown(const Node& node, float shown) {
    for (const auto& renderer : node.GetAllBelow<engine::Renderer>(Inactive::Include))
        renderer->SetShown(shown);
}
