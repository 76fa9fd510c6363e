/*
 * Carries a fishing rod from the moment it is taken until it is put away. InitObject hangs a new
 * node below the avatar and enters it as fishingRod in PlayerSet; LoadRod fetches the model and
 * keeps it there as fishGame. For the user's own rod InitObject also calls Listen and Play, which
 * sets isEnableControl: from then on stick, jump and buttons arrive as events and leave as clips,
 * through FishActionChange. With isEnableControl false, PerFrame goes to WatchClips instead. Both
 * PickUpExit and destruction from outside end in PutDown, which undoes all this.
 */
#include "components/fishing/FishingBinderComponent.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "components/CLoadComponent.h"
#include "components/fishing/BuoyRotateGD.h"
#include "components/framework/PAEditorComponentExtension.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/framework/UseInteractionState.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/data/Cipher.h"
#include "engine/data/Encode.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/Belongings.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/UtilTool.h"

DESCRIBE(FishingBinderComponent, TypedComponent)

using ObjComponentConfig::FishingSaveData;
using M = MessageTypes;

constexpr float Deep = 0.2f; // the water in which nobody fishes

// Sixteen random bytes make 32 hex digits. The name serves as guid_ and, for a rod without a bag
// id, as bagid too.
static std::string NewGuid() { return engine::ToHex(engine::RandomBytes(16)); }

Ref<PlayerSet> FishingBinderComponent::Hands() const {
    return rolegat ? rolegat->Get<PlayerSet>() : nullptr;
}

bool FishingBinderComponent::InDeepWater() {
    bool isDeep = OwnPlayer()->UnderWaterDepth() > Deep;
    if (isDeep)
        Toast("水中禁止钓鱼");
    return isDeep;
}

static bool IsBusy() { // such as on a horse, or with a ball
    auto state = CLoadComponent::GetInstance()->currentInteractionStateEnum;
    // Fishing itself doesn't count as busy, so the user can change one rod for another.
    bool isBusy = state != UseInteractionState::None && state != UseInteractionState::Fishing;
    if (isBusy)
        Toast("当前状态无法进行交互");
    return isBusy;
}

// -- Taking one ------------------------------------------------------------------------------------------------------

bool FishingBinderComponent::InitObject(const SavedComponent& saved) {
    auto settings = saved.record.As<FishingSaveData>();
    // A record without a first fishing item is turned down before anything is built from it.
    return saved.box && saved.icon && settings && !settings->fishingItems.empty() &&
           settings->fishingItems.front() &&
           PAEditorComponentExtension::InitObject<FishingBinderComponent>(
               ComponentClass::FishingSave, saved);
}

Ref<FishingBinderComponent> FishingBinderComponent::InitObject(const std::string& settings,
                                                               const std::string& bagid,
                                                               const Ref<RoleBase>& avatar) {
    bool isOwn = avatar && avatar == OwnPlayer();
    // Both checks show their own toast; as IsBusy comes first, the user sees one at most.
    if (isOwn && (IsBusy() || InDeepWater()))
        return {};
    auto hands = avatar ? avatar->Get<PlayerSet>() : nullptr;
    auto rod = FishingSaveData::Read(settings);
    // Empty settings leave the rod in the hand as it is. Settings that aren't empty but give no
    // rod still put the old one away below.
    if (!hands || settings.empty())
        return {};
    // Has to come before the new rod is entered, as PutDown clears fishingRod and destroys the
    // model in the hand.
    if (auto before = hands->fishingRod)
        before->PickUpExit();
    if (!rod)
        return {};

    if (isOwn) { // frees both hands
        BagToolCtr::GetInstance()->FreeHand();
        hands->ClearHold();
    }

    // Below the avatar, so that it goes with it.
    auto node = Create<Node>(NewGuid(), &avatar->ThisNode());
    auto made = node->Add<FishingBinderComponent>();
    made->cEnumType = ComponentClass::FishingSave;
    made->guid_ = node->Name();
    made->data = rod;
    // Tells a rod in the hand from a placed one. Without it PerFrame and Destroyed would do
    // nothing for this rod, and Play would make yet another.
    made->isDaoju = true;
    // Written once, as the messages sent through FishingSync carry the settings along.
    made->m_netFishingBinder = engine::ToJson(rod).Write();
    made->bagid = bagid.empty() ? node->Name() : bagid;
    made->rolegat = avatar;
    // Before Play, because LoadRod drops a model that arrives while fishingRod is not this rod.
    hands->fishingRod = made;
    if (isOwn) {
        made->Listen();
        made->Play();
    }
    return made;
}

