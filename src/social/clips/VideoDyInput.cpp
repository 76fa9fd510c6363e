/*
 * Lets the user write with keyboard or emoji, and hands the text to send. The mask lies over the
 * comments in both ways of writing and goes when it ends. The button stays busy until the owner
 * answers with Sent or Refused, or WriteAbout turns to another film.
 */
#include "social/clips/VideoDyInput.h"

#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "ui/emoji/DTEmojiSelectList.h"
#include "ui/emoji/EmojiField.h"
#include "ui/widgets/Draft.h"

DESCRIBE(VideoDyInput, Behaviour, FIELDS(inputField, fasongObj, dTEmojiSelectList, inpumaskObj),
         METHODS(BiaoQingClick, FaSongClick, InputMask))

void VideoDyInput::Created() {
    inputField->changed.Add({this, &VideoDyInput::OnValueChanged});
    inputField->activated.Add({this, &VideoDyInput::OnSelect});
    inputField->submitted.Add({this, [this](const std::string&) { FaSongClick(); }});
    // The phone's own key closes the keyboard, too.
    inputField->ended.Add({this, [this](const std::string&) {
                               setInput(dTEmojiSelectList->ThisNode().IsSwitchedOn());
                           }});
    OnValueChanged("");
}

void VideoDyInput::OnValueChanged(const std::string& text) {
    fasongObj->ThisNode().SetActive(!text.empty());
}

void VideoDyInput::WriteAbout(const std::string& about) {
    fasongObj->SetBusy(false); // a text on its way belongs to another film
    Draft::Show(inputField, about);
    InputMask();
}

void VideoDyInput::Sent(const std::string& text) {
    fasongObj->SetBusy(false);
    // If "nice" was sent and the field now says "nice one", the field and the keyboard are left
    // alone.
    if (inputField->Text() != text)
        return;
    inputField->SetText("");
    InputMask();
}
void VideoDyInput::Refused() { fasongObj->SetBusy(false); }

void VideoDyInput::FaSongClick() {
    const std::string text = inputField->Text();
    // Trimmed only for the test: spaces alone aren't sent, but other text goes out as written.
    if (engine::Trim(text).empty() || fasongObj->IsBusy())
        return;
    fasongObj->SetBusy(true);
    send(text);
}

void VideoDyInput::OnSelect() {
    setBiaoQing(false);
    setInput(true);
}
void VideoDyInput::setInput(bool writes) { inpumaskObj->SetActive(writes); }
void VideoDyInput::setBiaoQing(bool shows) {
    dTEmojiSelectList->SetActive(shows);
    if (shows)
        dTEmojiSelectList->SetShow({inputField->Get<EmojiField>(), &EmojiField::Add});
}

void VideoDyInput::BiaoQingClick() {
    // Activating the field leads to OnSelect, which hides the emoji.
    if (dTEmojiSelectList->ThisNode().IsSwitchedOn())
        return inputField->Activate();
    // Must come before the two calls below: the ended handler takes the mask away as long as the
    // emoji are hidden.
    inputField->Deactivate();
    setInput(true);
    setBiaoQing(true);
}

void VideoDyInput::InputMask() {
    inputField->Deactivate();
    setInput(false);
    setBiaoQing(false);
}
