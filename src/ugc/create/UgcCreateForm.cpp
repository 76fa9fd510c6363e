/*
 * Runs the hub's page: a toggle in the tab bar stands for the child of childviews at the same
 * position. A tap and InitIndex both end in OnClickIndex, which closes the draft view and the
 * other pages before it opens the chosen one. That is why a method that wants the draft view in
 * front has to choose the tab first. CloseForm notes the current place in left, and GoTo can lead
 * back to such a place.
 */
#include "ugc/create/UgcCreateForm.h"

#include "core/events/Hearing.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Tween.h"
#include "social/centre/sections/OwnScenes.h"
#include "ugc/SceneDetailsController.h"
#include "ugc/create/DraftView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/mvc/ScriptPages.h"

DESCRIBE(UgcCreateForm, MoxForm, FIELDS(mswitch2, childviews, draftview),
         METHODS(OnClickClose, OpenSetting))

void UgcCreateForm::OnAwake() {
    instanceview = this;
    const auto& tabs = mswitch2->ThisNode().Children();
    // Tab and page are matched by position alone, so the toggles, the children of childviews and
    // the UgcTab values have to keep the same order.
    for (int index = 0; index < int(tabs.size()); ++index)
        tabs[index]->Get<engine::Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                                             if (isOn)
                                                                 OnClickIndex(index);
                                                         }});
    if (!ScriptPages::Has(
            GameCustomEvent::OPEN_ANIMRECORD_VIEW)) // a script's page, to which all there leads
        tabs[int(UgcTab::Mimic)]->SetActive(false);
}

void UgcCreateForm::ShowForm(const Any&) {
    OpenForm();
    LandScapeChange::ScreenOrientation(false, {});
}

// Without the base's turn of the screen: a scene that opens has turned it already.
void UgcCreateForm::CloseForm() {
    HideForm();
    *left = Where();
    // -1 matches no child, so each visible page closes and none opens. This has to follow Where(),
    // since it closes the draft view and isAtOwnScenes would then be lost.
    OnClickIndex(-1);
}

UgcCreateForm::Place UgcCreateForm::Where() const {
    return {mswitch2->Chosen()->ThisNode().SiblingIndex(), draftview->Visible(),
            draftview->IsAtMyScene()};
}

// For {1, true, true} it opens the Scenes tab, then the draft view in front, then the published
// part of that. isAtPublished counts only together with isAtOwnScenes.
void UgcCreateForm::GoTo(const Place& place) {
    InitIndex(place.tab);
    if (!place.isAtOwnScenes)
        return;
    draftview->ShowForm();
    if (place.isAtPublished)
        draftview->OpenMyScene();
}

void UgcCreateForm::Listen(bool on) {
    Hearing change(this, on);
    change(MoxEventType::EnterUGC, &UgcCreateForm::EnterUGC);
    change(MoxEventType::OpenDeleDraft, &UgcCreateForm::OnOpenDeleDraft);
    change(GameCustomEvent::LandScapeChange, &UgcCreateForm::OnTurned);
}

// -- Tabs ----------------------------------------------------------------------------------------------------------

void UgcCreateForm::InitIndex(int index) {
    const auto& tabs = mswitch2->ThisNode().Children();
    // An index outside the bar changes nothing: the page that is open stays.
    if (index < 0 || index >= int(tabs.size()))
        return;
    // Silently, then OnClickIndex by hand: a toggle that is on already would have no change to
    // report, and one that did report would open its page twice.
    tabs[index]->Get<engine::Toggle>()->SetOnSilently(true);
    OnClickIndex(index);
}

// The others close first, since one of them may lie in front.
void UgcCreateForm::OnClickIndex(int index) {
    draftview->CloseForm();
    const auto forms = childviews->Children();
    // The chosen page is not closed even if it is open: OpenForm simply runs on it again, which is
    // how the same tab loads anew.
    for (int i = 0; i < int(forms.size()); ++i)
        if (auto form = forms[i]->Get<MoxForm>(); i != index && form->Visible())
            form->CloseForm();
    if (index < 0)
        return;
    engine::Pointers::Forget(ThisNode()); // a double tap on "All" would reach a work
    ShowChosenTab();
    forms[index]->Get<MoxForm>()->OpenForm();
}

void UgcCreateForm::ShowChosenTab() {
    auto show = [this] { // once the tabs have their places
        if (auto tab = mswitch2->Chosen())
            engine::ScrollView::BringToCentre(tab->ThisNode());
    };
    engine::CallLater(this, 0, {this, show});
}

void UgcCreateForm::ShowDrafts() { draftview->ShowForm(); }

void UgcCreateForm::ShowReleSceneView() {
    InitIndex(int(UgcTab::Hot));
    draftview->ShowForm();
    draftview->OpenMyScene();
}

// -- Buttons -------------------------------------------------------------------------------------------------------

void UgcCreateForm::OnClickClose() {
    engine::KeepMemory keep; // the page ends in here
    // Moved to a local before the message goes out, because the page closes during it. The
    // exchange also leaves closecb empty, so the callback cannot run at a second close.
    auto closed = std::exchange(closecb, {});
    SendMessage(GameCustomEvent::CLOSE_GUCCREATE_VIEW);
    if (auto bar = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::HomeView))
        bar->Show();
    closed();
}

void UgcCreateForm::OpenSetting() { SendMessage(GameCustomEvent::SystemSetingView); }

// -- Works ---------------------------------------------------------------------------------------------------------

void UgcCreateForm::EnterUGC(const std::string& goodsId) {
    SceneDetailsController::GetInstance()->ShowForSale(goodsId);
}

// The event brings just an id, so Delete gets a fresh record in which nothing but scene_id is
// filled in.
void UgcCreateForm::OnOpenDeleDraft(const std::string& sceneId) {
    auto scene = Create<SceneListData>();
    scene->scene_id = sceneId;
    OwnScenes::Delete(scene);
}