// A placed rod gives a new one to everybody who taps it.
void FishingBinderComponent::Play() {
    if (!isDaoju) {
        if (m_TriggerExtendComponent)
            m_TriggerExtendComponent->ExecuteEvent(cEnumType, false); // the next tap asks again
        // The settings go through JSON, so the new rod has data of its own and shares none with
        // the placed one.
        InitObject(engine::ToJson(data).Write(), "", OwnPlayer());
        return;
    }
    if (IsFish())
        return;
    // isEnableControl is still false while Control runs. The movehandle event it sends therefore
    // only clears stick_ in SetInput and starts no clip.
    Control(true);
    isEnableControl = true;
    Watcher::Dispatch(M::fishThrowPoleUI, true);
    Watcher::Dispatch(M::fishPickUpExitUI, true);
    LoadRod(); // last, as it ends everything if there is no rod
}

// Called for the user's rod only, so the rods of others don't answer the user's stick and buttons.
void FishingBinderComponent::Listen() {
    Hearing hears(this);
    using F = FishingBinderComponent;
    hears(M::movehandle, &F::SetInput);
    hears(M::jumphandle, &F::Jump);
    hears(M::SceneQuit, &F::FishPickUpExitController);
    hears(M::fishThrowPoleClick, &F::FishThrowPoleEvent);
    hears(M::fishCollectPoleClick, &F::FishCollectPoleEvent);
    hears(M::fishPickUpExitController, &F::FishPickUpExitController);
    hears(M::jumponDown, &F::JumpEvent);
    hears("PaoYuGanFunction", &F::PaoYuGanFunction);
    hears("ShouYuGanFunction", &F::ShouYuGanFunction);
}

// -- Holding it ------------------------------------------------------------------------------------------------------

// With a rod in the hand the stick comes here, not to the room.
void FishingBinderComponent::Control(bool takes) {
    auto controller = PlayerController::GetInstance();
    const Callback<> end{this, &FishingBinderComponent::FishPickUpExitController};
    takes ? controller->Take(end, UseInteractionState::Fishing) : controller->GiveBack(end);
    if (auto user = OwnPlayer())
        user->SetNoActions(takes); // a fall shows no move of its own either
    if (takes)
        Watcher::Dispatch(M::movehandle, 0.f, 0.f);
    if (takes) // hides icons of other things, as both hands are taken
        Watcher::Dispatch(M::TriggerICONCLOSE);
    // start is true both for taking and for putting away; isexecute tells which of the two it is.
    NetworkController::GetInstance()->FishingSync({.isexecute = takes, .start = true}, guid_,
                                                  float(Action::fish_nayuguan_idle), isDaoju,
                                                  m_netFishingBinder);
}

// Others choose which model their rod is, which could be a house.
static bool IsTooLarge(const Ref<Node>& rod, const RoleBase& avatar) {
    constexpr float longest = 4;
    return UtilTool::GetBound(rod).Size().Length() > longest * avatar.ThisNode().Scale().y;
}

