/*
 * Keeps the choice as two places, hue_ on the strip and shade_ on the square, from which Picked
 * works out the colour. A touch changes one of them, and the marks, the shades and the shown
 * colour follow before OnShade or OnHue is called, so listeners find them up to date. SetColour
 * goes the other way, from a colour to the two places, and calls neither. The picker owns the two
 * textures it paints and destroys them itself.
 */
#include "ui/widgets/ColourPicker.h"

#include "engine/gfx/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "ui/widgets/ColorPickClick.h"
#include "ui/widgets/ColourField.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ColourPicker, Behaviour,
         FIELDS(Saturation, Hue, Paint, Point_Stauration, Point_Hue, colorText, isUpright))

using VantaClient::ColorPickClick;

void ColourPicker::Created() {
    Saturation->ThisNode().GetOrAdd<ColorPickClick>()->Click.Add({this, [this](Vector2 point) {
                                                                      shade_ = point;
                                                                      PlaceMarks();
                                                                      ShowPicked();
                                                                      OnShade();
                                                                  }});
    Hue->ThisNode().GetOrAdd<ColorPickClick>()->Click.Add({this, [this](Vector2 point) {
                                                               // Points count from the lower left corner but hue_
                                                               // from the top or right end: a touch at 0.75 of the
                                                               // strip gives 0.25.
                                                               hue_ = 1 - (isUpright ? point.y
                                                                                     : point.x);
                                                               PlaceMarks();
                                                               PaintShades();
                                                               ShowPicked();
                                                               OnHue();
                                                           }});
    PaintHues();
    PaintShades();
    PlaceMarks();
    ShowPicked();
}

void ColourPicker::Destroyed() {
    Destroy(shades_);
    Destroy(hues_);
}

void ColourPicker::PaintHues() {
    constexpr int length = 96;
    hues_ =
        ColourField::Paint(isUpright ? 1 : length, isUpright ? length : 1, [this](int x, int y) {
            // Paint counts rows from the top, as hue_ does, but columns from the left, so only the
            // flat strip is turned round: its column 0 gets Hue(1) and column 95 gets Hue(0).
            return ColourField::Hue(isUpright ? float(y) / (length - 1)
                                              : 1 - float(x) / (length - 1));
        });
    Hue->SetTexture(hues_);
}

void ColourPicker::PaintShades() {
    constexpr int side = 64; // smooth between them
    const Colour hue = ColourField::Hue(hue_);
    auto before = std::exchange(shades_, ColourField::Paint(side, side, [&](int x, int y) {
                                    return ColourField::Shade(hue, float(x) / (side - 1),
                                                              float(y) / (side - 1));
                                }));
    Saturation->SetTexture(shades_);
    // Destroyed only now that the picture has its new texture. On the first call there is no
    // earlier one, and `before` is empty.
    Destroy(before);
}

static void Mark(const Ref<Node>& mark, Vector2 point) {
    // With both anchors at one point, given as a share of the parent's size, the mark keeps its
    // relative place when the parent is resized.
    mark->Rectangle().SetAnchors(point, point);
    mark->Rectangle().SetAnchoredPosition({});
}

void ColourPicker::PlaceMarks() {
    Mark(Point_Stauration, shade_);
    Mark(Point_Hue, isUpright ? Vector2{0.5f, 1 - hue_} : Vector2{1 - hue_, 0.5f});
}

void ColourPicker::ShowPicked() {
    if (Paint)
        Paint->SetFill(Picked());
    if (colorText)
        colorText->SetText(Picked().ToHex().substr(0, 6));
}

Colour ColourPicker::Picked() const {
    // Shade darkens as its y grows, while shade_.y grows upwards, hence the 1 - y. The starting
    // values, hue_ 0 and shade_ (0.5, 0.5), give (0.5, 0.25, 0.25), the same as AtFirst.
    return ColourField::Shade(ColourField::Hue(hue_), shade_.x, 1 - shade_.y);
}

void ColourPicker::SetColour(Colour colour) {
    if (colour == Picked()) // the mark stays under the finger: red lies at both ends of the strip
        return;
    const float most = std::max({colour.r, colour.g, colour.b});
    const float range = most - std::min({colour.r, colour.g, colour.b});
    if (range > 0) { // greys keep the hue that is chosen
        // Sixths of the colour circle, with red at 0, green at 2 and blue at 4. Adding 6 keeps
        // reds that lean to blue from going negative: (0.5, 0.25, 0.5) gives 6 - 1 = 5, so hue_
        // becomes 1/6, where Hue has magenta.
        const float sixths = most == colour.r   ? std::fmod(6 + (colour.g - colour.b) / range, 6.f)
                             : most == colour.g ? 2 + (colour.b - colour.r) / range
                                                : 4 + (colour.r - colour.g) / range;
        hue_ = 1 - sixths / 6;
        // Before Created there is no texture to replace, and Created will paint one from the hue_
        // set here.
        if (shades_) // it has been opened
            PaintShades();
    }
    // The reverse of Shade: (0.5, 0.25, 0.25) has a range of 0.25, which gives x = 0.25 / 0.5 =
    // 0.5 and y = 0.5. Black has a `most` of 0 and mustn't be divided by it.
    shade_ = {most > 0 ? range / most : 0, most};
    PlaceMarks();
    ShowPicked();
}
