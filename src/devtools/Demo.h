// Demo: a panel that writes down what input fields and the on-screen keyboard do, to try a phone.
// Not in use yet: ShowHits.
#pragma once

#include "core/util/NodeOf.h"

namespace engine {
class Button;
class InputField;
class Label;
} // namespace engine

class Demo final : public Behaviour {
    DESCRIBED(Demo)

    Ref<engine::Button> BBtn, TBtn;
    List<Ref<engine::Label>> mShowTexts; // the lines, over and over again
    Ref<engine::InputField> InputText, InputText2;

    void Created() override;
    void PerFrame() override;

    void SetShowText(const std::string& text);
    void SetTextData(); // a text from code into both fields
    void Btn_BBtn();
    void Btn_TBtn();
    void SetBBtn(float x); // whether a pointer there is on the button
    void SetTBtn(float x);
    void ShowHits(Vector2 pixel); // everything that lies there

private:
    void OnEdit(const std::string& text);
    void OnEndEdit(const std::string& text);
    void OnReturn(const std::string& text);
    void OnSelect2();
    void OnEndEdit2(const std::string& text);
    void ShowIfOn(const Ref<engine::Button>& button, float x, const std::string& text);

    int mShowTextsIndex = 0;
    int keyboardHeight_ = 0;
};
