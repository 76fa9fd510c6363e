#include "ugc/details/DetailPinLunPlane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/ui/Label.h"
#include "social/feed/CommentData.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/details/DetailPinLunItem.h"

DESCRIBE(DetailPinLunPlane, Behaviour,
         FIELDS(pinlunNum, pinlunGrid, tips, pingLunItem, tMP_InputField, fasongBtn),
         METHODS(FaSongClick))

void DetailPinLunPlane::Created() {
    tMP_InputField->changed.Add({this, &DetailPinLunPlane::ShowFaSongBtn});
    tMP_InputField->submitted.Add({this, [this](const std::string&) { FaSongClick(); }});
}

void DetailPinLunPlane::FirstRun() {
    page_ = ThisNode().GetAbove<engine::ScrollView>();
    page_->moved.Add({this, &DetailPinLunPlane::OnScrolled});
}

// The next comments come before the last one is in sight.
void DetailPinLunPlane::OnScrolled(const Vector2&) {
    constexpr float near = 600;
    if (page_->Offset().y > page_->Room().y - near)
        CheckRequest();
}

void DetailPinLunPlane::Show(const std::string& sceneId) {
    sceneId_ = sceneId;
    curPage = 1;
    Ask();
}

bool DetailPinLunPlane::CheckRequest() {
    if (asks_ || int(shown_.size()) >= total)
        return false;
    Ask();
    return true;
}

void DetailPinLunPlane::Ask() {
    constexpr int pageSize = 10;
    asks_ = true;
    SceneDetailsController::GetInstance()->GetScenePinLunList(
        sceneId_, {this, &DetailPinLunPlane::AddPage}, curPage, pageSize,
        {this, [this] { asks_ = false; }});
}

// New comments move the older ones to later pages, so some come twice.
void DetailPinLunPlane::AddPage(const Shared<CircleCommentList>& page) {
    asks_ = false;
    ++curPage;
    total = page->list.empty() ? int(shown_.size()) : page->total;
    for (const auto& comment : page->list)
        if (!shown_.Contains(comment->comment_id))
            AddCell(comment);
    ShowTotal();
}

Ref<Node> DetailPinLunPlane::AddCell(const Shared<CommentData>& comment) {
    shown_.push_back(comment->comment_id);
    auto cell = pingLunItem->Copy(pinlunGrid);
    cell->SetActive(true);
    cell->Get<DetailPinLunItem>()->SetData(comment);
    return cell;
}

void DetailPinLunPlane::ShowTotal() {
    tips->SetActive(shown_.empty());
    ShowTranslated(pinlunNum, "评论({0})", {ToText(total)});
}

// -- Saying something -------------------------------------------------------------------------------------------

void DetailPinLunPlane::ShowFaSongBtn(const std::string& text) {
    fasongBtn->ThisNode().SetActive(!text.empty());
}

// A refused text stays where it is.
void DetailPinLunPlane::FaSongClick() {
    const std::string text = tMP_InputField->Text();
    if (text.empty() || fasongBtn->IsBusy())
        return;
    fasongBtn->SetBusy(true);
    SceneDetailsController::GetInstance()->ScenePinLun(
        sceneId_, text, {this, &DetailPinLunPlane::AddPinLun},
        {this, [this] { fasongBtn->SetBusy(false); }});
}

void DetailPinLunPlane::AddPinLun(const Shared<CommentData>& comment) {
    fasongBtn->SetBusy(false);
    ++total;
    AddCell(comment)->SetFirstSibling();
    ShowTotal();
    tMP_InputField->SetText("");
    tMP_InputField->Deactivate();
}