void FishingBinderComponent::LoadRod() {
    auto hands = Hands();
    if (!hands || hands->fishGame)
        return;
    auto show = [=, this](bool isThere) {
        if (!hands || hands->fishingRod != Ref(this))
            return; // the rod was put away while it loaded
        // Another load may have finished first; its model goes, so that the hand never holds two.
        Destroy(std::exchange(hands->fishGame, nullptr));
        const auto& rod = Segment();
        auto hand = rod.nodetype == 0 ? hands->HandLeftRoot() : hands->HandRightRoot();
        auto model = isThere ? ResourceManager::GetInstance()->LoadPrefabByBundle(rod.desc, hand)
                             : Ref<Node>();
        // Only the user's rod ends here with a toast. Without isEnableControl the rod stays
        // entered, just without a model.
        if (!model && isEnableControl) { // the model can't be had: ends the fishing
            Toast("加载失败");
            return PickUpExit();
        }
        if (!model)
            return;
        model->SetLocalPosition(rod.localPosition);
        model->SetLocalAngles(rod.localRotate);
        model->SetLocalScale(rod.localScale);
        // The model goes before it is entered as fishGame, so the avatar is left with an empty
        // hand but keeps its rod component.
        if (rolegat.As<Ai>() && IsTooLarge(model, *rolegat))
            return Destroy(model);
        Belongings::Keep(model);
        hands->fishGame = model;
        // The place of the float on the rod is noted now, before ThrowBuoy below can move it.
        if ((fupiaoGame = model->FindDeep("fupiao")))
            fupiao_startposition = fupiaoGame->LocalPosition();
        if (isEnableControl)
            FishActionChange(Action::fish_nayuguan_idle);
        else if (rolegat->curClipname == EnumName(Action::fish_paogan))
            ThrowBuoy(); // the line was cast before the rod had loaded
    };
    DownLoadController::GetInstance()->Download(Segment().desc, {this, show}, DownType::SceneDef,
                                                true);
}

void FishingBinderComponent::FishActionChange(Action action) {
    // The action is stored even when nothing is sent. An action that is already set ends here, so
    // a stick that keeps reporting doesn't repeat the message or restart the clip.
    if (std::exchange(fishActionEnum, action) == action || !isEnableControl)
        return;
    NetworkController::GetInstance()->FishingSync({}, guid_, float(action), isDaoju,
                                                  m_netFishingBinder);
    rolegat->SwitchState(EnumName(action), action == Action::fish_nayuguan_run ? 0.2f : 0);
}

void FishingBinderComponent::SetInput(float x, float y) {
    // Cleared before the check, so that with the line out no old direction is left for PerFrame to
    // steer by.
    stick_ = {};
    if (line_ != Line::In || !isEnableControl)
        return;
    stick_ = {x, y};
    if (x == 0 && y == 0) {
        // In the air the jump clip goes on; JumpEvent picks the next one from stick_ and isfished.
        if (!isjump)
            FishActionChange(isfished ? Action::fish_baoyu_idle : Action::fish_nayuguan_idle);
        return OwnPlayer()->StopMoveNoAciton();
    }
    if (isfished)
        EmbraceFishEnd();
    // A stick at (0.6, 0.8) has length 1 and walks; one at (1, 1) has about 1.41 and runs. Steer
    // draws the same line.
    if (!isjump)
        FishActionChange(stick_.Length() <= 1 ? Action::fish_nayuguan_walk
                                              : Action::fish_nayuguan_run);
    Steer();
}

void FishingBinderComponent::Steer() {
    Vector3 way = PlayerController::GetInstance()->WayOf(stick_);
    OwnPlayer()->SetInputNoAction(way.x, way.z, stick_.Length() <= 1);
}

void FishingBinderComponent::Jump() {
    if (!isEnableControl || line_ != Line::In || isjump)
        return;
    // Stays set until JumpEvent, so a second press in the air does nothing and SetInput leaves the
    // clip alone.
    isjump = true;
    FishActionChange(Action::fish_nayuguan_tiao);
    OwnPlayer()->JumpNoAction();
}

