#include "social/feed/InputAndEmojiNode.h"

#include "engine/controls/InputField.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "social/feed/DongTaiNewController.h"
#include "ui/emoji/DTEmojiSelectList.h"
#include "ui/emoji/EmojiField.h"
#include "util/GameTool.h"

DESCRIBE(InputAndEmojiNode, Behaviour,
         FIELDS(inputField, inputField_Placeholder, dTEmojiSelectList, fasongBtn, inputMask),
         METHODS(EmojiClick, FaSongClick, MaskClick))

void InputAndEmojiNode::Created() {
    NodeOignHigh = ThisNode().Rectangle().Height();
    inputField->changed.Add(
        {this, [this](const std::string& text) { fasongBtn->SetActive(!text.empty()); }});
    inputField->submitted.Add({this, [this](const std::string&) { FaSongClick(); }});
    inputField->activated.Add({this, &InputAndEmojiNode::OnSelect});
}

void InputAndEmojiNode::Init() {
    Watcher::On(DongTaiNewController::showinputandemoji, {this, &InputAndEmojiNode::SetActive});
    Watcher::On(setInputCallbackandsetPlaceholder,
                {this, &InputAndEmojiNode::SetTypeAndPlaceholder});
    Watcher::On(setActivateInputField, {this, &InputAndEmojiNode::ActivateInputField});
    Watcher::On(returnText, {this, &InputAndEmojiNode::TakeBack});
}

void InputAndEmojiNode::Destroyed() {
    Watcher::Off(DongTaiNewController::showinputandemoji, {this, &InputAndEmojiNode::SetActive});
    Watcher::Off(setInputCallbackandsetPlaceholder,
                 {this, &InputAndEmojiNode::SetTypeAndPlaceholder});
    Watcher::Off(setActivateInputField, {this, &InputAndEmojiNode::ActivateInputField});
    Watcher::Off(returnText, {this, &InputAndEmojiNode::TakeBack});
}

void InputAndEmojiNode::SetActive(const bool& isshow) { ThisNode().SetActive(isshow); }

void InputAndEmojiNode::SetTypeAndPlaceholder(const Callback<std::string>& callback,
                                              const bool& isKept, const std::string& placeholder) {
    sureCallback = callback;
    iscache = isKept;
    inputField_Placeholder->SetText(placeholder);
    AllReset();
}

void InputAndEmojiNode::ActivateInputField() { inputField->Activate(); }

void InputAndEmojiNode::TakeBack(const std::string& text) {
    if (inputField->Text().empty())
        inputField->SetText(text);
}

// -- Writing -------------------------------------------------------------------------------------------------

void InputAndEmojiNode::OnSelect() {
    SetEmojiSelectListActive(false);
    inputMask->SetActive(true);
}

void InputAndEmojiNode::EmojiClick() {
    inputMask->SetActive(true);
    SetEmojiSelectListActive(true);
}

void InputAndEmojiNode::SetEmojiSelectListActive(bool isshow) {
    dTEmojiSelectList->SetActive(isshow);
    if (isshow)
        dTEmojiSelectList->SetShow({inputField->Get<EmojiField>(), &EmojiField::Add});
}

void InputAndEmojiNode::FaSongClick() {
    const std::string text = GameTool::IsRegexEmoji(inputField->Text());
    Callback<std::string> send = sureCallback;
    if (!text.empty() && !iscache)
        sureCallback = {};
    AllReset();
    if (!text.empty())
        send(text); // may ask for the next text
}

void InputAndEmojiNode::MaskClick() {
    SetEmojiSelectListActive(false);
    inputMask->SetActive(false);
}

void InputAndEmojiNode::AllReset() {
    inputField->SetText("");
    MaskClick();
}

// The higher the node, the higher stands the bar at its top.
void InputAndEmojiNode::LateFrame() {
    constexpr float NodeShowEmojiHigh = 885;
    float screen = engine::Canvas::Of(ThisNode())->Root().ThisNode().Rectangle().Height();
    float high = NodeOignHigh + float(GameTool::GetKeyboardHeight(false, int(screen)));
    if (dTEmojiSelectList->ThisNode().IsSwitchedOn())
        high = std::max(high, NodeShowEmojiHigh);
    ThisNode().Rectangle().SetHeight(high);
}
