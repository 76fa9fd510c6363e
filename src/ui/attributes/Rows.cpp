/*
 * Keeps each row's control and its stored value in step. What the user does arrives by the
 * control's event, to which Created subscribes, and goes to OnValueChanged, which stores the value
 * and calls the action. What code sets arrives by SetValue, which changes a toggle, drop-down,
 * field or slider silently and then calls OnValueChanged itself, so that one change is reported
 * once. ColorAttr has no such control and borrows a picker that other rows use as well.
 */
#include "ui/attributes/Rows.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/ColourPicker.h"

#include <cmath>

DESCRIBE(AttrRow, Behaviour, FIELDS(nameText))
DESCRIBE(TitleAttr, AttrRow)
DESCRIBE(ToggleAttr, AttrRow, FIELDS(tgl))
DESCRIBE(EnumAttr, AttrRow, FIELDS(dropDown))
DESCRIBE(FloatAttr, AttrRow, FIELDS(field))
DESCRIBE(RangeFloatAttr, AttrRow, FIELDS(slider, field))
DESCRIBE(ColorAttr, AttrRow, FIELDS(image, imageEvent))
DESCRIBE(ButtonAttr, AttrRow, FIELDS(btn, btnText))

void AttrRow::SetName(const std::string& name) {
    if (nameText)
        ShowTranslated(nameText, name);
}
// Only for rows whose template has a name label; SetName does without one.
void AttrRow::SetFont(std::string_view style) { nameText->SetStyle(style); }

void ToggleAttr::Created() { tgl->changed.Add({this, &ToggleAttr::OnValueChanged}); }
void ToggleAttr::SetValue(const bool& isOn) {
    tgl->SetOnSilently(isOn);
    OnValueChanged(isOn);
}

void EnumAttr::Created() { dropDown->changed.Add({this, &EnumAttr::OnValueChanged}); }
void EnumAttr::SetOptions(const std::vector<std::string>& options) {
    std::vector<std::string> shown;
    for (const std::string& option : options)
        shown.push_back(Translated(option));
    dropDown->SetOptions(shown);
}
void EnumAttr::SetValue(const int& option) {
    dropDown->SetValueSilently(option);
    OnValueChanged(option);
}

void FloatAttr::Created() {
    field->changed.Add({this, [this](const std::string& text) {
                            auto number = engine::ParseNumber(text);
                            // The check is made on the float: 1e39 is a fine double but becomes
                            // infinite here, and is ignored like text that is no number.
                            if (number && std::isfinite(float(*number)))
                                OnValueChanged(float(*number));
                        }});
    // The text is left alone during typing, so that a lone "-" can grow into a number. If it is
    // still "-" at the end, the last number that was accepted comes back.
    field->ended.Add({this, [this](const std::string&) { field->SetTextSilently(ToText(value)); }});
}
void FloatAttr::SetValue(const float& number) {
    field->SetTextSilently(ToText(number));
    OnValueChanged(number);
}

// For example 0.12345 becomes 123.45, then 123, then 0.123.
static std::string InThousandths(float number) { return ToText(std::round(number * 1000) / 1000); }

void RangeFloatAttr::Created() {
    slider->changed.Add({this, &RangeFloatAttr::OnValueChanged});
    // Only finished text counts, since each change of the value rewrites the field and would
    // disturb the typing.
    field->ended.Add({this, &RangeFloatAttr::OnTyped});
}
void RangeFloatAttr::SetRange(float min, float max) { slider->SetRange(min, max); }
void RangeFloatAttr::SetWhole() { slider->SetWhole(true); }
void RangeFloatAttr::SetValue(const float& number) {
    slider->SetValueSilently(number);
    OnValueChanged(number);
}
void RangeFloatAttr::OnValueChanged(const float& number) {
    field->SetTextSilently(InThousandths(number));
    AttrBase::OnValueChanged(number);
}
void RangeFloatAttr::OnTyped(const std::string& text) {
    const std::string shown = InThousandths(value);
    // Empty text counts as 0, which the slider then moves into its range.
    auto number = text.empty() ? 0 : engine::ParseNumber(text);
    // The slider is set aloud on purpose: it limits the number, and its event stores the result.
    // With a range of 0 to 2, a typed 5 is stored as 2. A value of 0.12345 shows as 0.123 and
    // stays whole if the field is left that way.
    if (number && text != shown) // the text is rounded: unchanged, it would only lose digits
        slider->SetValue(float(*number));
    // Also needed when the slider didn't move: at 2, a typed 7 changes nothing, but the field must
    // show 2 again.
    field->SetTextSilently(InThousandths(value));
}

void ColorAttr::Created() { imageEvent->clicked.Add({this, &ColorAttr::ShowColorPicker}); }
void ColorAttr::SetValue(const Colour& colour) { OnValueChanged(colour); }
void ColorAttr::OnValueChanged(const Colour& colour) {
    image->SetFill(colour.WithAlpha(1)); // alpha may have another meaning here
    AttrBase::OnValueChanged(colour);
}
void ColorAttr::ShowColorPicker() {
    // The row that opened the picker before must stop listening, or it would take on this row's
    // colours.
    colorPicker->changed.Clear();
    colorPicker->changed.Add({this, &ColorAttr::OnValueChanged});
    colorPicker->ThisNode().SetActive(true);
    colorPicker->SetColour(value);
}

void ButtonAttr::Created() {
    // The action is looked up at the click, so one that is set after Created still counts.
    btn->clicked.Add({this, [this] { onButtonClick(); }});
}
void ButtonAttr::SetNameActive(bool isShown) { nameText->ThisNode().SetActive(isShown); }
void ButtonAttr::SetBtnText(const std::string& text) { ShowTranslated(btnText, text); }
