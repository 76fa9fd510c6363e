#include "avatar/editor/ColorPick.h"

#include "avatar/editor/ColorPickClick.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/Toggle.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/ColourField.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ColorPick, Behaviour,
         FIELDS(Saturation, Hue, Paint, Point_Stauration, Point_Hue, systemColorList, colorText,
                presets))

using VantaClient::ColorPickClick;

// -- The board -----------------------------------------------------------------------------------------------------

void ColorPick::Created() {
    Hue->ThisNode().GetOrAdd<ColorPickClick>()->Click.Add({this, &ColorPick::OnHueClick});
    Saturation->ThisNode().GetOrAdd<ColorPickClick>()->Click.Add(
        {this, &ColorPick::OnStaurationClick});
    UpdateHue();
    UpdateStauration();
    AddPresets();
}

void ColorPick::Destroyed() {
    Destroy(Saturation_Sprite);
    Destroy(Hue_Sprite);
}

void ColorPick::AddPresets() {
    auto pattern = systemColorList->Find("item");
    for (const std::string& preset : presets) {
        auto colour = Colour::Parse(preset);
        if (!colour)
            continue;
        auto dot = pattern->Copy(systemColorList);
        dot->SetActive(true);
        dot->GetBelow<engine::ColourDot>()->SetColour(*colour);
        dot->Get<engine::Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                                     if (isOn)
                                                         RGBToHSV(*colour);
                                                 }});
    }
}

void ColorPick::UpdateHue() {
    constexpr int width = 96;
    Hue_Sprite = ColourField::Paint(
        width, 1, [](int x, int) { return ColourField::Hue(1 - float(x) / (width - 1)); });
    Hue->SetTexture(Hue_Sprite);
}

void ColorPick::UpdateStauration() {
    constexpr int side = 64; // smooth between them
    auto before = std::exchange(
        Saturation_Sprite, ColourField::Paint(side, side, [&](int x, int y) {
            return ColourField::Shade(currentHue, float(x) / (side - 1), float(y) / (side - 1));
        }));
    Saturation->SetTexture(Saturation_Sprite);
    Destroy(before);
}

static void Mark(const Ref<Node>& mark, const Ref<engine::Picture>& on, Vector2 point) {
    Rect area = on->ThisNode().Rectangle().Area();
    mark->Rectangle().SetAnchoredPosition(
        {(point.x - 0.5f) * area.width, (point.y - 0.5f) * area.height});
}

void ColorPick::OnHueClick(const Vector2& point) {
    currentHue = ColourField::Hue(1 - point.x);
    Mark(Point_Hue, Hue, {point.x, 0.5f});
    UpdateStauration();
    UpdateColor();
}

void ColorPick::OnStaurationClick(const Vector2& point) {
    clickPoint = point;
    Mark(Point_Stauration, Saturation, point);
    UpdateColor();
}

void ColorPick::UpdateColor() {
    Colour colour = ColourField::Shade(currentHue, clickPoint.x, 1 - clickPoint.y);
    Paint->SetFill(colour);
    if (colorText)
        colorText->SetText(colour.ToHex().substr(0, 6));
    colorUpdateAction(colour);
}

void ColorPick::RGBToHSV(Colour colour) {
    const float most = std::max({colour.r, colour.g, colour.b});
    const float range = most - std::min({colour.r, colour.g, colour.b});
    float hue = 0; // in sixths of the strip
    if (range > 0)
        hue = most == colour.r   ? std::fmod(6 + (colour.g - colour.b) / range, 6.f)
              : most == colour.g ? 2 + (colour.b - colour.r) / range
                                 : 4 + (colour.r - colour.g) / range;
    currentHue = ColourField::Hue(1 - hue / 6);
    Mark(Point_Hue, Hue, {hue / 6, 0.5f});
    UpdateStauration();
    OnStaurationClick({most > 0 ? range / most : 0, most});
}
