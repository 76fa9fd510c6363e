#include "components/boards/drawing/MoxColorPick.h"

#include "components/boards/drawing/MoxColorPickClick.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"

#include <algorithm>
#include <cmath>

DESCRIBE(MoxColorPick, Behaviour,
         FIELDS(Saturation, Hue, Paint, Point_Stauration, Point_Hue, sWidth, sHeight))

// -- Colours -----------------------------------------------------------------------------------------------

Colour MoxColorPick::GetSaturation(Colour colour, float x, float y) {
    auto mix = [&](float part) { return (part + (1 - x) * (1 - part)) * (1 - y); };
    return {mix(colour.r), mix(colour.g), mix(colour.b), 1};
}

Colour MoxColorPick::GetHue(float y) {
    // How far it is from each colour's place, where 0 and 1 are the same.
    auto part = [&](float place) {
        float away = std::abs(std::clamp(y, 0.f, 1.f) - place);
        return std::clamp(2 - 6 * std::min(away, 1 - away), 0.f, 1.f);
    };
    return {part(0), part(2 / 3.f), part(1 / 3.f), 1};
}

static Colour InBytes(Colour colour) {
    auto round = [](float part) { return unsigned(std::lround(255 * part)); };
    return Colour::FromBytes(round(colour.r), round(colour.g), round(colour.b));
}

// `colour` says what stands at a pixel, counted from the lower left corner.
static Ref<engine::Texture> Painted(int width, int height,
                                    const std::function<Colour(int x, int row)>& colour) {
    engine::Image image(width, height);
    for (int row = 0; row < height; ++row)
        for (int x = 0; x < width; ++x) {
            const Colour c = colour(x, row);
            const float parts[] = {c.r, c.g, c.b, c.a};
            for (int i = 0; i < 4; ++i)
                image.At(x, height - 1 - row)[i] = std::uint8_t(std::lround(255 * parts[i]));
        }
    return engine::MakeTexture(image);
}

// -- The two surfaces --------------------------------------------------------------------------------------

void MoxColorPick::Created() {
    auto square = Saturation->ThisNode().GetOrAdd<MoxColorPickClick>();
    square->Click.Add({this, [=, this] { OnStaurationClick(square); }});
    auto strip = Hue->ThisNode().GetOrAdd<MoxColorPickClick>();
    strip->Click.Add({this, [=, this] { OnHueClick(strip); }});
    UpdateStauration();
    UpdateHue();
}

// The strip begins with red, at its top.
void MoxColorPick::FirstRun() {
    Point_Hue->Rectangle().SetAnchoredPosition({0, Hue->ThisNode().Rectangle().Height() / 2});
    UpdateColor();
}

void MoxColorPick::Destroyed() {
    Destroy(Saturation_Sprite);
    Destroy(Hue_Sprite);
}

void MoxColorPick::UpdateStauration() {
    const int width = std::clamp(int(sWidth), 1, 1024), height = std::clamp(int(sHeight), 1, 1024);
    auto before = std::exchange(
        Saturation_Sprite, Painted(width, height, [&](int x, int row) {
            return GetSaturation(currentHue, float(x) / width, float(height - row) / height);
        }));
    Saturation->SetTexture(Saturation_Sprite);
    Destroy(before);
}

void MoxColorPick::UpdateHue() {
    constexpr int rows = 50;
    Hue_Sprite =
        Painted(1, rows, [](int, int row) { return GetHue(float(rows - row) / rows); });
    Hue->SetTexture(Hue_Sprite);
}

void MoxColorPick::OnStaurationClick(const Ref<MoxColorPickClick>& sender) {
    const Vector2 half = Saturation->ThisNode().Rectangle().Size() / 2;
    clickPoint = {std::clamp(sender->ClickPoint().x, -half.x, half.x),
                  std::clamp(sender->ClickPoint().y, -half.y, half.y)};
    Point_Stauration->Rectangle().SetAnchoredPosition(clickPoint);
    UpdateColor();
    mclickevent(Picked());
    changed(Picked());
}

void MoxColorPick::OnHueClick(const Ref<MoxColorPickClick>& sender) {
    const float height = Hue->ThisNode().Rectangle().Height();
    const float y = std::clamp(sender->ClickPoint().y, -height / 2, height / 2);
    Point_Hue->Rectangle().SetAnchoredPosition({0, y});
    currentHue = InBytes(GetHue(0.5f - y / height));
    UpdateStauration();
    UpdateColor();
    changed(Picked());
}

void MoxColorPick::UpdateColor() {
    const Vector2 size = Saturation->ThisNode().Rectangle().Size();
    Paint->SetColour(GetSaturation(currentHue, clickPoint.x / size.x + 0.5f,
                                   0.5f - clickPoint.y / size.y));
}

Colour MoxColorPick::Picked() const {
    return Paint->Colour();
}
