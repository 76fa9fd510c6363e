/*
 * Runs a passage through a door as a chain of callbacks. A door draws one of its targets, the
 * server is asked about it, the user agrees to leave, and the avatar walks in while the screen
 * closes. Then the hub is passed and the room entered or the own home built. When a room is ready,
 * SceneCreateOk finds the door with the same id and the avatar walks out of it. isjump keeps other
 * doors shut, while jump_ and isWanted_ stop answers that belong to an ended or overtaken jump.
 */
#include "hub/doors/JumpInSceneCtr.h"

#include "components/framework/SceneElement.h"
#include "config/GameDefine.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "home/MayGoHome.h"
#include "home/manager/SceneHomeManager.h"
#include "hub/HomeController.h"
#include "hub/doors/JumpSceneComponent.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/Player.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/others/FreePlace.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "room/Whereabouts.h"
#include "scene/LoadController.h"
#include "scene/document/CustomScenesData.h"
#include "scene/loading/LoadJumpView.h"
#include "tasks/NewbieGuideController.h"
#include "ugc/SceneDetailsController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

DESCRIBE(JumpInSceneCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void JumpInSceneCtr::Init() {
    BaseController::Init();
    instance = this;
    Watcher::On(MessageTypes::JumpScene, {this, &JumpInSceneCtr::OnDoor});
    // The room that this jump enters itself is roomDataInit and passes; another one that opens
    // during a jump ends it.
    Watcher::On(RoomDoors::Opens, {this, [this](const auto& room) {
                                       if (isjump && room != roomDataInit)
                                           GiveWay(); // the user goes to another room
                                   }});
    Watcher::On(MessageTypes::SceneCreateOk, {this, &JumpInSceneCtr::SceneCreateOk});
}

// Reading clears the flag, so a second call for the same jump gets false.
bool JumpInSceneCtr::GetIsLeaveTeam() { return std::exchange(mIsLeaveTeam, false); }

void JumpInSceneCtr::ResetJump() {
    // Next comes first, so that callbacks still waiting for an answer, the walk or the user's
    // consent don't go on with the fields cleared below.
    jump_.Next();
    isjump = mIsLeaveTeam = false;
    jumpSceneComponent = nullptr;
    door_ = nullptr;
    randomjumproomid.clear();
    CloseView();
}

// -- Where the door leads ------------------------------------------------------------------------------------------

bool JumpInSceneCtr::MayPass(const Door& door) const {
    // A door with isguide set passes at once. Others wait only while the newbie guide is in use;
    // with no guide controller they open too.
    auto guides = NewbieGuideController::GetInstance();
    return door.isguide || !guides || !guides->NewGuideIsUse(GuideType::NewbieGuide);
}

void JumpInSceneCtr::OnDoor(const Ref<JumpSceneComponent>& door, const bool& isLeaveTeam) {
    // A door touched during a jump is dropped, not kept for later. The data is tested here because
    // Open reads it without asking.
    if (!isjump && door->data && MayPass(*door->data))
        Open(door, isLeaveTeam);
}

void JumpInSceneCtr::Open(const Ref<JumpSceneComponent>& door, bool isLeaveTeam) {
    auto rooms = engine::Split(door->data->roomid, ",");
    if (rooms.empty())
        return;
    // The new turn and the wish must both be set before the requests below, since WhileJumping
    // ties their callbacks to this turn and asks isWanted_ when the answer comes.
    jump_.Next();
    isWanted_ = RoomDoors::Wish();
    isjump = true;
    mIsLeaveTeam = isLeaveTeam;
    jumpSceneComponent = door;
    door_ = door->data;
    randomjumproomid = rooms[GameTool::Random(0, int(rooms.size()))];
    // With "12,15" the drawn room is asked for. With "touserhome" alone MayGoHome has to agree
    // first. With "12,touserhome" and the second one drawn, roomid as a whole isn't ToOwnHome, so
    // the home is asked for directly.
    if (randomjumproomid != Door::ToOwnHome)
        GetRoomData2();
    else if (door_->roomid == Door::ToOwnHome)
        MayGoHome(WhileJumping(&JumpInSceneCtr::OnMayGoHome), WhileJumping(&JumpInSceneCtr::Fail));
    else
        GetfamilyData2(); // a home drawn by chance is open to everybody
}

void JumpInSceneCtr::OnMayGoHome(const bool& may) {
    if (may)
        GetfamilyData2();
    else
        ResetJump();
}

template <class... A>
Callback<A...> JumpInSceneCtr::WhileJumping(void (JumpInSceneCtr::*then)(const A&...)) {
    // Two guards stand before the step: the turn drops the callback silently once the jump has
    // ended, and isWanted_ turns it into GiveWay if something else was chosen. isWanted_ is read
    // when the answer comes, so a wish renewed in between counts.
    return jump_.IfWanted(
        [=, this](const A&... answer) { isWanted_() ? (this->*then)(answer...) : GiveWay(); });
}

// Gives up the door for another way, such as an invitation that was followed since.
void JumpInSceneCtr::GiveWay() {
    // Must be read before ResetJump, which closes the view. An open view means that MoveToTarGet
    // has already sent the avatar off and hidden the room's page, which is then undone below,
    // provided the user is still in a room.
    const bool isWalkingIn = bool(jumpView);
    ResetJump();
    if (!isWalkingIn || !RoomSync::GetInstance()->IsInRoom())
        return;
    auto player = PlayerController::GetInstance(); // stays, if the other way leads nowhere
    player->StopMoveToTarGet();
    player->EnableCharacterController(true);
    SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
}

// The door stays shut, and the next one may open.
void JumpInSceneCtr::Fail(const Json& reply) {
    ResetJump();
    RoomDoors::SayShut(reply);
}

void JumpInSceneCtr::GetRoomData2() {
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", randomjumproomid}},
                    WhileJumping(&JumpInSceneCtr::OnRoom), WhileJumping(&JumpInSceneCtr::Fail),
                    Asking::Quiet);
}

