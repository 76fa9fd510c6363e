/*
 * Shows the guide's page over the home and hands the user's choices on. The controller opens and
 * closes the form by messages; ShowForm and CloseForm cover and uncover the home as a pair, and
 * the replies in localdata live until CloseForm. Choices that lead back to the home send the close
 * message first and then call SceneHomeForm, or go through OpenAnew, where SceneHomeManager's Ask
 * decides when the home opens again. The room, friend and object lists are worked from here
 * without leaving the page.
 */
#include "home/guide/SceneHomeGuideForm.h"

#include "core/module/HEventMain.h"
#include "home/guide/SceneHomeExtendGuideItem.h"
#include "home/guide/scenehomeguideobjlistview.h"
#include "home/guide/scenehomeguidequitview.h"
#include "home/guide/scenehomeguideroomlistview.h"
#include "home/manager/SceneHomeManager.h"
#include "home/page/SceneHomeForm.h"
#include "home/views/ScenePreForm.h"
#include "net/http/SharedCall.h"

DESCRIBE(SceneHomeGuideForm, MoxForm,
         FIELDS(topmenu, roomlistview, objlistview, quitview, releasebtn),
         METHODS(ShowRooms, ShowFriends, SaveArea, EnterHomeScane, BackToHomeView, ClearFamilyArea,
                 ShowScroe, ShowContinue, OnClickClose))
DESCRIBE(SceneHomeGuideView, FormView)
DESCRIBE(SceneHomeGuideController, PageController)
DESCRIBE(scenehomeguidecompletestepview, MoxForm, METHODS(OnClickComplete))
DESCRIBE(scenehomeguidescoreview, MoxForm, METHODS(CompleteScore))
DESCRIBE(scenehomeguidepriceview, MoxForm, METHODS(CompletePrice))

// -- Its life --------------------------------------------------------------------------------------------------------

void SceneHomeGuideForm::OnAwake() {
    MoxForm::OnAwake();
    *instance = this;
}

// The home's page turns the screen back.
void SceneHomeGuideForm::ShowForm(const Any&) {
    OpenForm();
    // The button starts hidden at each opening, whatever the last one left; ShowRelase brings it
    // back.
    StartRelase();
    SetScreenLandscapeLeft();
    if (auto home = SceneHomeForm::Instance()) {
        home->SetCovered(true);
        ScenePreForm::MakeRoom(this, true);
    }
}

void SceneHomeGuideForm::CloseForm() {
    HideForm();
    // The replies end with the page, so the next opening asks the server again.
    localdata.clear();
    if (auto home = SceneHomeForm::Instance())
        home->SetCovered(false);
    ScenePreForm::MakeRoom(this, false);
}

void SceneHomeGuideForm::OnClickClose() { SendMessage(GameCustomEvent::CLOSE_SCENEHOMEGUIDE_VIEW); }

// -- Points ----------------------------------------------------------------------------------------------------------

void SceneHomeGuideForm::GuideExtendPoint(const Point& point, const Callback<>& action) {
    // For a known point `action` runs at once, before this call returns; otherwise it runs when
    // the reply comes. Callers must cope with both.
    if (localdata.contains(point->id))
        return action();
    auto came = [=, this](const Json& reply) {
        // Stored before `action` runs, so that it can find the reply under the point's id. A
        // failed call stores nothing, and the next call for that point asks again.
        localdata[point->id] = reply;
        action();
    };
    SharedCall::Ask(PROTOCOLS::familyRoomStructureList,
                    {{"scene_id", point->scene_id}, {"pos_node", point->pos_node}},
                    Callback<Json>(this, came), &SharedCall::Ignore);
}

void SceneHomeGuideForm::OnSelectPointItem(const Ref<SceneHomeExtendGuideItem>& item) {
    item->OnSelected();
}
void SceneHomeGuideForm::ContinueGuide() {
    Mox_HL::HEventMain::EventTrigger(Mox_HL::EventType::ContinueGuideExtendPoint);
}
void SceneHomeGuideForm::ShowRelase() { releasebtn->SetActive(true); }
void SceneHomeGuideForm::StartRelase() { releasebtn->SetActive(false); }

// -- The steps -------------------------------------------------------------------------------------------------------

// Asks about unsaved work first.
static void OpenAnew(SceneHomeForm::Anew how) {
    SendMessage(GameCustomEvent::CLOSE_SCENEHOMEGUIDE_VIEW);
    // Only `how` is captured, so the answer doesn't need this page, which has been told to close
    // by then. SceneHomeForm is looked up when the answer comes, not when the question is put.
    SceneHomeManager::Instance()->Ask([how] { SceneHomeForm::Instance()->OpenAnew(how); });
}

void SceneHomeGuideForm::ShowComplete(const Callback<>& action) { action(); }
void SceneHomeGuideForm::ShowScroe() { ShowContinue(); }
void SceneHomeGuideForm::ShowPrice() {}

void SceneHomeGuideForm::ShowContinue() { OpenAnew(SceneHomeForm::Anew::Above); }

void scenehomeguidecompletestepview::OnClickComplete() {
    // The panel hides before the callback, so whatever the callback opens doesn't find it still
    // showing.
    HideForm();
    clickcomplete();
}
void scenehomeguidescoreview::CompleteScore() {
    HideForm();
    SceneHomeGuideForm::Instance()->ShowPrice();
}
void scenehomeguidepriceview::CompletePrice() {
    HideForm();
    SceneHomeGuideForm::Instance()->ShowContinue();
}

// -- The home --------------------------------------------------------------------------------------------------------

void SceneHomeGuideForm::ShowRooms() {
    topmenu->SetActive(false); // it would show from behind the list
    // Set before the list opens, since this callback is what brings the hidden menu back.
    roomlistview->SetCloseBack({this, [this] { topmenu->SetActive(true); }});
    roomlistview->OpenForm();
}
void SceneHomeGuideForm::ShowFriends() { quitview->OpenForm(); }

void SceneHomeGuideForm::SaveArea() { objlistview->SaveAreaCombin(); }

void SceneHomeGuideForm::EnterHomeScane() { OpenAnew(SceneHomeForm::Anew::Inside); }
void SceneHomeGuideForm::BackToHomeView() { // it asks first
    // The guide's page is told to close before the home's page takes over, here and in
    // ClearFamilyArea.
    OnClickClose();
    SceneHomeForm::Instance()->CloseDecorationView();
}
void SceneHomeGuideForm::ClearFamilyArea() { // it asks first
    OnClickClose();
    SceneHomeForm::Instance()->ClearFamilyArea();
}

// -- Its page --------------------------------------------------------------------------------------------------------

void SceneHomeGuideController::Init() {
    PageController::Init();
    BindMsg(GameCustomEvent::CLOSE_SCENEPRE_VIEW,
            {this, &SceneHomeGuideController::Close}); // the home is left
}
