#include "components/boards/drawing/MoxColorPick.h"

#include "components/boards/drawing/MoxColorPickClick.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/ColourField.h"

#include <algorithm>
#include <cmath>

DESCRIBE(MoxColorPick, Behaviour,
         FIELDS(Saturation, Hue, Paint, Point_Stauration, Point_Hue, sWidth, sHeight))

static Colour InBytes(Colour colour) {
    auto round = [](float part) { return unsigned(std::lround(255 * part)); };
    return Colour::FromBytes(round(colour.r), round(colour.g), round(colour.b));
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
        Saturation_Sprite, ColourField::Paint(width, height, [&](int x, int y) {
            return ColourField::Shade(currentHue, float(x) / width, float(y + 1) / height);
        }));
    Saturation->SetTexture(Saturation_Sprite);
    Destroy(before);
}

void MoxColorPick::UpdateHue() {
    constexpr int rows = 50;
    Hue_Sprite = ColourField::Paint(
        1, rows, [](int, int y) { return ColourField::Hue(float(y + 1) / rows); });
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
    currentHue = InBytes(ColourField::Hue(0.5f - y / height));
    UpdateStauration();
    UpdateColor();
    changed(Picked());
}

void MoxColorPick::UpdateColor() {
    const Vector2 size = Saturation->ThisNode().Rectangle().Size();
    Paint->SetColour(
        ColourField::Shade(currentHue, clickPoint.x / size.x + 0.5f, 0.5f - clickPoint.y / size.y));
}

Colour MoxColorPick::Picked() const { return Paint->Colour(); }