void JumpInSceneCtr::OnRoom(const Json& reply) {
    roomDataInit = engine::FromJson<RoomData>(reply["room_data"]);
    // A reply without a readable room, or with one that has no id, counts as a failure and is
    // shown as such. A room that MayEnter refuses only ends the jump, with no message from here.
    if (!roomDataInit || roomDataInit->room_id.empty())
        return Fail(reply);
    if (SceneDetailsController::GetInstance()->MayEnter(*roomDataInit))
        AskToLeave();
    else
        ResetJump();
}

void JumpInSceneCtr::GetfamilyData2() {
    SharedCall::Ask(PROTOCOLS::family_familySceneId, {}, WhileJumping(&JumpInSceneCtr::OnOwnHome),
                    WhileJumping(&JumpInSceneCtr::Fail));
}

void JumpInSceneCtr::OnOwnHome(const Json& reply) {
    // Kept until GetfamilyData asks for the scene itself, which happens only after the hub has
    // been reached.
    familyscene_id = reply["scene_id"].AsText();
    AskToLeave();
}

// Asks only now: the user may have begun something before the answer came. Who stays can take any door again.
void JumpInSceneCtr::AskToLeave() {
    isjump = false;
    // The flag for the team travels inside the callback, so GetIsLeaveTeam gives false while the
    // question is open. If another door is taken meanwhile, its Next makes this consent void;
    // otherwise consent puts both flags back.
    auto agreed = [this, isLeaveTeam = std::exchange(mIsLeaveTeam, false)] {
        isjump = true;
        mIsLeaveTeam = isLeaveTeam;
        isWanted_ = RoomDoors::Wish(); // the newest wish, whatever was chosen while they thought
        MoveToTarGet();
    };
    Whereabouts::AskFirst(jump_.IfWanted(agreed));
}

