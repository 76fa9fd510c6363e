/*
 * The card of one person on the plaza, with their state and a board of messages on which the user
 * can write. ShowUser fills it, makes the person's figure answer taps, and asks for the board;
 * Disabled lets go of the person and ends that request. While the card is open, LateFrame keeps
 * the writing line above the keyboard or the emoji. CommentScrollView draws the board, either from
 * a whole list or with one entry added at its end.
 */
#include "social/plaza/ModellingCard.h"

#include "chat/panel/ExpressionGridRect.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/rows/ActionRows.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/input/Pointers.h"
#include "engine/text/PeersText.h"
#include "engine/ui/AboveKeyboard.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "social/plaza/PersonUserInfoItem.h"
#include "social/plaza/ZLDynamicController.h"
#include "ui/widgets/AgeText.h"
#include "ui/widgets/BackKey.h"
#include "ui/widgets/Draft.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(ModellingCard, Behaviour,
         FIELDS(photo, NameText, stateandTimeText, Since, Content, MP_InputField, Board, Foot),
         METHODS(AddLeaveMessage, PickEmoji))
DESCRIBE(CommentScrollView, Behaviour)

using engine::Label, engine::ListRow, engine::ListView;

// -- The card ------------------------------------------------------------------------------------------------------

void ModellingCard::Created() {
    // The keyboard's own send key takes the same way as AddLeaveMessage called from elsewhere.
    MP_InputField->submitted.Add({this, [this](const std::string&) { AddLeaveMessage(); }});
}

void ModellingCard::ShowUser(const Ref<PersonUserInfoItem>& person) {
    person_ = person;
    auto state = ZLDynamicDataModel::StateOf(*person->Person());
    // From now on CameraPersonUI counts taps on this figure instead of opening the card: one plays
    // the state, two play the mutual one and send a poke.
    person->Click = true;
    person->onClick = {this, [=] { person->ShowState(state->state_pkg_name); }};
    person->onLengthClick = {this, [=] {
                                 person->ShowState(state->mutual_pkg_name);
                                 ZLDynamicProxy::UsetPoke(person->Person()->user_id);
                             }};
    SetSelfInfo();
    // The key holds the person's id, so each person has a draft of their own.
    Draft::Show(MP_InputField, "person " + person->Person()->user_id);
    // Empties the board first, or the last person's messages would stand there until the answer
    // comes.
    Board->OnClick(List<Shared<CommentList>>());
    AskForBoard();
}

void ModellingCard::AskForBoard() {
    // Stays false until the answer is there; AddLeaveMessage looks at it to decide whether to ask
    // again.
    isBoardThere_ = false;
    auto show = [this](const List<Shared<CommentList>>& entries) {
        isBoardThere_ = true;
        Board->OnClick(entries);
    };
    ZLDynamicProxy::GetUserCommentList(board_, person_->Person()->user_id, {this, show});
}

void ModellingCard::SetSelfInfo() {
    const FruendList& person = *person_->Person();
    PictureLoader::ShowHead(photo, person.avatar, person.user_id);
    NameText->SetText(engine::PeersText(person.nickname));
    ShowTranslated(stateandTimeText, person.state->state_name);
    AgeText::Show(Since, (long long)(person.state->create_time), [](long long since) {
        return "· " + ConstantUtils::TimeShort(ConstantUtils::TransTime(std::uint64_t(since)));
    });
    const std::string says = person.state->state_content;
    // Whoever has written nothing gets a greeting in its place.
    Content->SetText(says.empty() ? Translated("欢迎来到小世界") : engine::PeersText(says));
}

void ModellingCard::Disabled() {
    // An answer to a message sent before compares its person with this one, so it won't write on a
    // closed card.
    person_ = nullptr;
    board_.End();
    CloseEmoji();
}

// -- Writing to them -----------------------------------------------------------------------------------------------

void ModellingCard::PickEmoji() {
    // The button toggles: a second tap closes the emoji.
    if (emojiPut)
        return CloseEmoji();
    emojiPut = true;
    Foot->Find("EmojiButton")->GetOrAdd<BackKey>()->SetEnabled(true); // the phone's back key, too
    auto put = [this](const std::string& emoji) {
        // The limit is checked before inserting, so an emoji goes in whole or not at all. With 98
        // used of a limit of 100, one that takes 4 is refused.
        const std::size_t length = engine::LengthInUtf16(MP_InputField->Text()) + emoji.size();
        if (int(length) <= MP_InputField->Rules().limit) // a cut emoji would show as letters
            MP_InputField->Insert(emoji);
    };
    ExpressionGridRect::LoadLayGirdEmo(1, {this, put});
}

