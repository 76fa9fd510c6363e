/*
 * Keeps the comments of one scene as cells, loads them page by page and sends new ones. Show
 * clears what was there and asks for the first page; later ones are asked for by CheckRequest when
 * the end of the list comes in sight. Answers pass through opened_, so that those from before the
 * latest Show are dropped. The writing half switches between the keyboard and the emoji list, and
 * while either is in use inputEndMask1 is on and a tap on it ends the writing.
 */
#include "ugc/details/DetailPinLunPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Pointers.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/details/DetailPinLunItem.h"
#include "ui/emoji/DTEmojiSelectList.h"
#include "ui/emoji/EmojiField.h"
#include "ui/lists/EndInSight.h"
#include "ui/widgets/Draft.h"

DESCRIBE(DetailPinLunPlane, Behaviour,
         FIELDS(pinlunNum, pinlunGrid, tips, pingLunItem, tMP_InputField, fasongBtn,
                dTEmojiSelectList, bar, room),
         METHODS(FaSongClick, BiaoQingClick))

void DetailPinLunPlane::Created() {
    tMP_InputField->changed.Add({this, &DetailPinLunPlane::ShowFaSongBtn});
    tMP_InputField->submitted.Add({this, [this](const std::string&) { FaSongClick(); }});
    tMP_InputField->activated.Add({this, &DetailPinLunPlane::OnSelect});
    tMP_InputField->ended.Add({this, [this](const std::string&) { OnInputEnd(); }});
    Watcher::On(Voted, {this, &DetailPinLunPlane::TakeVote});
}

void DetailPinLunPlane::FirstRun() {
    page_ = ThisNode().GetAbove<engine::ScrollView>();
    inputEndMask1 = page_->ThisNode().Parent()->Find("inputEndMask1");
    inputEndMask1->Get<engine::Button>()->clicked.Add({this, &DetailPinLunPlane::OnInputEnd});
}

void DetailPinLunPlane::Show(const std::string& sceneId) {
    for (const auto& cell : std::exchange(cells_, {}))
        Destroy(cell);
    comments_ = {};
    total = 0;
    sceneId_ = sceneId;
    Draft::Show(tMP_InputField, "scene " + sceneId);
    // Has to come before Ask, which wraps its callbacks in opened_: only those made after this
    // call belong to the scene now shown.
    opened_.Next();
    fasongBtn->SetBusy(false); // what is still being sent belongs to the other one
    tips->SetActive(false);
    pinlunNum->SetText("");
    EndInSight::Watch(ThisNode().GetAbove<engine::ScrollView>(),
                      {this, &DetailPinLunPlane::CheckRequest});
    // Not by way of CheckRequest: a request for the scene before may have left asks_ set, and then
    // nothing would be asked.
    Ask();
}

void DetailPinLunPlane::CheckRequest() {
    if (!asks_ && !comments_.isComplete)
        Ask();
}

void DetailPinLunPlane::Ask() {
    constexpr int pageSize = 10;
    // Holds off a second request for the same page while the user scrolls on; AddPage and OnNoPage
    // clear it.
    asks_ = true;
    SceneDetailsController::GetInstance()->GetScenePinLunList(
        sceneId_, opened_.IfWanted(this, &DetailPinLunPlane::AddPage), comments_.page + 1, pageSize,
        opened_.IfWanted(this, &DetailPinLunPlane::OnNoPage));
}

void DetailPinLunPlane::OnNoPage() { asks_ = false; }

void DetailPinLunPlane::AddPage(const Shared<CircleCommentList>& page) {
    // Cleared first, or the CheckRequest at the end would do nothing.
    asks_ = false;
    const auto before = comments_.rows.size();
    comments_.Add(page->list, page->total, &CommentData::comment_id);
    total = page->total;
    // Comments already known by their id get no second row, so cells are made only for what was
    // added: with 10 rows before and 13 now, for three.
    for (auto i = before; i < comments_.rows.size(); ++i)
        AddCell(comments_.rows[i]);
    ShowTotal();
    if (comments_.rows.size() == before) // new ones have moved the known ones to this page
        CheckRequest();
}

Ref<Node> DetailPinLunPlane::AddCell(const Shared<CommentData>& comment) {
    auto cell = pingLunItem->Copy(pinlunGrid);
    cells_.push_back(cell);
    cell->SetActive(true);
    cell->Get<DetailPinLunItem>()->SetData(comment);
    return cell;
}

void DetailPinLunPlane::TakeVote(const std::string& sceneId, const std::string& commentId,
                                 const int& vote) {
    if (sceneId == sceneId_)
        for (const auto& cell : cells_)
            cell->Get<DetailPinLunItem>()->TakeVote(commentId, vote);
}

