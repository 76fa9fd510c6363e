/*
 * Lets the user sit down on a chair and get up again, with the server's consent. Coming near shows
 * the bar, and a click on it asks SpaceRoomMain for the seat; OnShowSit follows only when the
 * answer agrees. While the user sits, moving the stick asks to leave, and OnShowStand undoes what
 * OnShowSit did.
 */
#include "games/spacewolf/chairs/SpaceRoomChair.h"

#include "components/framework/UseInteractionState.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "editor/bars/ChairBar.h"
#include "games/spacewolf/chairs/SpaceRoomMain.h"
#include "player/PlayerController.h"
#include "scene/ColliderMain.h"
#include "util/UtilTool.h"

DESCRIBE(SpaceRoomChair, BuildObject)

void SpaceRoomChair::OnAwake() {
    BuildObject::OnAwake();
    UtilTool::SetColliderEnabled(this, true);
    ColliderMain::SetGobj(this);
    // The first child marks the place to sit; without children it stays null.
    chairtra = ThisNode().ChildCount() > 0 ? ThisNode().Child(0) : nullptr;
    InitBuild();
    Watcher::On(MoxEventType::ClickSitChair, {this, &SpaceRoomChair::OnClickSitChair});
}

void SpaceRoomChair::Destroyed() {
    // A chair that goes away while in use must first give the user back their movement.
    if (getsit)
        OnShowStand();
}

void SpaceRoomChair::OnInit() { getsit = false; }

// -- The button ----------------------------------------------------------------------------------------------------------

void SpaceRoomChair::SetBar(const Ref<ChairBar>& bar, int index) {
    chairbar = bar;
    chairindex = index;
    ShowBar(false);
}

void SpaceRoomChair::ShowBar(bool show) {
    if (chairbar)
        chairbar->SetVisible(show);
}

void SpaceRoomChair::TriggerGObj(const Ref<Node>& object, const Ref<Collider>& collider) {
    BuildObject::TriggerGObj(object, collider);
    // Whoever sits here already needs no button.
    if (getsit)
        return;
    Log::Info("TriggerGObj:" + ThisNode().Name());
    if (chairbar)
        chairbar->SetFollowPos(true);
    ShowBar(true);
}

void SpaceRoomChair::OutTriggerGObj(const Ref<HGObject>& object, const Ref<Collider>& collider) {
    BuildObject::OutTriggerGObj(object, collider);
    Log::Info("TriggerExitGobj:" + ThisNode().Name());
    ShowBar(false);
}

void SpaceRoomChair::OnClickSitChair(const Ref<ChairBar>& bar) {
    // Each chair hears every click and answers only to its own bar. The null check keeps a chair
    // without a bar from matching an empty one.
    if (bar && bar == chairbar)
        SpaceRoomMain::Instance()->ReadyGame(this);
}

// -- Sitting -------------------------------------------------------------------------------------------------------------

void SpaceRoomChair::OnShowSit() {
    ShowBar(false);
    getsit = true;
    auto player = PlayerController::GetInstance();
    // OnShowStand gives back with the same callback, so the two must stay alike.
    player->Take({this, &SpaceRoomChair::OnShowStand}, UseInteractionState::Game);
    Watcher::Dispatch(MessageTypes::movehandleholdup); // moving leaves it
    // Stays off for as long as the user sits; OnShowStand turns it on again.
    player->EnableCharacterController(false);
    player->SetRolePosition(chairtra);
    if (auto avatar = OwnPlayer())
        avatar->SwitchState("wolf_sit");
    WatchStick(true);
}

void SpaceRoomChair::OnShowStand() {
    getsit = false;
    WatchStick(false);
    if (auto avatar = OwnPlayer())
        avatar->SwitchState("idle");
    auto player = PlayerController::GetInstance();
    player->EnableCharacterController(true);
    player->GiveBack({this, &SpaceRoomChair::OnShowStand});
}

void SpaceRoomChair::WatchStick(bool on) {
    const Callback<float, float> leave(this, &SpaceRoomChair::CheckLeave);
    // Removed first in either case, so that sitting down twice does not leave two listeners.
    Watcher::Off(MessageTypes::movehandle, leave);
    if (on)
        Watcher::On(MessageTypes::movehandle, leave);
}

// Until they stand: the server may refuse, and they try again.
void SpaceRoomChair::CheckLeave(float x, float y) {
    // A stick at rest reports 0 on both axes and does not count as leaving. Repeated moves do no
    // harm, as CancelReady ignores them while an answer is awaited.
    if (x != 0 || y != 0)
        SpaceRoomMain::Instance()->CancelReady();
}
