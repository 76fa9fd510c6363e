/*
 * Turns events of two input fields, two buttons and the keyboard into numbered lines, on labels
 * and in the log. Everything to be shown goes through SetShowText. Each edit of the first field
 * also checks whether the pointer is level with one of the buttons.
 */
#include "devtools/Demo.h"

#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(Demo, Behaviour, FIELDS(BBtn, TBtn, mShowTexts, InputText, InputText2),
         METHODS(SetTextData, Btn_BBtn, Btn_TBtn))

using engine::Pointers;

void Demo::Created() {
    InputText->changed.Add({this, &Demo::OnEdit});
    InputText->ended.Add({this, &Demo::OnEndEdit});
    InputText->submitted.Add({this, &Demo::OnReturn});
    InputText2->activated.Add({this, &Demo::OnSelect2});
    InputText2->ended.Add({this, &Demo::OnEndEdit2});
}

void Demo::PerFrame() {
    int height = int(engine::Device::KeyboardHeight());
    // The exchange stores the new height and gives back the old one, so a line appears only when
    // the height changes, not in every frame.
    if (std::exchange(keyboardHeight_, height) != height)
        SetShowText("show,height" + ToText(height > 0) + " " + ToText(height));
}

void Demo::SetShowText(const std::string& text) {
    std::string line = ToText(mShowTextsIndex) + ":" + text;
    mShowTexts[std::size_t(mShowTextsIndex++) % mShowTexts.size()]->SetText(line);
    Log::Info(line);
}

void Demo::OnReturn(const std::string&) { SetShowText("OnReturn action"); }

void Demo::OnEdit(const std::string& text) {
    SetShowText("OnEdit action. Text: " + text);
    Vector2 pointer = Pointers::Position();
    SetShowText(ToText(pointer.x) + "  " + ToText(pointer.y));
    // Pixels become canvas units, in which the buttons' places are given: pixel 1080 at 3 pixels a
    // unit is 360.
    float x = pointer.x / engine::Canvas::Of(ThisNode())->PixelsPerUnit(); // as buttons count
    SetBBtn(x);
    SetTBtn(x);
}

void Demo::OnEndEdit(const std::string& text) { SetShowText("OnEndEdit action. Text: " + text); }
void Demo::OnSelect2() { SetShowText("OnSelect2:" + InputText2->Text()); }
// Both lines come from the one ended event; the second is no sign of an event of its own.
void Demo::OnEndEdit2(const std::string& text) {
    SetShowText("OnEndEdit2:" + text);
    SetShowText("OnDeslect2:" + text);
}

void Demo::SetTextData() {
    InputText->SetText("Text by script");
    // Reads the first field back, so the second gets what that field really holds.
    InputText2->SetText(InputText->Text());
    SetShowText(InputText->Text());
}

void Demo::Btn_BBtn() { SetShowText("B点击"); }
void Demo::Btn_TBtn() { SetShowText("T点击"); }
void Demo::SetBBtn(float x) { ShowIfOn(BBtn, x, "位置点击B"); }
void Demo::SetTBtn(float x) { ShowIfOn(TBtn, x, "位置点击T"); }

void Demo::ShowIfOn(const Ref<engine::Button>& button, float x, const std::string& text) {
    const auto& rectangle = button->ThisNode().Rectangle();
    float middle = rectangle.AnchoredPosition().x, half = rectangle.Width() / 2;
    Log::Info(Format("{0}  {1}  {2}", x, middle, rectangle.Width()));
    // Only x counts, and the edges are outside: a button at 100 with a width of 80 takes what lies
    // between 60 and 140.
    if (x > middle - half && x < middle + half)
        SetShowText(text);
}

void Demo::ShowHits(Vector2 pixel) {
    auto hits = Pointers::AllAt(pixel);
    if (hits.empty())
        return;
    SetShowText("射线检测");
    for (const Ref<Node>& hit : hits)
        SetShowText(hit->Name());
}
