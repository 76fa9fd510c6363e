// ColourPicker: lets the user choose any colour: a strip with the hues, and a square with the lighter and darker ones of
// a hue. The component `colour-picker` is one; other pages have pickers of their own shape.
//
//   picker->SetColour(lamp->colour);
//   picker->changed.Add({this, &LampPanel::OnColour});
#pragma once

namespace engine {
class Label;
class Picture;
class Texture;
} // namespace engine

class ColourPicker : public Behaviour {
    DESCRIBED(ColourPicker)

    Listeners<Colour> changed; // by a finger
    Colour Picked() const;
    void SetColour(Colour colour); // tells nobody

    static constexpr Colour AtFirst{0.5f, 0.25f, 0.25f}; // for what has no colour yet

protected:
    void Created() override;
    void Destroyed() override;

    virtual void OnShade() { changed(Picked()); } // a finger chose on the square
    virtual void OnHue() { changed(Picked()); }   // a finger chose on the strip

private:
    void PlaceMarks();
    void PaintHues();
    void PaintShades();
    void ShowPicked();

    Ref<engine::Picture> Saturation, Hue, Paint; // the square, the strip, and what shows the colour
    Ref<Node> Point_Stauration, Point_Hue;       // the marks on them
    bool isUpright = false;                      // the strip
    Ref<engine::Label> colorText;                // reads as 40E0D0; or none
    Ref<engine::Texture> shades_, hues_;

    float hue_ = 0;             // on the strip, from its top or right end
    Vector2 shade_{0.5f, 0.5f}; // on the square, from its lower left corner
};
