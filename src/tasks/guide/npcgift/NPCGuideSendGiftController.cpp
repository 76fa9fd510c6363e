/*
 * Puts buttons over nodes in the room that have something to offer, and carries out a tap on them.
 * The controller turns the enter and exit messages of zones into offers, opens the page and hands
 * them through the view to the component that keeps one button for each node. A tap first ends the
 * offers of the zones, then opens a card or strokes the pet, and last asks for the page to close.
 * One visible button at a time is held ready for the guide to point at.
 */
#include "tasks/guide/npcgift/NPCGuideSendGiftController.h"

#include "assets/download/Fetch.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Tween.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/StillFree.h"
#include "social/cards/ImageCard2View.h"
#include "tasks/guide/npcgift/NPCGuideSendGiftTrigger.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/NewbieGuideConfig.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"
#include "util/UtilTool.h"

DESCRIBE(NPCGuideSendGiftClass, Record)
DESCRIBE(UINPCGuideSendGift_Button, Behaviour, METHODS(Btn_ClickBtn))
DESCRIBE(UINPCGuideSendGift, Behaviour, FIELDS(GiftButton))
DESCRIBE(NPCGuideSendGiftView, brask::uikit::BaseView)
DESCRIBE(NPCGuideSendGiftDataModel, brask::uikit::BaseModel)
DESCRIBE(NPCGuideSendGiftProxy, brask::uikit::BaseProxy)
DESCRIBE(NPCGuideSendGiftController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- A button --------------------------------------------------------------------------------------------------------

void UINPCGuideSendGift_Button::OnShow(const NPCGuideSendGiftClass& offer) {
    mFollow = offer.role;
    muserId = offer.userid;
    mType = offer.type;
    // The template's children bear the names of the enum values, so a rename on either side must
    // be made on both.
    for (auto kind : {NPCGuideSendGiftType::SendGiftButton, NPCGuideSendGiftType::PetMoxButton})
        ThisNode().Find(EnumName(kind))->SetActive(kind == mType);
}

void UINPCGuideSendGift_Button::LateFrame() {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!mFollow || !camera)
        return;
    // Metres above the node's own position: a node at height 1 has its gift button at 3.1 and its
    // pet button at 1.9.
    const float above = mType == NPCGuideSendGiftType::SendGiftButton ? 2.1f : 0.9f; // their head
    const Vector3 place = mFollow->Position() + Vector3::Up * above;
    // Out of view the button keeps its last place, as there is no sensible point on the screen for
    // it.
    if (ConstantUtils::IsInView(place, camera))
        ThisNode().SetLocalPosition(Vector3(
            ConstantUtils::CalWorldPositionToLocalRect(ThisNode().Parent(), place, camera)));
}

void UINPCGuideSendGift_Button::Btn_ClickBtn() {
    // Marks the offers as used before anything else, so that zones the user still stands in bring
    // no button back.
    NPCGuideSendGiftTrigger::ExitAll();
    if (mType == NPCGuideSendGiftType::PetMoxButton)
        Stroke();
    else
        SendMessage(
            GameCustomEvent::ImageCard2View,
            CardOpening{
                .uid = muserId, .isGuest = false, .role = 4, .theirRole = 4, .isShort = true});
    SendMessage(GameCustomEvent::CLOSE_NPCGuideSendGift_VIEW);
}

void UINPCGuideSendGift_Button::Stroke() {
    // The clip may come after the page has been closed, so the callback holds the pet itself and
    // nothing of this button. It gives up if the clip failed, the pet has gone or the user is no
    // longer free.
    auto came = [pet = mFollow, still = StillFree()](const Shared<engine::Clip>& clip) {
        auto user = OwnPlayer();
        if (!clip || !pet || !still())
            return;
        PlayerController::GetInstance()->PlayerReserved(clip);
        if (auto animator = pet->GetBelow<engine::Animator>())
            animator->Play("cw_mao001_beimo");
        UtilTool::SetColliderEnabled(pet, false); // or the user would stand on it
        pet->SetPosition(user->ThisNode().Position());
        pet->SetRotation(user->ThisNode().Rotation());
    };
    FetchClip("momao", came);
}

// -- All of them -----------------------------------------------------------------------------------------------------

