/*
 * Turns what the user types, taps or picks into ChatMessage calls on the chat view, which
 * InitChatInput has to hand over before anything can be sent. The panel and the keyboard take
 * turns: the handlers only change isOpen_ or the focus of the field. LateFrame reads both and
 * slides the bar to the height they need.
 */
#include "social/messages/UIChatInput.h"

#include "chat/messages/JsonChatDataList.h"
#include "chat/panel/CommonChatSystemView.h"
#include "engine/base/Text.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/ui/AboveKeyboard.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "media/album/PhotoVideoController.h"
#include "social/messages/UIChatShow.h"
#include "ui/emoji/EmojiField.h"
#include "ui/widgets/Draft.h"

DESCRIBE(UIChatInput, Behaviour, FIELDS(Field, Bar, Panel, phrase, emoji),
         METHODS(Btn_FaSongFun, Btn_BiaoQingFun, ClosePanel, Btn_PaiZhaoFun))

void UIChatInput::Created() {
    Field->submitted.Add({this, [this](const std::string&) { Btn_FaSongFun(); }});
    // Focus brings the keyboard, so the panel gives way.
    Field->activated.Add({this, [this] { isOpen_ = false; }});
    FillPanel();
}

void UIChatInput::InitChatInput(const Ref<UIChatShow>& chat, const std::string& userId) {
    chat_ = chat;
    // The same user again keeps the text and the open panel, but the chat view is taken over even
    // then.
    if (userId == userId_)
        return;
    userId_ = userId;
    Draft::Show(Field, "chat " + userId);
    isOpen_ = false;
}

// -- Writing ----------------------------------------------------------------------------------------------

void UIChatInput::Btn_FaSongFun() {
    // Set before the check for blanks, so that enter in an empty field keeps the keyboard too.
    // With the panel open it stays false, as a new focus would close the panel through
    // `activated`.
    saysMore_ = !isOpen_; // the keyboard stays for the next text
    std::string text = Field->Text();
    if (text.find_first_not_of(" \t\r\n") == std::string::npos)
        return;
    Field->SetText("");
    chat_->ChatMessage(ChatType::normal, EmojiField::ToSend(text));
}

void UIChatInput::Btn_PaiZhaoFun() {
    auto chosen = [this, userId = userId_](int kind,
                                           const List<Shared<JsonPhotoVideoDataList>>& items) {
        if (userId != userId_)
            return; // another chat has taken this one's place
        // Each item becomes a message of its own, with no text and its JSON in `extend`, where
        // UIChatItem::SetPhoto reads it. `kind` is cast as it is, so the album has to count kinds
        // as ChatType does.
        for (const auto& item : items)
            chat_->ChatMessage(ChatType(kind), "", engine::ToJson(item).Write());
    };
    auto album = PhotoVideoController::GetInstance();
    album->mDataModel->SetPhotoVideoType(PhotoVideoType::ChatPhotoAlbum);
    album->SetPhotoVideoCall({this, chosen});
    SendMessage(GameCustomEvent::OPEN_PhotoVideo_VIEW);
}

// -- Emoji, and what one says often -----------------------------------------------------------------------

void UIChatInput::FillPanel() {
    auto add = [this](const Ref<Node>& sample, const std::string& text,
                      const std::function<void()>& pick) {
        auto made = sample->CopyAs(text, sample->Parent());
        made->SetActive(true);
        made->GetBelow<engine::Label>(Inactive::Include)->SetText(text);
        made->Get<engine::Button>()->clicked.Add({this, pick});
    };
    for (const std::string& said : CommonChatSystemView::ShortCutWord)
        add(phrase, said, [=, this] {
            // The phrase is copied into the handler, but chat_ is read at the tap, so buttons made
            // once serve whichever chat is open.
            isOpen_ = false;
            chat_->ChatMessage(ChatType::normal, said);
        });
    constexpr int EmojiCount = 30;
    for (int i = 1; i <= EmojiCount; ++i) {
        std::string tag = Format("<sprite={0}>", i);
        add(emoji, tag, [=, this] { Field->Get<EmojiField>()->Add(tag); });
    }
}

void UIChatInput::Btn_BiaoQingFun() {
    isOpen_ = !isOpen_;
    // Closing the panel here gives the keyboard back, while ClosePanel leaves both down.
    isOpen_ ? Field->Deactivate() : Field->Activate();
}

// -- Its place --------------------------------------------------------------------------------------------

float UIChatInput::Height() const { return below_ + Bar->Rectangle().Height(); }

void UIChatInput::LateFrame() {
    if (std::exchange(saysMore_, false)) // the field lets go of the keyboard when enter is hit
        Field->Activate();
    constexpr float Seconds = 0.24f;
    const float panel = Panel->Rectangle().Height(),
                keyboard = engine::AboveKeyboard::Over(*ThisNode().Parent());
    // The two overlap and don't add up: a panel of 300 and a keyboard of 500 lift the bar by 500.
    float wanted = std::max(isOpen_ ? panel : 0, keyboard);
    if (std::exchange(covers_, wanted > 0) != covers_)
        chat_->ToNewest();
    // A panel of 480 slides at 2000 a second. The cap of 0.1 seconds limits a slow frame to 200,
    // so that it still looks like a slide.
    float step = panel / Seconds * std::min(Clock::RealFrameTime(), 0.1f);
    below_ += std::clamp(wanted - below_, -step, step);
    // While it closes, the panel stays on until it has sunk to the keyboard's height, or to 0
    // without one. While it is on, the node sits lower by its height: with 100 of 300 in sight, at
    // -200.
    Panel->SetActive(isOpen_ || below_ > keyboard);
    ThisNode().Rectangle().SetAnchoredPosition({0, below_ - (Panel->IsSwitchedOn() ? panel : 0)});
}
