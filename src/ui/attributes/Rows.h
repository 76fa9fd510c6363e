// The rows that DECAttrCreater makes.
#pragma once

#include "ui/attributes/AttrBase.h"

class ColourPicker;
namespace engine {
class Button;
class DropDown;
class InputField;
class Picture;
class Slider;
class Toggle;
} // namespace engine

class TitleAttr final : public AttrRow {
    DESCRIBED(TitleAttr)
};

class ToggleAttr final : public AttrBase<bool> {
    DESCRIBED(ToggleAttr)
    void SetValue(const bool& isOn) override;

protected:
    void Created() override;

private:
    Ref<engine::Toggle> tgl;
};

class EnumAttr final : public AttrBase<int> {
    DESCRIBED(EnumAttr)
    void SetOptions(const std::vector<std::string>& options); // translated
    void SetValue(const int& option) override;

protected:
    void Created() override;

private:
    Ref<engine::DropDown> dropDown;
};

// A number that is typed. What is no number yet changes nothing.
class FloatAttr final : public AttrBase<float> {
    DESCRIBED(FloatAttr)
    void SetValue(const float& number) override;

protected:
    void Created() override;

private:
    Ref<engine::InputField> field;
};

// A number that is set by a slider or typed. What is typed ends up between the slider's ends.
class RangeFloatAttr final : public AttrBase<float> {
    DESCRIBED(RangeFloatAttr)
    void SetRange(float min, float max);
    void SetWhole(); // whole numbers only
    void SetValue(const float& number) override;
    void OnValueChanged(const float& number) override;

protected:
    void Created() override;

private:
    void OnTyped(const std::string& text);

    Ref<engine::Slider> slider;
    Ref<engine::InputField> field;
};

class ColorAttr final : public AttrBase<Colour> {
    DESCRIBED(ColorAttr)
    void SetColorPicker(const Ref<ColourPicker>& picker) { colorPicker = picker; }
    void SetValue(const Colour& colour) override;
    void OnValueChanged(const Colour& colour) override;
    void ShowColorPicker(); // from now on the picker sets this row's colour

protected:
    void Created() override;

private:
    Ref<engine::Picture> image;
    Ref<engine::Button> imageEvent;
    Ref<ColourPicker> colorPicker;
};

class ButtonAttr final : public AttrRow {
    DESCRIBED(ButtonAttr)
    void SetNameActive(bool isShown);
    void SetBtnText(const std::string& text); // translated
    void SetClickAction(const Callback<>& action) { onButtonClick = action; }

protected:
    void Created() override;

private:
    Ref<engine::Button> btn;
    Ref<engine::Label> btnText;
    Callback<> onButtonClick;
};