void UINPCGuideSendGift::Created() {
    GiftButton->SetActive(false);
    Watcher::On(MessageTypes::InitNewbieGuideConfig,
                {this, &UINPCGuideSendGift::InitNewbieGuideConfig});
}

void UINPCGuideSendGift::OnShowData(const NPCGuideSendGiftClass& offer, bool isEnter) {
    if (!offer.role)
        return;
    // Looking somebody up makes an empty entry if there was none, also for an exit without an
    // enter. That is why the button is tested for null here and in the loop below.
    auto& button = mSendGiftDic[offer.role];
    if (isEnter) {
        // Buttons are kept when they are hidden, so whoever comes back gets the same copy with the
        // new offer.
        if (!button)
            button = GiftButton->Copy(&ThisNode());
        button->SetActive(true);
        button->Get<UINPCGuideSendGift_Button>()->OnShow(offer);
        // The first button shown stays the guide's; later ones don't take its place while it is
        // visible.
        if (!mShowItem) {
            mShowItem = button;
            InitNewbieGuideConfig();
        }
    } else if (button) {
        button->SetActive(false);
        if (mShowItem != button)
            return;
        mShowItem = nullptr;
        // The button that left is already switched off, so it can't be chosen again. The first one
        // still on, in the map's order, takes over, and with none left mShowItem stays null.
        for (const auto& [whom, other] : mSendGiftDic)
            if (!mShowItem && other && other->IsSwitchedOn())
                mShowItem = other;
    }
}

void UINPCGuideSendGift::InitNewbieGuideConfig() {
    if (mShowItem)
        NewbieGuideConfig::Offer(mShowItem);
}

// -- Their page ------------------------------------------------------------------------------------------------------

void NPCGuideSendGiftView::ShowAllData(const NPCGuideSendGiftClass& offer, bool isEnter) {
    if (mFrameObj)
        mFrameObj->Get<UINPCGuideSendGift>()->OnShowData(offer, isEnter);
}

void NPCGuideSendGiftController::Init() {
    BaseController::Init();
    brask::uikit::Emvc::Inst()->ModelMgr()->RegistAndInit(EnumGameModel::NPCGuideSendGiftDataModel,
                                                          "NPCGuideSendGiftDataModel");
    using C = NPCGuideSendGiftController;
    BindMsg(GameCustomEvent::OPEN_NPCGuideSendGift_VIEW, {this, &C::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_NPCGuideSendGift_VIEW, {this, &C::OnCloseView});
    Watcher::On(MessageTypes::NPCGuideSendGiftEnter, {this, &C::NPCGuideSendGiftEnter});
    Watcher::On(MessageTypes::NPCGuideSendGiftExit, {this, &C::NPCGuideSendGiftExit});
    Watcher::On(MessageTypes::SceneQuit, {this, &C::OnCloseView}); // whom they are over has gone
    Watcher::On(MessageTypes::NewbieGuide_GuideEnd, {this, &C::OnCloseView});
}

// The page opens even if the message carries no offer; then no button is added.
void NPCGuideSendGiftController::OnOpenView(const Any& message) {
    auto offer = message.As<Shared<NPCGuideSendGiftClass>>();
    UIManager::Open(mView, EnumUIView::NPCGuideSendGiftView);
    if (mView && offer)
        mView->ShowAllData(*offer, true);
}
void NPCGuideSendGiftController::OnCloseView() { UIManager::Close(mView); }

void NPCGuideSendGiftController::NPCGuideSendGiftEnter(const Ref<Node>& zone,
                                                       const std::string& userId) {
    // The test for the zone comes first, so that an empty one doesn't set the flag. Once set, it
    // turns away enters from other zones too, until the delayed call below clears it.
    if (!zone || std::exchange(mTQvTriggerEventIsEnter, true))
        return;
    auto offer = Create<NPCGuideSendGiftClass>();
    offer->role = zone;
    offer->userid = userId;
    OnOpenView(offer);
    engine::CallLater(this, 1, {this, [this] { mTQvTriggerEventIsEnter = false; }});
}
void NPCGuideSendGiftController::NPCGuideSendGiftExit(const Ref<Node>& zone) {
    // Only the role matters for leaving, since OnShowData looks up the button by it and reads
    // nothing else.
    auto left = Create<NPCGuideSendGiftClass>();
    left->role = zone;
    if (mView)
        mView->ShowAllData(*left, false);
}
