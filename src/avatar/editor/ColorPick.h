// ColorPick: lets the user choose any colour: a strip with hues, a square with the lighter and darker ones of a
// hue, and some to begin with.
//
//   picker->colorUpdateAction.Add({this, &ColourPage::OnColour});
#pragma once

#include <array>

namespace engine {
class Label;
class Picture;
class Texture;
} // namespace engine

class ColorPick final : public Behaviour {
    DESCRIBED(ColorPick)

    Listeners<Colour> colorUpdateAction;

    void RGBToHSV(Colour colour); // shows and tells it

protected:
    void Created() override;
    void Destroyed() override;

private:
    void OnHueClick(const Vector2& point);
    void OnStaurationClick(const Vector2& point);
    void UpdateStauration();
    void UpdateHue();
    void UpdateColor();
    void AddPresets();

    Ref<engine::Picture> Saturation, Hue, Paint;
    Ref<Node> Point_Stauration, Point_Hue, systemColorList;
    Ref<engine::Label> colorText;
    List<std::string> presets;

    Colour currentHue{1, 0, 0, 1};
    Vector2 clickPoint{0.5f, 0.5f}; // on the square
    Ref<engine::Texture> Saturation_Sprite, Hue_Sprite;
};
