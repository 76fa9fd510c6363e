/*
 * Paints twelve drops at fixed places in the area, as a function of part_ alone. The owner moves
 * time on through SetPart; Draw works out for each drop how large it is and how far it has run,
 * and AddDrop builds it from rounded rectangles. Nothing else is kept between frames, so the parts
 * may come in any order.
 */
#include "games/werewolf/staging/Splash.h"

#include "engine/gfx/Paint.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Theme.h"

DESCRIBE(Splash, Visual)

void Splash::SetPart(float part) {
    part_ = part;
    SetDirty();
}

// A round one with a bumpy edge, with runs below it and a light on it.
void Splash::AddDrop(engine::Paint& paint, Vector2 at, float size, float runs) const {
    const auto& colours = engine::Theme::Current().colours;
    auto add = [&](Vector2 middle, float wide, float high, ::Colour colour) {
        paint.Add({.area = {middle.x - wide / 2, middle.y - high / 2, wide, high},
                   .colour = colour,
                   .radii = std::min(wide, high) / 2});
    };
    const ::Colour colour = colours["accent"];
    add(at, size, size, colour);
    constexpr int bumps = 9;
    for (int i = 0; i < bumps; ++i) {
        const float angle = float(i) * 2 * std::numbers::pi_v<float> / bumps + at.x;
        // The place and number stand in for chance, so a drop keeps its outline from frame to
        // frame. With part 0 a bump is 0.2 of the size wide, with 1 it is 0.36.
        const float part = 0.5f + 0.5f * std::sin(float(i * i) + at.y); // 0 to 1
        const float wide = size * (0.2f + 0.16f * part);
        add(at + Vector2(std::cos(angle), std::sin(angle)) * (size * (0.44f + 0.14f * part)), wide,
            wide, colour);
    }
    // The middle moves by half the run and the height grows by all of it, so one end stays level
    // with the drop and the other travels.
    for (auto [aside, part] : {Vector2(-0.34f, 0.5f), Vector2(0.02f, 1), Vector2(0.3f, 0.7f)})
        add(at + Vector2(size * aside, -runs * part / 2), size * 0.15f, size + runs * part, colour);
    add(at + Vector2(-size, size) * 0.2f, size * 0.2f, size * 0.14f,
        ::Colour::White.WithAlpha(0.6f));
}

void Splash::Draw(engine::Paint& paint) {
    struct Drop {
        float x, y, size; // in parts of the area, and of its height
        float comes, runs;
    };
    static constexpr Drop drops[] = {
        {0.47f, 0.6f, 0.2f, 0, 0.16f},       {0.36f, 0.74f, 0.09f, 0.03f, 0.24f},
        {0.6f, 0.72f, 0.13f, 0.02f, 0.2f},   {0.41f, 0.4f, 0.06f, 0.05f, 0.1f},
        {0.57f, 0.44f, 0.05f, 0.06f, 0.14f}, {0.25f, 0.82f, 0.1f, 0.08f, 0.2f},
        {0.75f, 0.56f, 0.1f, 0.09f, 0.22f},  {0.3f, 0.5f, 0.05f, 0.1f, 0.08f},
        {0.69f, 0.86f, 0.06f, 0.1f, 0.2f},   {0.17f, 0.56f, 0.04f, 0.13f, 0.08f},
        {0.85f, 0.76f, 0.05f, 0.14f, 0.1f},  {0.52f, 0.88f, 0.05f, 0.12f, 0.14f}};
    const Rect area = Area();
    for (const Drop& drop : drops) {
        const float age = part_ - drop.comes;
        // A drop goes as long before the end as it came after the start: 0.1 lives from 0.1 to
        // 0.9.
        const float left = 1 - part_ - drop.comes;
        if (age <= 0 || left <= 0)
            continue;
        // OutBack overshoots, so a drop swells past its size before settling.
        const float grown = engine::Eased(engine::Ease::OutBack, std::min(age / 0.1f, 1.f)) *
                            engine::Eased(engine::Ease::OutBack, std::min(left / 0.14f, 1.f));
        const float ran = engine::Eased(engine::Ease::InOutSine, std::min(age * 1.4f, 1.f));
        AddDrop(paint, {area.x + area.width * drop.x, area.y + area.height * drop.y},
                area.height * drop.size * grown, area.height * drop.runs * ran * grown);
    }
}
