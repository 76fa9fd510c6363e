// The avatar editor's stage, and who stands there.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/editor/ClickBodyEvent.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/WebRequestUtility.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Volume.h"
#include "social/plaza/CameraPersonUI.h"
#include "ui/stack/UILoading.h"
#include "util/ConstantUtils.h"

using namespace VantaClient;

// -- Opening and closing -----------------------------------------------------------------------------------------

void CustomManager::ShowPreviewGo() {
    // The scene is loaded once and kept. Release only hides it, so the next opening finds it here
    // with whatever place and scale it had, and both are set anew below. ClearInstance destroys
    // it.
    if (!renderScene)
        renderScene = ConstantUtils::LoadResouces<Node>("Preview/CustomRoleScenePrefab", {});
    // The camera's places are for somebody whose feet are here and who isn't scaled.
    renderScene->SetLocalScale(Vector3::One);
    renderScene->SetPosition({0, -0.95f, 0});
    renderScene->SetActive(true);
    // The prefab must have a RenderCamera, as the result of Find is used unchecked; a Set is
    // optional.
    renderScene->Find("RenderCamera")->SetActive(false);
    if (auto set = renderScene->Find("Set"))
        set->SetLocalPosition({});
    camera.Open(renderScene);
    if (auto creation = SceneRoleSceneCont::GetInstance()) // which has a camera of its own
        creation->SetCustomPos(renderScene);
    else
        camera.TakeCamera();
}

// Opens the stage, then either takes the avatar that stands there or destroys it and builds
// another. Both ways end in `ready`, which places the avatar, notes its state, reports success and
// only then asks for the user's info, so createsuccesscb must not count on that info.
void CustomManager::CreateCustomPlayer(bool isCreated, const Callback<>& createsuccesscb,
                                       const Callback<Json>& createerrorcb,
                                       const Callback<>& userinfosuccesscb,
                                       const Callback<Json>& userinfoserrorcb) {
    ShowPreviewGo();
    auto ready = [=, this](const Ref<Node>& root) {
        PlaceCustomPlayer(root);
        CostomRoleStateManager::Instance()->AddState(testPlayer->bodyData);
        camera.OnAvatar();
        createsuccesscb();
        isOwnKnown_ = false; // another phone may have chosen since
        GetUserInfo({this, &CustomManager::SetUserModelInfo}, userinfosuccesscb, userinfoserrorcb);
    };
    // isCreated alone isn't enough: without a testPlayer a new avatar is built all the same.
    if (isCreated && testPlayer)
        return ready(testPlayer->ThisNode().Parent());
    // The controller sits one node below the avatar's root, so it is the parent that has to go.
    if (testPlayer)
        Destroy(testPlayer->ThisNode().Parent());
    testPlayer = nullptr;
    // Shared, because the callbacks outlive this call. Both `built` and `fail` set it back to
    // false.
    auto busy = std::make_shared<Awaited>();
    busy->Set(true);
    auto fail = [=](const Json& reply) {
        busy->Set(false);
        createerrorcb(reply);
    };
    // Must come before StillWanted is asked for: it drops builds that were begun earlier, and the
    // question then belongs to this one.
    avatar_.Next();
    auto built = [=, this, isWanted = avatar_.StillWanted()](const Ref<Node>& root) {
        busy->Set(false);
        // The root has no other owner yet, so it is destroyed here. Neither callback runs in this
        // case.
        if (!isWanted()) // left meanwhile
            return Destroy(root);
        auto role = root ? root->GetBelow<CustomRoleController>(Inactive::Include) : nullptr;
        if (!role)
            return createerrorcb(Json::Object({{"code", "-1"}}));
        // Set before `ready` runs, since PlaceCustomPlayer and AddState both work on testPlayer.
        testPlayer = role;
        ready(root);
    };
    auto create = [=, this] {
        CreatePlayer(built, {.showload = true, .createNormalModel = true}, fail);
    };
    // It is saved as a whole, so it has to be as the server has it. Without an answer it is as this phone knows it.
    WebRequestUtility::UserMouldCurrentData({this, [=](const std::string&) { create(); }},
                                            {this, [=](const Json&) { create(); }});
}

void CustomManager::PlaceCustomPlayer(const Ref<Node>& root) {
    // The parent comes first, because the position, scale and angles that follow are relative to
    // it.
    root->SetParent(camera.Place(), Keep::LocalPlace);
    root->SetLocalPosition({});
    root->SetLocalScale(Vector3::One);
    root->SetLocalAngles({0, camera.Ahead(), 0});
    testPlayer->SetEnabled(true); // shoes and sliders change how high the feet are
    if (auto look = testPlayer->Get<RoleHeadLookAt>())
        look->StandOn(*renderScene);
    testPlayer->PlayCustomRoleAni();
    ClickBodyEvent::SetActive(root, true);
    ExpressionManager::Instance()->Blink(root);
    if (auto stage = SceneRoleSceneCont::GetInstance())
        stage->SetCusetomRole(root);
}

// Dropping the pending build comes first, so that an avatar that arrives later is destroyed in
// CreateCustomPlayer and not put on a closed stage.
void CustomManager::Release() {
    avatar_.Next();
    if (testPlayer && testPlayer->ThisNode().Parent())
        Destroy(testPlayer->ThisNode().Parent());
    testPlayer = nullptr;
    if (renderScene)
        renderScene->SetActive(false);
    CostomRoleStateManager::Instance()->RemoveAllState();
    camera.Close();
}

void CustomManager::ClearInstance() {
    if (renderScene)
        Destroy(renderScene);
    Destory();
}

// -- What is done to the picture ---------------------------------------------------------------------------------

void CustomManager::SwitchRenderSceneEffect(bool ison) {
    // Hidden nodes are searched as well, so the effect can be switched while the scene is off.
    // Without a scene or a volume nothing happens.
    auto effects = renderScene ? renderScene->GetBelow<engine::Volume>(Inactive::Include) : nullptr;
    if (effects)
        effects->SetEnabled(ison);
}

void CustomManager::SwitchPass(std::string_view name, bool ison) {
    auto person = CameraPersonUI::Instance();
    // This local hides the member of the same name: the passes switched here belong to
    // CameraPersonUI's camera, not to the stage. Each pass with that name is switched.
    auto camera = person ? person->Get<engine::Camera>() : nullptr;
    if (camera && camera->passes)
        for (auto& pass : camera->passes->passes)
            if (pass.name == name)
                pass.active = ison;
}