void ModellingCard::CloseEmoji() {
    // May be called at any time, as Disabled, sending and a tap elsewhere all do; without open
    // emoji it does nothing.
    if (!std::exchange(emojiPut, false))
        return;
    ExpressionGridRect::LoadLayGirdEmo(0, {});
    Foot->Find("EmojiButton")->Get<BackKey>()->SetEnabled(false);
}

// How far the writing line has to rise from the card's lower edge: the height of the keyboard or
// of the emoji, whichever reaches further up.
float ModellingCard::Covered() const {
    const float keyboard = engine::AboveKeyboard::Over(ThisNode());
    if (!emojiPut)
        return keyboard;
    const Rect emoji = ExpressionGridRect::Instance->ThisNode().Rectangle().AreaIn(ThisNode());
    return std::max(keyboard, emoji.Top() - ThisNode().Rectangle().Area().y);
}

bool ModellingCard::IsTapElsewhere() const {
    auto fingers = engine::Pointers::Down();
    const auto& lifted = engine::Pointers::Lifted();
    // Lifted fingers count too, since a quick tap may begin and end in the same frame.
    fingers.insert(fingers.end(), lifted.begin(), lifted.end());
    auto isOn = [](const Ref<Node>& node) { return ConstantUtils::IsUIPitchOn(node); };
    // The emoji button is left out because PickEmoji closes them itself; closed here first, they
    // would open again with the same tap. The send button closes them through AddLeaveMessage.
    return std::ranges::any_of(fingers, &engine::Pointers::Finger::began) &&
           !isOn(&ExpressionGridRect::Instance->ThisNode()) && !isOn(Foot->Find("SendButton")) &&
           !isOn(Foot->Find("EmojiButton"));
}

void ModellingCard::LateFrame() {
    if (emojiPut && IsTapElsewhere())
        CloseEmoji();
    // Set in every frame, so the line follows the keyboard while it slides and comes down again
    // after it.
    Foot->Rectangle().SetAnchoredPosition({0, Covered()});
}

void ModellingCard::AddLeaveMessage() {
    const std::string text = MP_InputField->Text();
    // The order matters: empty text returns before isSending_ is set, or nothing would reset it.
    // The exchange also stops a second tap from sending the message twice.
    if (engine::Trim(text).empty() || std::exchange(isSending_, true))
        return;
    CloseEmoji(); // the emoji lie over the board
    // The person is remembered as they were at sending, because the card may be closed or show
    // somebody else when the answer comes.
    auto show = [=, this, person = person_] {
        isSending_ = false;
        if (!person_ || person_ != person)
            return;
        // The entry is made here from what was sent, so the user sees it without loading the board
        // again.
        auto entry = Create<CommentList>();
        entry->content = text;
        entry->master = Create<MasterData>();
        entry->master->user_id = OwnId();
        Board->OnClick(entry);
        if (!isBoardThere_) // the answer that is on its way may lack this entry
            AskForBoard();
    };
    // The draft's key and the text are copied now. It is forgotten after every success, even if
    // show returned early because the card has moved on to somebody else.
    auto sent = [=, about = Draft::About(MP_InputField), show = Callback<>{this, show}] {
        show();
        Draft::Forget(about, text);
    };
    // A failure only allows sending again; the text stays in the field and the draft is kept.
    ZLDynamicProxy::AddLeaveMessage(person_->Person()->user_id, text, sent,
                                    {this, [this] { isSending_ = false; }});
}

// -- The board -----------------------------------------------------------------------------------------------------

void CommentScrollView::Created() {
    list_ = Get<ListView>();
    // Starts with no rows; the two OnClick methods set the count once there are entries.
    list_->Start(0, this, &CommentScrollView::OnGetItemByIndex);
}

// Replaces the whole board and goes back to its start. The entries are stored before the count is
// set, since OnGetItemByIndex reads them by index.
void CommentScrollView::OnClick(const List<Shared<CommentList>>& entries) {
    entries_ = entries;
    list_->SetCount(int(entries_.size()), ListView::Place::Start);
    list_->Refresh();
}

void CommentScrollView::OnClick(const Shared<CommentList>& entry) {
    entries_.push_back(entry);
    list_->SetCount(int(entries_.size()));
    // Moves to the new entry at the end, so that the user sees what they have just written.
    list_->MoveTo(int(entries_.size()) - 1);
}

Ref<ListRow> CommentScrollView::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    const CommentList& entry = *entries_[std::size_t(index)];
    bool isOwn = entry.master && entry.master->user_id == OwnId();
    auto row = list->NewRow("MessageBoard");
    // An entry without a writer keeps an empty name instead of failing. The text is set in either
    // case, so nothing remains from an earlier use of the row.
    row->ThisNode().Find("Name")->Get<Label>()->SetText(
        isOwn          ? Translated("我")
        : entry.master ? engine::PeersText(entry.master->nickname)
                       : "");
    row->ThisNode().Find("Text")->Get<Label>()->SetText(engine::PeersText(entry.content));
    return row;
}
