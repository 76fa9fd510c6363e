/*
 * Runs the bar in which comments are written, from choosing a receiver to handing over the text.
 * Init signs it up for events, and their handlers act only while its page is in front, as several
 * pages may each have a bar. One event sets the receiver, another opens the field, and FaSongClick
 * passes on what was written. Meanwhile LateFrame fits the bar and the nodes above it to the
 * keyboard or the emoji list.
 */
#include "social/feed/InputAndEmojiNode.h"

#include "engine/controls/InputField.h"
#include "engine/ui/AboveKeyboard.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "social/feed/DongTaiNewController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/emoji/DTEmojiSelectList.h"
#include "ui/emoji/EmojiField.h"
#include "ui/widgets/Draft.h"
#include "util/GameTool.h"

DESCRIBE(InputAndEmojiNode, Behaviour,
         FIELDS(inputField, inputField_Placeholder, dTEmojiSelectList, fasongBtn, inputMask),
         METHODS(EmojiClick, FaSongClick, MaskClick))

void InputAndEmojiNode::Created() {
    // The least height of the bar, read before LateFrame changes it.
    NodeOignHigh = ThisNode().Rectangle().Height();
    inputField->changed.Add(
        {this, [this](const std::string& text) { fasongBtn->SetActive(!text.empty()); }});
    inputField->submitted.Add({this, [this](const std::string&) { FaSongClick(); }});
    inputField->activated.Add({this, &InputAndEmojiNode::OnSelect});
    // Going from the keyboard to the emoji also ends the input; the mask then has to stay, since a
    // tap on it closes the list.
    inputField->ended.Add({this, [this](const std::string&) {
                               inputMask->SetActive(dTEmojiSelectList->ThisNode().IsSwitchedOn());
                           }});
}

void InputAndEmojiNode::Init(const List<Ref<Node>>& above) {
    above_ = above;
    Watcher::On(DongTaiNewController::showinputandemoji, {this, &InputAndEmojiNode::SetActive});
    Watcher::On(setInputCallbackandsetPlaceholder,
                {this, &InputAndEmojiNode::SetTypeAndPlaceholder});
    Watcher::On(setActivateInputField, {this, &InputAndEmojiNode::ActivateInputField});
    Watcher::On(writesAbout, {this, &InputAndEmojiNode::WriteAbout});
}

void InputAndEmojiNode::SetActive(const bool& isshow) {
    if (IsInFront())
        ThisNode().SetActive(isshow);
}

void InputAndEmojiNode::SetTypeAndPlaceholder(const Callback<std::string>& callback,
                                              const bool& isKept, const std::string& placeholder) {
    if (!IsInFront())
        return;
    sureCallback = callback;
    iscache = isKept;
    inputField_Placeholder->SetText(placeholder);
    Draft::Show(inputField, "");
    MaskClick();
}

void InputAndEmojiNode::ActivateInputField() {
    if (IsInFront())
        inputField->Activate();
}

void InputAndEmojiNode::WriteAbout(const std::string& about) {
    if (IsInFront())
        Draft::Show(inputField, about);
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
    // The chosen emoji go to the EmojiField on the same node as the input field.
    if (isshow)
        dTEmojiSelectList->SetShow({inputField->Get<EmojiField>(), &EmojiField::Add});
}

void InputAndEmojiNode::FaSongClick() {
    // The difference between the two shows that something was taken out. The rest is still sent;
    // if only blanks or nothing remain, the field keeps what was written.
    const std::string written = inputField->Text(), text = GameTool::IsRegexEmoji(written);
    const bool saysSomething = !engine::Trim(text).empty();
    if (text != written) {
        Toast("键盘表情在这里发不出去，点笑脸选一个");
        if (!saysSomething)
            return;
    }
    // Copied first, because a receiver for one text is forgotten before it is called. If `send`
    // sets a new one, that stays. Blanks alone clear the field but don't use up the receiver.
    Callback<std::string> send = sureCallback;
    if (saysSomething && !iscache)
        sureCallback = {};
    inputField->SetText("");
    MaskClick();
    if (saysSomething)
        send(text); // comes last, since it may ask for the next text
}

void InputAndEmojiNode::MaskClick() {
    SetEmojiSelectListActive(false);
    inputMask->SetActive(false);
}

// The higher the node, the higher stands the bar at its top.
void InputAndEmojiNode::LateFrame() {
    constexpr float NodeShowEmojiHigh = 885;
    const Node& screen = engine::Canvas::Of(ThisNode())->Root().ThisNode();
    // With a bar of 120, a keyboard of 600 makes 720, which the emoji list raises to 885; a
    // keyboard of 900 makes 1020 either way.
    float high = NodeOignHigh + engine::AboveKeyboard::Over(screen);
    if (dTEmojiSelectList->ThisNode().IsSwitchedOn())
        high = std::max(high, NodeShowEmojiHigh);
    ThisNode().Rectangle().SetHeight(high);
    for (const auto& node : above_)
        node->Rectangle().SetOffsetMin({node->Rectangle().OffsetMin().x, high});
}