// -- In ---------------------------------------------------------------------------------------------------------------

void JumpInSceneCtr::MoveToTarGet() {
    if (!jumpSceneComponent) // the room was left meanwhile
        return ResetJump();
    Watcher::Dispatch(MessageTypes::OnClickExitProp);             // who aims walks in another way
    SendMessage(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, false); // the user may turn back
    // The point is stored in the door's own space, so it needs the door's node, which exists only
    // while its room does.
    Vector3 inside = jumpSceneComponent->ThisNode().PointToWorld(door_->endLocalPoint);
    // Nothing waits for the end of this walk: the jump goes on when the view has closed the
    // screen.
    PlayerController::GetInstance()->MoveToTarGet(inside, {});
    OpenView(false, WhileJumping(&JumpInSceneCtr::ToJump));
}

void JumpInSceneCtr::ToJump() {
    // The screen may be closed before the avatar arrives, so the walk is broken off here.
    PlayerController::GetInstance()->StopMoveToTarGet();
    CloseView();
    HintBillboard::TakeBack();
    PopAllView(); // pages would lie over the next room
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    // The loading view is up before the hub is called back. What follows is chosen by the drawn
    // target, not by the door's whole list.
    HomeController::GetInstance()->BackHome1(WhileJumping(randomjumproomid == Door::ToOwnHome
                                                              ? &JumpInSceneCtr::GetfamilyData
                                                              : &JumpInSceneCtr::GetRoomData));
}

void JumpInSceneCtr::GetRoomData() {
    constexpr int fromRoom = 2;
    // It has to stay callable, because the steps on the way out are wrapped by WhileJumping too;
    // from here only the turn can stop them.
    isWanted_ = [] { return true; }; // from now on RoomDoors knows what is wanted
    SendMessage(GameCustomEvent::SHOW_LOAD_VIEW_BG, std::string(roomDataInit->scene_bg));
    RoomDoors::Enter(roomDataInit, {.from = fromRoom});
}

void JumpInSceneCtr::GetfamilyData() {
    SharedCall::Ask(PROTOCOLS::sceneMineData, {{"scene_id", familyscene_id}},
                    WhileJumping(&JumpInSceneCtr::JumpToFamily),
                    WhileJumping(&JumpInSceneCtr::TurnBack));
}

// The room that the door was in is left already, so the user comes to the hub.
void JumpInSceneCtr::TurnBack(const Json& reply) {
    RoomDoors::SayShut(reply);
    HomeController::GetInstance()->BackHomeFromLoading();
}

void JumpInSceneCtr::JumpToFamily(const Json& reply) {
    auto scene = engine::FromJson<CustomScenesData>(reply["scene"]);
    if (!scene)
        return TurnBack(reply);
    SendMessage(GameCustomEvent::NewbieGuide_InitTriggerGuide, "UserHome");
    SceneHomeManager::InitManagerEntity();
    auto home = SceneHomeManager::Instance();
    home->CreateScene(scene, familyscene_id);
    SendMessage(GameCustomEvent::CLOSE_BeginnerTask_VIEW);
    // From here on isjump is false, so a later SceneCreateOk looks for no door to come out of.
    ResetJump();
    auto toHub = [this] {
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW_FIRST,
                    GameDefine::ISUSERNEWMAIN ? HomeTab::newmain : HomeTab::home);
    };
    // Runs when the home is closed, long after this method has returned, hence the copy of toHub.
    // The screen's orientation is handled first, and toHub then opens the tab that ISUSERNEWMAIN
    // selects.
    home->SetCloseBack(
        {this, [=, this] { LandScapeChange::ScreenOrientation(false, {this, toHub}); }});
}

// -- And out ----------------------------------------------------------------------------------------------------------

