#include "hub/stage/Home3DMainManager.h"

#include "avatar/CustomManager.h"
#include "avatar/editor/StageBackdrop.h"
#include "engine/draw/Camera.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/templates/Template.h"
#include "home/manager/SceneHomeManager.h"
#include "hub/HomeTab.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "room/RoomDoors.h"
#include "scene/document/CustomScenesData.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "util/CameraWidth.h"

#include <algorithm>

DESCRIBE(Home3DMainManager, Singleton<Home3DMainManager>)

void Home3DMainManager::InitScene() {
    if (!bj) {
        bj = engine::BuildTemplate("Hub/Stage");
        bj->Persist();
    }
    CameraController::GetInstance()->Init();
    SetBjTexture();
    CameraController::GetInstance()->SwitchPlayerSetChild(false);
    SetEnable(true);
}

void Home3DMainManager::SetBjTexture() {
    auto show = [this] {
        if (bj)
            CustomManager::ShowBackdrop(CustomManager::Instance()->own, bj);
    };
    CustomManager::Instance()->GetUserInfo({this, show});
}

void Home3DMainManager::SetEnable(bool isshow) {
    if (roleNode)
        roleNode->SetActive(isshow);
    avatar_.Next(); // one that is on its way mustn't move the camera
    if (isshow)
        ResetLoad();
    ResetCamera(isshow);
    if (bj)
        bj->SetActive(isshow);
}

void Home3DMainManager::ResetLoad() {
    if (!roleNode) {
        roleNode = Create<Node>(AvatarName);
        roleNode->Persist();
        auto body = roleNode->Add<engine::CapsuleCollider>();
        body->SetCentre({0, 0.8f, 0});
        body->SetSize(0.26f, 1.6f);
    }
    roleNode->SetPosition({});
    roleNode->SetAngles({0, -180, 0});
    auto stands = [this] {
        PlayerController::GetInstance()->EnableCharacterController(false);
        CameraController::GetInstance()->SetCharactor({});
        ResetCamera(true); // it followed the last avatar until that was gone
    };
    PlayerController::GetInstance()->CreateRole(avatar_.IfWanted(stands), roleNode);
}

// The part of a screen above the hub's buttons, which are equally high on all. Heights are for a width of 1.
static float FreeAboveButtons(float height) {
    constexpr float Buttons = 0.6f;
    return 1 - Buttons / height;
}

void Home3DMainManager::ResetCamera(bool isshow) {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    if (!rig)
        return;
    constexpr float Usual = 40; // degrees
    auto camera = rig->GetCamera();
    camera->fieldOfView = Usual;
    if (!isshow)
        return;
    // The avatar's feet stay above the buttons: a low screen shows more, at its lower edge.
    const float height = ScreenShape();
    const float smaller =
        std::clamp(FreeAboveButtons(PhoneShape) / FreeAboveButtons(height), 1.0f, 1.15f);
    ShowMore(*camera, smaller);
    for (const auto& node : {Ref<Node>(&rig->ThisNode()), rig->GetLookNode()}) {
        node->SetLocalPosition({});
        node->SetLocalAngles({});
    }
    rig->GetCameraTran()->SetLocalPosition({0, 1.15f, -4.4f});
    rig->GetCameraTran()->SetLocalAngles({6.78f + (camera->fieldOfView - Usual) / 2, 0, 0});
    // A photo behind them is as high as what is seen of it. On wide screens it grows up to their sides.
    constexpr float Beyond = 1.05f;
    if (bj)
        bj->Find("bj")->Get<StageBackdrop>()->Fill(Beyond * smaller / height);
}

void Home3DMainManager::Clear() {
    if (!bj && !roleNode)
        return; // no stage: the avatar may stand in a room
    SetEnable(false);
    Destroy(std::exchange(roleNode, nullptr)); // with the avatar, since every place makes its own
    Destroy(std::exchange(bj, nullptr));
    CameraController::GetInstance()->SwitchPlayerSetChild(true);
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->SetStartRotate(); // a room may need the camera next
}

// -- The user's own home ----------------------------------------------------------------------------------------

void Home3DMainManager::OpenUserHome() {
    auto back = [] {
        LandScapeChange::ScreenOrientation(
            false, [] { SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::newmain); });
    };
    auto open = [=, this](const Shared<CustomScenesData>& scene, const std::string& id) {
        Clear();
        SceneHomeManager::InitManagerEntity();
        SceneHomeManager::SetCloseBack(back);
        SceneHomeManager::Instance()->CreateScene(scene, id);
    };
    GoToUserHome({this, open});
}

void Home3DMainManager::GoToUserHome(
    const Callback<Shared<CustomScenesData>, std::string>& callback) {
    auto ask = [callback](const Json& reply) {
        std::string id = reply["scene_id"].AsText();
        Callback<Shared<CustomScenesData>> open = [=](const auto& scene) { callback(scene, id); };
        RoomDoors::Ask(PROTOCOLS::sceneMineData, {{"scene_id", id}},
                       SharedCall::Read("scene", open));
    };
    RoomDoors::Ask(PROTOCOLS::family_familySceneId, {}, ask);
}
