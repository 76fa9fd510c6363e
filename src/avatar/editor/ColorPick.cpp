#include "avatar/editor/ColorPick.h"

#include "avatar/editor/ColorPickClick.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/Toggle.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ColorPick, Behaviour,
         FIELDS(Saturation, Hue, Paint, Point_Stauration, Point_Hue, systemColorList, colorText,
                presets))

using VantaClient::ColorPickClick;

// -- Colours -----------------------------------------------------------------------------------------------------

Colour ColorPick::GetHue(float y) {
    // How far it is from each colour's place, where 0 and 1 are the same.
    auto part = [&](float place) {
        float away = std::abs(std::clamp(y, 0.f, 1.f) - place);
        return std::clamp(2 - 6 * std::min(away, 1 - away), 0.f, 1.f);
    };
    return {part(0), part(2 / 3.f), part(1 / 3.f), 1};
}

Colour ColorPick::GetSaturation(Colour hue, float x, float y) {
    auto mix = [&](float part) { return (part + (1 - x) * (1 - part)) * (1 - y); };
    return {mix(hue.r), mix(hue.g), mix(hue.b), 1};
}

static void Set(engine::Image& image, int x, int y, Colour colour) {
    const float parts[] = {colour.r, colour.g, colour.b, colour.a};
    for (int i = 0; i < 4; ++i)
        image.At(x, y)[i] = std::uint8_t(std::lround(255 * parts[i]));
}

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
    engine::Image strip(width, 1);
    for (int x = 0; x < width; ++x)
        Set(strip, x, 0, GetHue(1 - float(x) / (width - 1)));
    Hue_Sprite = engine::MakeTexture(strip);
    Hue->SetTexture(Hue_Sprite);
}

void ColorPick::UpdateStauration() {
    constexpr int side = 64; // smooth between them
    engine::Image square(side, side);
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x)
            Set(square, x, y,
                GetSaturation(currentHue, float(x) / (side - 1), float(y) / (side - 1)));
    auto before = std::exchange(Saturation_Sprite, engine::MakeTexture(square));
    Saturation->SetTexture(Saturation_Sprite);
    Destroy(before);
}

static void Mark(const Ref<Node>& mark, const Ref<engine::Picture>& on, Vector2 point) {
    Rect area = on->ThisNode().Rectangle().Area();
    mark->Rectangle().SetAnchoredPosition(
        {(point.x - 0.5f) * area.width, (point.y - 0.5f) * area.height});
}

void ColorPick::OnHueClick(const Vector2& point) {
    currentHue = GetHue(1 - point.x);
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
    Colour colour = GetSaturation(currentHue, clickPoint.x, 1 - clickPoint.y);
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
    currentHue = GetHue(1 - hue / 6);
    Mark(Point_Hue, Hue, {hue / 6, 0.5f});
    UpdateStauration();
    OnStaurationClick({most > 0 ? range / most : 0, most});
}
