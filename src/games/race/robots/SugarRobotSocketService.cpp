#include "games/race/robots/SugarRobotSocketService.h"

#include "account/panels/RandomName.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Frame.h"
#include "games/race/SugarRBModule.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/robots/RobotTriggerEvent.h"
#include "games/race/robots/SugarRobotManager.h"
#include "net/socket/Session.h"
#include "player/others/Ai.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/result.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "server/NetworkController.h"

DESCRIBE(SugarRobotSocketService, RobotSocketService)

using Network::Opcode;

void SugarRobotSocketService::Created() {
    RobotSocketService::Created();
    robotid = engine::Replace(robotid, "uid:", "sugar:"); // for one without the server's word
    Watcher::On(MessageTypes::AiCreatSure, {this, &SugarRobotSocketService::OnAiCreate});
}
void SugarRobotSocketService::Destroyed() {
    Watcher::Off(MessageTypes::AiCreatSure, {this, &SugarRobotSocketService::OnAiCreate});
    RobotSocketService::Destroyed();
}

void SugarRobotSocketService::InitAI(const Protos::MRobotCreatePush& aiData) {
    AIData = aiData;
    robotid = aiData.RobotId;
}

void SugarRobotSocketService::Leave() { SugarRobotManager::Instance()->RemoveRobot(robotid); }

// -- What it says --------------------------------------------------------------------------------------------------------

static std::optional<Protos::UserMould> ReadMould(const std::string& text) {
    auto json = Json::Parse(text);
    auto look = json ? engine::FromJson<MainAccountData::_UserMould>(*json) : nullptr;
    if (!look)
        return std::nullopt;
    Protos::UserMould mould;
    mould.MouldWear = NetworkController::StringToVirtual(look->mould_wear);
    mould.MouldGerden = look->mould_gender;
    mould.ElementData = NetworkController::_ToVirtualCloth(look->element_data);
    return mould;
}

void SugarRobotSocketService::Login() {
    Protos::UserDataBase user;
    user.UserName = RandomName::GetRandomName();
    user.AvartImage = AIData.Avatar;
    Protos::UserInfoExt about;
    about.Values["userData"] = user.Serialize();
    // If its look is damaged, the robot logs in without one.
    engine::Guarded("the look of a robot", [&] {
        if (auto mould = ReadMould(AIData.MouldData))
            about.Values["UserMould"] = mould->Serialize();
    });
    Protos::LoginRequest request;
    request.UserId = robotid;
    request.UserInfo.Make().UserId = robotid;
    request.UserInfo->Ext = about.Serialize();
    SendMsg({Opcode::LoginRequest, request});
}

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
    case Opcode::MGameFinishPush: return Leave(); // it would still stand there in the next race
    default: return;
    }
}

// -- Its avatar ------------------------------------------------------------------------------------------------------------

void SugarRobotSocketService::OnAiCreate(const Ref<Ai>& avatar) {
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
    avatar.Add<engine::RigidBody>()->SetKinematic(true);
    auto body = Create<Node>("body", &avatar);
    body->SetLocalPosition({});
    body->SetLayer(engine::Layers::Number(GameDefine::Layers::Player));
    auto collider = body->Add<engine::CapsuleCollider>();
    collider->SetCentre({0, 0.74f, 0});
    collider->SetSize(0.2f, 1.5f);
}
