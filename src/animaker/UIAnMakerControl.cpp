/*
 * Opens the animation maker's page together with its stage, and takes both down again. Each way in
 * sends the opening message, whose handler turns the screen, opens the page, builds the stage and
 * ties the two together; after that the show itself is begun on the stage. The view reference
 * doubles as the sign that the maker is open. Closing the page, by whatever way, ends in
 * OnViewDestroyHandler, which forgets the caller's wishes, removes the stage and turns the screen
 * back.
 */
#include "animaker/UIAnMakerControl.h"

#include "animaker/stage/AniMakerTool.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowSaving.h"
#include "animaker/stage/UnsavedShow.h"
#include "animaker/view/UIAnimationMaker.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIAnMakerControl, brask::uikit::BaseController)
DESCRIBE(UIAniProxy, brask::uikit::BaseProxy)
DESCRIBE(UIAniMakerModel, brask::uikit::BaseModel)

void UIAnMakerControl::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_UIANIMAKER, {this, &UIAnMakerControl::OnOpenAniView});
}

// -- Opening -------------------------------------------------------------------------------------------------------

void UIAnMakerControl::Open(const Callback<>& left, const Callback<>& entered,
                            const std::string& showId) {
    entered();
    // The callers use uIAniMakerView straight after Open, so the message must have been handled by
    // the time SendMessage returns.
    SendMessage(GameCustomEvent::OPEN_UIANIMAKER);
    outAction = left;
    show_id = showId;
    Log::Info("show_id " + showId);
}

void UIAnMakerControl::Load(const Callback<>& left, const Callback<>& entered,
                            const std::string& showId, const std::string& otherUserId) {
    instance->Open(left, entered, showId);
    instance->Begin(showId, otherUserId);
}

// Sets no way back of its own, so with none left over TakeOutAction gives its fallback.
void UIAnMakerControl::Load() {
    instance->SendMessage(GameCustomEvent::OPEN_UIANIMAKER);
    instance->Begin("", "");
}

void UIAnMakerControl::Begin(const std::string& showId, const std::string& otherUserId) {
    const auto& stage = uIAniMakerView->Stage();
    // The capture copies the stage reference and both ids, so this may still run after Begin has
    // returned and the caller's strings are gone.
    auto begin = [=] {
        if (showId.empty())
            stage->CreateFirstPlayer();
        else
            stage->EnterFun(showId, otherUserId);
    };
    stage->Get<UnsavedShow>()->Open(showId, {stage.Get(), begin});
}

// The texts go straight to the stage, without the step through UnsavedShow that Begin takes.
void UIAnMakerControl::LoadChange(const Callback<>& left, const Callback<>& entered,
                                  const std::string& showId, const std::string& music,
                                  const std::string& scene, const std::string& mould,
                                  const std::string& show, const std::string& camera,
                                  const std::string& extend) {
    instance->Open(left, entered, showId);
    instance->uIAniMakerView->Stage()->EnterFun_Change(music, scene, mould, show, camera, extend);
}

void UIAnMakerControl::OnOpenAniView() {
    // Asked before the screen is turned, and not while a page is open: a second opening would find
    // the maker's own landscape and take it for what the user had before.
    if (!uIAniMakerView)
        wasLandscape_ = *LandScapeChange::isLandscape;
    LandScapeChange::ScreenOrientation(true);
    if (!brask::uikit::UIManager::Open(uIAniMakerView, EnumUIView::UIAnimationMaker))
        return;
    uIAniMakerView->ListenerViewEvent(brask::uikit::EnumViewEvent::OnViewDestroy,
                                      {this, &UIAnMakerControl::OnViewDestroyHandler});
    // The stage has to stand before SetAnMakerSp, which looks for its AnimationControl in the
    // world.
    AniMgrTool::AniMakerTool::EnterScene();
    SetAnMakerSp();
}

void UIAnMakerControl::SetAnMakerSp() {
    auto stage = Node::FindBehaviour<AnimationControl>();
    stage->uIAnimationMaker = uIAniMakerView;
    uIAniMakerView->SetAnimationControl(stage);
    stage->Init(uIAniMakerView->MovePic(), uIAniMakerView->BonePicView());
    // Comes last, when page and stage know each other and the stage has its pad and marks.
    uIAniMakerView->InitStart();
}

// -- Leaving -------------------------------------------------------------------------------------------------------

Callback<> UIAnMakerControl::TakeOutAction(const Callback<>& fallback) {
    // The exchange empties outAction, so a second call gets the fallback and the caller's callback
    // can't run twice.
    return outAction ? std::exchange(outAction, {}) : fallback;
}

// Saving takes a film of the show, so the question doesn't offer it.
void UIAnMakerControl::Ask(const Callback<>& agreed) {
    auto saving = uIAniMakerView->Stage()->Get<ShowSaving>();
    // While the show is being sent, ShowSaving gets the callback and nothing is asked here.
    if (saving->IsSending())
        return saving->LeaveWhenSaved(agreed);
    saving->IsLost() ? LeaveQuestion::Ask(agreed) : agreed();
}

void UIAnMakerControl::Leave(const Callback<>& left) {
    uIAniMakerView->CloseFun();
    left();
}

void UIAnMakerControl::OnViewDestroyHandler() {
    outAction = {};
    show_id.clear();
    Log::Info("退出动作编译器");
    if (auto stage = Node::FindInWorld("AniMaker")) { // closed together with all pages
        stage->GetBelow<AnimationControl>()->OutScene();
        AniMgrTool::AniMakerTool::OutScene();
    }
    // From here on IsOpen is false and the next opening notes the orientation anew. Someone who
    // came in portrait has wasLandscape_ false and is turned back below; someone who came in
    // landscape stays so.
    uIAniMakerView = nullptr;
    if (!wasLandscape_)
        LandScapeChange::ScreenOrientation(false);
}