void JumpInSceneCtr::SceneCreateOk() {
    // Rooms are also created without a door, and those leave the avatar alone.
    if (!isjump)
        return;
    // door_ still holds the settings of the door that was entered, though its room is gone. The
    // first door here with the same doorid is taken; others with that id are passed over.
    for (const auto& element : SceneElement::WithComponent(ComponentClass::JumpSceneSave)) {
        auto door = element->Get<JumpSceneComponent>();
        if (door && door->data && door->data->doorid == door_->doorid)
            return GoToOut(door);
    }
    Log::Warning("the room has no door that leads back: " + std::string(door_->doorid));
    ResetJump();
}

// The way in, reversed: the avatar is put inside the door and walks to the point before it while
// the screen opens.
void JumpInSceneCtr::GoToOut(const Ref<JumpSceneComponent>& door) {
    SendMessage(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, false);
    SendMessage(GameCustomEvent::NewbieGuide_ViewShow, false);
    auto player = PlayerController::GetInstance();
    Vector3 inside = door->ThisNode().PointToWorld(door->data->endLocalPoint);
    Vector3 before = door->ThisNode().PointToWorld(door->data->startlocalPoint);
    Vector3 way = before - inside;
    player->SetRolePosition(inside);
    // The avatar faces the way it will walk. Measured from the z axis, a way of (0, 0, 1) gives 0
    // degrees and (1, 0, 0) gives 90.
    player->SetRoleEuler({0, std::atan2(way.x, way.z) * engine::RadiansToDegrees, 0});
    Watcher::Dispatch(MessageTypes::camerastartpos);
    // CloseView is bound directly and not through WhileJumping, so the view goes away even if the
    // jump ends before the screen is open.
    OpenView(true, {this, &JumpInSceneCtr::CloseView});
    auto walk = [=, out = WhileJumping(&JumpInSceneCtr::PassOthers)] {
        player->MoveToTarGet(before, out);
    };
    engine::CallLater(player, 0, {player, walk}); // a frame later the camera is there
}

// Somebody who came out earlier may stand there still: then the user goes on to a free place. Avatars come later than
// the room.
void JumpInSceneCtr::PassOthers() {
    const Vector3 here = OwnPlayer()->ThisNode().Position(), free = FreePlace::At(here);
    // At gives back the same point if it is free. Otherwise a second walk follows, which ends in
    // OnOut without another search, so the avatar can't be sent on again and again.
    if (free == here)
        OnOut();
    else
        PlayerController::GetInstance()->MoveToTarGet(free, WhileJumping(&JumpInSceneCtr::OnOut));
}

// The camera looks into the room, past the door behind the user.
static void LookAhead() {
    constexpr float aside = 35;
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera(); camera && OwnPlayer())
        camera->GuideSetCameraRotate(OwnPlayer()->ThisNode().Angles().y, aside, 0);
}

// Ends the jump field by field instead of through ResetJump, which would close the view while the
// screen may still be opening. It also brings back the pages that GoToOut has hidden.
void JumpInSceneCtr::OnOut() {
    LookAhead();
    jumpSceneComponent = nullptr; // before the screen is all open
    door_ = nullptr;
    isjump = false;
    randomjumproomid.clear();
    SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
    SendMessage(GameCustomEvent::NewbieGuide_ViewShow, true);
    Watcher::Dispatch(MessageTypes::PlayerEnterSceneOk);
    PlayerController::GetInstance()->EnableCharacterController(true);
}

// -- What closes and opens over it ----------------------------------------------------------------------------------

void JumpInSceneCtr::OpenView(bool open, const Callback<>& done) {
    // A view that is still open is used again. If none can be had, done runs at once, so the jump
    // goes on without the effect instead of hanging.
    if (!jumpView)
        jumpView = UIManager::Inst()->PushView(EnumUIView::LoadJumpView).As<LoadJumpView>();
    if (jumpView)
        jumpView->Srart(open, done);
    else
        done();
}

void JumpInSceneCtr::CloseView() { UIManager::Close(jumpView); }
