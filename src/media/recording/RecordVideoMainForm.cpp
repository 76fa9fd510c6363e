/*
 * Opens the one of two forms that fits how the phone is held, and clears the room's own buttons
 * away while the page is visible. ShowForm stores in giveBack_ how to undo this, and CloseForm
 * runs it once. SetLooksAtUser gives the touches either to the room's camera or to
 * RecordTouchMain, which passes drags on to RecordVideoManager.
 */
#include "media/recording/RecordVideoMainForm.h"

#include "components/icons/ScreenIcon.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "home/views/ScenePreForm.h"
#include "media/RecordSaveVideoView.h"
#include "media/recording/RecordVideoForm.h"
#include "media/recording/RecordVideoManager.h"
#include "player/CameraInputTouch.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tasks/NewbieGuideController.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(RecordVideoMainForm, MoxForm,
         FIELDS(m_HorizontalView, m_VerticalView, m_InputTouch, m_RecordTouch))
DESCRIBE(RecordTouchMain, Behaviour)

using brask::uikit::BaseView;
using brask::uikit::Emvc;
using engine::PointerEvent;

// -- The page ----------------------------------------------------------------------------------------------------------

void RecordVideoMainForm::OnAwake() { *instance_ = this; }

void RecordVideoMainForm::ShowForm(const Any& args) {
    // A second call would clear the way again and replace giveBack_, so it does nothing.
    if (Visible())
        return;
    // Comes before ClearTheWay, since KeepAway only acts if the page is already visible.
    MoxForm::ShowForm(args);
    SetLooksAtUser(false);
    SetWidthOrHeight(0.5f, lastHeight2, lastHeight3);
    const bool isWide = *LandScapeChange::isLandscape;
    (isWide ? m_VerticalView : m_HorizontalView)->SetVisible(false);
    (isWide ? m_HorizontalView : m_VerticalView)->OpenForm();
    ScenePreForm::MakeRoom(this, true);
    ClearTheWay(true);
    // Runs only while the room is there, which may close under this page.
    giveBack_ = Visit::Then({this, [this] {
                                 ClearTheWay(false);
                                 GoOnWithGuide();
                             }});
}

void RecordVideoMainForm::CloseForm() {
    if (!Visible())
        return;
    MoxForm::CloseForm();
    for (const auto& form : {m_HorizontalView, m_VerticalView})
        if (form->Visible())
            form->HideForm();
    ScenePreForm::MakeRoom(this, false);
    // Stands outside giveBack_, so the screen's icons come back even if the room has closed and
    // giveBack_ no longer runs.
    ScreenIcon::ScreenUIState(true);
    // The member is emptied before the call, so nothing can give back twice, even if the call
    // leads here again.
    std::exchange(giveBack_, {})();
}

void RecordVideoMainForm::Listen(bool on) {
    Hearing(this, on)(RecordSaveVideoView::GuideEndRelease, &RecordVideoMainForm::CloseForm);
}

// Exactly one of the two has the touches: with both, a drag would turn the avatar and the room's
// camera at once.
void RecordVideoMainForm::SetLooksAtUser(bool on) {
    m_InputTouch->caninput = !on;
    m_RecordTouch->ThisNode().SetActive(on);
}

void RecordVideoMainForm::ClearTheWay(bool isClear) {
    ScreenIcon::ScreenUIState(!isClear);
    songs_.HoldIf(isClear, RoomButtons::Songs);
    SendMessage(isClear ? GameCustomEvent::ClOSE_CREATE_BAG_VIEW
                        : GameCustomEvent::OPEN_CREATE_BAG_VIEW);
    Watcher::Dispatch(MessageTypes::OpenStartLeartBut, !isClear);
    if (isClear) // it comes back with the other buttons
        SendMessage(GameCustomEvent::ON_HIDE_TASK_ENTER, false);
    for (auto id : {EnumUIView::VechicleOperateView, EnumUIView::OnlineRewardView,
                    EnumUIView::UIInSceneTaskView, EnumUIView::SceneShopBuyClothView,
                    EnumUIView::UIYueQiView})
        if (auto buttons = Emvc::Inst()->ViewMgr()->GetView(id).As<BaseView>())
            isClear ? KeepAway(buttons) : buttons->LetBack(away_);
}

void RecordVideoMainForm::KeepAway(const Ref<BaseView>& buttons) {
    if (auto page = Instance(); page && page->Visible() && buttons)
        buttons->KeepAway(page->away_);
}

// Continues the beginners' guide only at its step end_talk, and only if no such guide is already
// in use. The scene's id goes along as the place where it is triggered.
void RecordVideoMainForm::GoOnWithGuide() {
    auto guides = NewbieGuideController::GetInstance();
    auto room = RoomSync::GetInstance()->GetRoomData();
    if (!guides || !room || guides->NewGuideIsUse(GuideType::NewbieGuide) || !guides->mDataModel ||
        !guides->mDataModel->CheckIsGuide(GuideType::end_talk))
        return;
    auto config = Create<NewbieGuideConfig>();
    config->mGuideType = GuideType::end_talk;
    config->mguide_trigge_pos = room->scene_id;
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, config);
}

// -- Turning the avatar ------------------------------------------------------------------------------------------------

void RecordTouchMain::OnPointerDown(const PointerEvent& event) {
    fingers_.push_back(event.pointer);
}
void RecordTouchMain::OnDrag(const PointerEvent& event) {
    // Doesn't create a manager for a drag: without one the camera can't be looking at the user.
    if (fingers_.size() == 1 && RecordVideoManager::HasInstance())
        RecordVideoManager::Instance()->SetRotate(event.delta.x, event.delta.y);
}
void RecordTouchMain::OnPointerUp(const PointerEvent& event) {
    std::erase(fingers_, event.pointer);
}
