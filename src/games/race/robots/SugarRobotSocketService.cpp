/*
 * Plays one robot's part towards the server. Once in the room it says that it is ready, and it
 * leaves if that is refused, if it doesn't get through a stage or when the race ends. When the
 * room has made its avatar, InitAISit gives that a body with a RobotTriggerEvent, which calls
 * StageCrossRequest at the finish. robotid ties it all together: the avatar, the stage results and
 * the manager's list are matched by it.
 */
#include "games/race/robots/SugarRobotSocketService.h"

#include "account/panels/RandomName.h"
#include "config/GameDefine.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/RigidBody.h"
#include "games/race/SugarRBModule.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/robots/RobotTriggerEvent.h"
#include "games/race/robots/SugarRobotManager.h"
#include "net/socket/Session.h"
#include "player/others/Ai.h"
#include "proto/result.pb.h"

DESCRIBE(SugarRobotSocketService, RobotSocketService)

using Network::Opcode;

void SugarRobotSocketService::Created() {
    RobotSocketService::Created();
    // An id such as "uid:12" becomes "sugar:12".
    robotid = engine::Replace(robotid, "uid:", "sugar:"); // for one without the server's word
    Introduce(RandomName::GetRandomName(), "", "");
    Watcher::On(MessageTypes::AiCreatSure, {this, &SugarRobotSocketService::OnAiCreate});
}

void SugarRobotSocketService::InitAI(const Protos::MRobotCreatePush& aiData) {
    AIData = aiData;
    robotid = aiData.RobotId;
    Introduce(RandomName::GetRandomName(), aiData.Avatar, aiData.MouldData);
}

// Goes through the manager, so that the list entry disappears together with the node.
void SugarRobotSocketService::Leave() { SugarRobotManager::Instance()->RemoveRobot(robotid); }

// -- What it says --------------------------------------------------------------------------------------------------------

void SugarRobotSocketService::Joined() {
    Protos::MPrepareRequest request;
    request.Ready = true;
    SendMsg({Opcode::MPrepareRequest, request});
}

void SugarRobotSocketService::StageCrossRequest() {
    if (auto race = SugarGame::Running(); race && race->loadingScene)
        return; // the robot still stands at the last course's finish
    SendMsg({Opcode::MStageCrossRequest, Protos::MStageCrossRequest()});
}

// -- What the server says ------------------------------------------------------------------------------------------------

void SugarRobotSocketService::ReadSocketMsg(const Network::MessageInfo& info) {
    RobotSocketService::ReadSocketMsg(info);
    switch (Opcode(info.Opcode)) {
    // Only an answer with a Code other than 0 sends the robot away; one that can't be parsed or
    // has no Result changes nothing.
    case Opcode::MPrepareResponse:
        if (auto response = Protos::MPrepareResponse::Parse(info.Message);
            response && response->Result && response->Result->Code != 0)
            Leave();
        return;
    case Opcode::MStageFinishPush:
        if (auto push = Protos::MStageFinishPush::Parse(info.Message);
            push && !push->StageCrossUsers.contains(robotid))
            Leave();
        return;
    // Leave destroys this robot's node, so each case returns right after it and touches no member.
    case Opcode::MGameFinishPush: return Leave(); // it would still stand there in the next race
    default: return;
    }
}

// -- Its avatar ------------------------------------------------------------------------------------------------------------

void SugarRobotSocketService::OnAiCreate(const Ref<Ai>& avatar) {
    // Each robot hosted here listens to this event, so each has to pick out its own avatar.
    if (avatar->AiUserId != robotid)
        return;
    RobotAI = avatar;
    InitAISit();
}

// It has a body only to be felt by the finish: SugarGame seats it, and runs that were recorded move it.
void SugarRobotSocketService::InitAISit() {
    Node& avatar = RobotAI->ThisNode();
    RobotAI->TryAddRbModule();
    if (auto mover = avatar.Get<engine::CharacterController>())
        mover->SetEnabled(false);
    avatar.Add<RobotTriggerEvent>()->socketservice = this;
    // Kinematic, so that physics neither drops nor pushes the avatar while contacts with triggers
    // are still felt.
    avatar.Add<engine::RigidBody>()->SetKinematic(true);
    auto body = Create<Node>("body", &avatar);
    body->SetLocalPosition({});
    body->SetLayer(engine::Layers::Number(GameDefine::Layers::Player));
    auto collider = body->Add<engine::CapsuleCollider>();
    // With a height of 1.5 around 0.74, the capsule reaches from -0.01 to 1.49, starting just
    // below the avatar's origin.
    collider->SetCentre({0, 0.74f, 0});
    collider->SetSize(0.2f, 1.5f);
}