void DetailPinLunPlane::ShowTotal() {
    const int shown = int(comments_.rows.size());
    tips->SetActive(shown == 0);
    // The rows on hand can outnumber the total that the server gave, so the larger one counts: a
    // total of 12 with 13 rows shows 13. Without rows it is 0, whatever the total says.
    const int count = shown == 0 ? 0 : std::max(total, shown);
    pinlunNum->SetText(Format("{0}({1})", Translated("评论"), count));
}

// -- Saying something -------------------------------------------------------------------------------------------

void DetailPinLunPlane::ShowFaSongBtn(const std::string& text) {
    fasongBtn->ThisNode().SetActive(!text.empty());
}

// A refused text stays where it is.
void DetailPinLunPlane::FaSongClick() {
    // The keyboard's submit comes here as well as the button, and the button also shows for a text
    // of spaces, so both cases are stopped here.
    if (engine::Trim(tMP_InputField->Text()).empty() || fasongBtn->IsBusy())
        return;
    fasongBtn->SetBusy(true);
    // Kept as typed, since AddPinLun compares it with the field to see whether the user has
    // written on.
    sent_ = tMP_InputField->Text();
    // Only `show` depends on the scene still being open. The draft is forgotten even if another
    // one has been opened meanwhile, because the text was posted all the same; `about` is
    // therefore taken now, before Show can give the field another draft.
    auto said = [about = Draft::About(tMP_InputField), text = sent_,
                 show =
                     opened_.IfWanted(this, &DetailPinLunPlane::AddPinLun)](const auto& comment) {
        show(comment);
        Draft::Forget(about, text);
    };
    SceneDetailsController::GetInstance()->ScenePinLun(
        sceneId_, sent_, Callback<Shared<CommentData>>(said),
        opened_.IfWanted(this, &DetailPinLunPlane::OnNotSaid));
}

void DetailPinLunPlane::OnNotSaid() { fasongBtn->SetBusy(false); }

void DetailPinLunPlane::AddPinLun(const Shared<CommentData>& comment) {
    fasongBtn->SetBusy(false);
    auto isIt = [&](const auto& known) { return known->comment_id == comment->comment_id; };
    if (std::ranges::none_of(comments_.rows, isIt)) { // a page that came meanwhile may have it
        ++total;
        comments_.PutFirst(comment, &CommentData::comment_id);
        // On top, as PutFirst does with the row. In cells_ it stands last, so the order there
        // differs from the rows; TakeVote goes by id and needs none.
        AddCell(comment)->SetFirstSibling();
        ShowTotal();
    }
    if (tMP_InputField->Text() != sent_) // the user is writing the next one
        return;
    tMP_InputField->SetText("");
    tMP_InputField->Deactivate();
    OnInputEnd();
}

void DetailPinLunPlane::OnSelect() {
    SetEmojiSelectListActive(false);
    OnInputStart();
}

void DetailPinLunPlane::BiaoQingClick() {
    // Activating the field is enough to go back to the keyboard: its event runs OnSelect, which
    // hides the emoji.
    if (dTEmojiSelectList->ThisNode().IsSwitchedOn())
        return tMP_InputField->Activate();
    // Before the list opens, because the field's `ended` event leads to OnInputEnd, which would
    // hide the list and the mask again.
    tMP_InputField->Deactivate();
    SetEmojiSelectListActive(true);
    OnInputStart();
}

void DetailPinLunPlane::SetEmojiSelectListActive(bool isshow) {
    dTEmojiSelectList->SetActive(isshow);
    if (isshow)
        dTEmojiSelectList->SetShow({tMP_InputField->Get<EmojiField>(), &EmojiField::Add});
}

void DetailPinLunPlane::OnInputStart() {
    inputEndMask1->SetActive(true);
    bar->SetOverridesSorting(true);
    room->SetActive(true);
    // The room has just made the content taller; ScrollTo needs the new layout to find the place
    // of the field.
    engine::RebuildLayout(*page_->content);
    page_->ScrollTo(tMP_InputField->ThisNode(), engine::ScrollView::Bring::ToCentre);
}

void DetailPinLunPlane::OnInputEnd() {
    if (!dTEmojiSelectList || !inputEndMask1)
        return; // the page ends while the field is in use
    SetEmojiSelectListActive(false);
    inputEndMask1->SetActive(false);
    bar->SetOverridesSorting(false);
}

// The room goes when no finger is down: else the page might glide away below one that is about to send.
void DetailPinLunPlane::LateFrame() {
    if (room->IsSwitchedOn() && !inputEndMask1->IsSwitchedOn() && engine::Pointers::Down().empty())
        room->SetActive(false);
}
