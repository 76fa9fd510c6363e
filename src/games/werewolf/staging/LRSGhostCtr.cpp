/*
 * Lets a user who is out walk on as a ghost and shows the ghosts of others. CreateGhost takes
 * control from the avatar and places the ghost; Walk then shows it, brings up the stick, sets the
 * camera behind it and starts sharing. Shared texts reach GhostSync, which checks them against the
 * game's data before any ghost moves. Reset undoes this when the game's data is cleared.
 */
#include "games/werewolf/staging/LRSGhostCtr.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRSCameraCtr.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "room/SharedKeys.h"
#include "server/commands/Sharing.h"

DESCRIBE(LRSGhostCtr, CSingletion<LRSGhostCtr>)

static constexpr const char* Key = "LRSGhost";

LRSGhostCtr::LRSGhostCtr() : ghosts_(Key, LRSGhosts::Shares::Ground) {
    Watcher::On(LRSmessages::LRSRESETDATA, {this, &LRSGhostCtr::Reset});
}

void LRSGhostCtr::Register() {
    SharedKeys::HearText(Key, [](const std::string& text, const SharedBy& by) {
        if (!by.IsOver())
            Instance()->GhostSync(text);
    });
}

// -- The user's own --------------------------------------------------------------------------------------------------

void LRSGhostCtr::CreateGhost(bool isreconnect) {
    auto avatar = OwnPlayer();
    if (!avatar)
        return;
    PlayerController::GetInstance()->EnableCharacterController(false);
    PlayerController::GetInstance()->IsContorl = false;
    const Node& body = avatar->ThisNode();
    // The ghost starts 0.6 to the body's right, so that it doesn't stand inside it.
    auto ghost = ghosts_.MakeOwn(body.Position() + body.Right() * 0.6f);
    if (!ghost)
        return;
    ghost->SetAngles(body.Angles());
    if (isreconnect)
        return Walk();
    // It stays hidden while the camera glides, and Walk shows it on arrival. After a reconnect
    // there is no glide, so Walk runs at once.
    ghost->SetActive(false);
    LRSCameraCtr::Instance()->ToPlayer({this, &LRSGhostCtr::Walk});
}

void LRSGhostCtr::Walk() {
    // Looked up again because a Reset during the glide may have removed the ghost.
    auto ghost = ghosts_.Own();
    if (!ghost)
        return;
    ghost->SetActive(true);
    Watcher::Dispatch(LRSmessages::LRSShowmovehandle, true);
    LRSCameraCtr::Instance()->ToPlayer();
    ghosts_.StartPush();
}

// -- The others' -----------------------------------------------------------------------------------------------------

void LRSGhostCtr::CreateRobotGhost(const std::string& user_id, Vector3 place) {
    ghosts_.Show(user_id, place);
}

void LRSGhostCtr::GhostSync(const std::string& values) {
    auto shared = ghosts_.Read(values);
    // A message of the last game may still be on its way.
    auto user = shared ? LRSDataCtr::Instance()->GetData(shared->userId) : nullptr;
    // Ghosts are only for users of this game who are out. The user's own id is skipped, or they
    // would get a second ghost that trails the first.
    if (!user || !user->IsOut() || user->isself)
        return;
    Ref<RoleBase> body = AiController::GetInstance()->GetAi(user->userid);
    if (!body)
        body = OwnPlayer();
    if (!body)
        return;
    // The text carries only x and z, so the height comes from the body of that id in AiController
    // or, without one, from the user's own avatar.
    shared->place.y = body->ThisNode().Position().y;
    ghosts_.MoveTo(user->userid, shared->place);
}

// -- The end ---------------------------------------------------------------------------------------------------------

void LRSGhostCtr::Reset(bool) {
    // Asked before Clear, which drops the ghost. Without one, control and camera are left alone.
    const bool hadOwn = bool(ghosts_.Own());
    ghosts_.Clear();
    if (!hadOwn)
        return;
    PlayerController::GetInstance()->IsContorl = true;
    Watcher::Dispatch(MessageTypes::camerastartpos);
}
