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

LRSGhostCtr::LRSGhostCtr() { Watcher::On(LRSmessages::LRSRESETDATA, {this, &LRSGhostCtr::Reset}); }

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
    if (!selfghost)
        selfghost = LRSGhosts::MakeOwn();
    if (!selfghost)
        return;
    Node& ghost = selfghost->ThisNode();
    const Node& body = avatar->ThisNode();
    ghost.SetAngles(body.Angles());
    ghost.SetPosition(body.Position() + body.Right() * 0.6f);
    CameraController::GetInstance()->SetCharactor(&ghost);
    if (isreconnect)
        return Walk();
    ghost.SetActive(false);
    LRSCameraCtr::Instance()->ToPlayer({this, &LRSGhostCtr::Walk});
}

void LRSGhostCtr::Walk() {
    if (!selfghost)
        return;
    selfghost->ThisNode().SetActive(true);
    Watcher::Dispatch(LRSmessages::LRSShowmovehandle, true);
    Watcher::Dispatch(MessageTypes::camerastartpos);
    StartPushPosi();
}

void LRSGhostCtr::StartPushPosi() {
    if (selfghost)
        readygameTimer.Start(0.15f, {this, &LRSGhostCtr::looppush});
}

// Shares the place even while it stands still, so that those who come later see it.
void LRSGhostCtr::looppush() {
    if (!selfghost)
        return;
    Vector3 place = selfghost->ThisNode().Position();
    Sharing::PushText(Key, OwnId() + ":" + ToText(place.x) + ":" + ToText(place.z));
    StartPushPosi();
}

// -- The others' -----------------------------------------------------------------------------------------------------

void LRSGhostCtr::CreateRobotGhost(const std::string& user_id, Vector3 place) {
    ghostDic.Show(user_id, place);
}

void LRSGhostCtr::GhostSync(const std::string& values) {
    const auto parts = engine::Split(values, ":"); // robots' ids have a colon, too
    const std::size_t numbers = parts.size() - 2;
    const auto x = parts.size() > 2 ? engine::ParseNumber(parts[numbers]) : std::nullopt;
    const auto z = engine::ParseNumber(parts.back());
    if (!x || !z || !(std::abs(*x) < 1e4 && std::abs(*z) < 1e4))
        return Log::Warning("a damaged ghost: " + values);
    const std::string user_id =
        values.substr(0, values.size() - parts[numbers].size() - parts.back().size() - 2);
    // A message of the last game may still be on its way.
    auto user = LRSDataCtr::Instance()->GetData(user_id);
    if (user_id == OwnId() || !user || !user->IsOut())
        return;
    Ref<RoleBase> body = AiController::GetInstance()->GetAi(user_id);
    if (!body)
        body = OwnPlayer();
    if (!body)
        return;
    ghostDic.MoveTo(user_id, {float(*x), body->ThisNode().Position().y, float(*z)});
}

// -- The end ---------------------------------------------------------------------------------------------------------

void LRSGhostCtr::Reset(bool) {
    readygameTimer.Close();
    ghostDic.Clear();
    if (!selfghost)
        return;
    LRSGhosts::EndOwn(selfghost);
    PlayerController::GetInstance()->IsContorl = true;
    Watcher::Dispatch(MessageTypes::camerastartpos);
}
