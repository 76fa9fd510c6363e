// MoxColorPick: lets the user choose any colour in a panel: a strip with the hues, and a square with the
// lighter and darker ones of a hue. Its template is UI/DrawPaint/ColorPick.
//
//   picker->changed.Add({this, &TexturePage::OnColour});
#pragma once

namespace engine {
class Picture;
class Texture;
} // namespace engine
class MoxColorPickClick;

class MoxColorPick final : public Behaviour {
    DESCRIBED(MoxColorPick)

    Listeners<Colour> changed;     // by a tap or a drag on the square or on the strip
    Listeners<Colour> mclickevent; // on the square only
    Colour Picked() const;

    // What the two surfaces call when they are touched.
    void OnStaurationClick(const Ref<MoxColorPickClick>& sender);
    void OnHueClick(const Ref<MoxColorPickClick>& sender);
    void UpdateColor();

protected:
    void Created() override;
    void FirstRun() override;
    void Destroyed() override;

private:
    void UpdateStauration();
    void UpdateHue();

    Ref<engine::Picture> Saturation, Hue, Paint;
    Ref<Node> Point_Stauration, Point_Hue; // the marks on them
    Ref<engine::Texture> Saturation_Sprite, Hue_Sprite;
    Colour currentHue{1, 0, 0, 1};
    float sWidth = 200, sHeight = 200; // of the square's picture, in pixels
    Vector2 clickPoint;                // on the square, from its middle
};