void FishingBinderComponent::JumpEvent(const Ref<Player>&) {
    // Ends here unless Jump of this rod set the flag, so other causes of the event change no clip.
    if (!std::exchange(isjump, false))
        return;
    bool moves = stick_ != Vector2();
    FishActionChange(isfished ? moves ? Action::fish_baoyu_run : Action::fish_baoyu_idle
                     : moves  ? Action::fish_nayuguan_run
                              : Action::fish_nayuguan_idle);
}

void FishingBinderComponent::PerFrame() {
    if (!isDaoju || !rolegat)
        return;
    if (!isEnableControl)
        return WatchClips();
    // In each frame, as the camera may turn while the stick is still.
    if (stick_ != Vector2() && line_ == Line::In)
        Steer();
    // Comes last, as the event leads to PickUpExit, which destroys this node. IsFish keeps it from
    // firing before the model is there.
    if (OwnPlayer()->UnderWaterDepth() > Deep && IsFish())
        Watcher::Dispatch(M::fishPickUpExitController);
}

// -- Putting it away -------------------------------------------------------------------------------------------------

void FishingBinderComponent::FishPickUpExitController() {
    if (isEnableControl)
        PickUpExit();
}

void FishingBinderComponent::PickUpExit() {
    // Destroyed calls PutDown a second time. By then fishingRod no longer points here and
    // isEnableControl is false, so the user isn't released twice.
    PutDown();
    Destroy(&ThisNode());
}

// Also called when the rod is destroyed from outside.
void FishingBinderComponent::PutDown() {
    HearClips(false);
    if (m_buoyGD)
        Destroy(&m_buoyGD->ThisNode()); // the float, which may be out
    // Only if this rod is still the one entered; a rod that has taken its place keeps its model.
    if (auto hands = Hands(); hands && hands->fishingRod == Ref(this)) {
        hands->fishingRod = nullptr;
        Destroy(std::exchange(hands->fishGame, nullptr));
        Destroy(std::exchange(hands->FishModel, nullptr));
    }
    if (!isEnableControl)
        return;
    EmbraceFishEnd();
    // Cleared before Control(false), so that a call of FishPickUpExitController from there doesn't
    // start the end once more.
    isEnableControl = false;
    if (auto user = OwnPlayer()) {
        user->ChangeRideParameters(0);
        user->StopMoveNoAciton();
        user->Stand();
    }
    for (const auto& buttons : {M::fishThrowPoleUI, M::fishCollectPoleUI, M::fishPickUpExitUI})
        Watcher::Dispatch(buttons, false);
    Control(false);
}

void FishingBinderComponent::Destroyed() {
    // A placed rod was never in a hand, so it has nothing to give back.
    if (!isDaoju)
        return;
    PutDown();
}

// -- Who holds one ---------------------------------------------------------------------------------------------------

bool FishingBinderComponent::IsFish() {
    auto user = OwnPlayer();
    // Goes by the model, not the component: false while the rod still loads, when ReturnBinderFish
    // already finds it.
    return user && user->Get<PlayerSet>()->fishGame;
}

Ref<FishingBinderComponent> FishingBinderComponent::ReturnBinderFish(const Ref<RoleBase>& avatar) {
    auto hands = avatar ? avatar->Get<PlayerSet>() : nullptr;
    return hands ? hands->fishingRod : nullptr;
}

bool FishingBinderComponent::UsedBagId(const std::string& bagid) {
    auto rod = ReturnBinderFish(OwnPlayer());
    // A rod taken by a tap has its random name as bagid, so it doesn't match a thing in the bag,
    // and RemoveBagid leaves it in the hand.
    return rod && rod->isEnableControl && rod->bagid == bagid;
}

void FishingBinderComponent::RemoveBagid(const std::string& bagid) {
    if (UsedBagId(bagid))
        ReturnBinderFish(OwnPlayer())->PickUpExit();
}
