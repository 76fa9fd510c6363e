// The avatar editor's stage: who stands there, and how the camera and fingers see them.
#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/editor/ClickBodyEvent.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/StageBackdrop.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/WebRequestUtility.h"
#include "avatar/stage/AvatarStage.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Volume.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "social/plaza/CameraPersonUI.h"
#include "ui/stack/UILoading.h"
#include "util/ConstantUtils.h"

#include <algorithm>

using namespace VantaClient;

constexpr float Glide = 0.3f, Turn = 0.1f;
constexpr float Ahead = 180; // an angle of the avatar

static Ref<engine::Camera> Camera() { return CameraController::GetInstance()->GetCamera(); }
static Ref<RoleHeadLookAt> LookOf(const Ref<CustomRoleController>& role) {
    return role ? role->Get<RoleHeadLookAt>() : nullptr;
}

// -- Opening and closing -----------------------------------------------------------------------------------------

void CustomManager::Init() {
    if (std::exchange(isInit, true))
        return;
    FingerControlConfig face; // which fills the picture
    face.SingleFingerMove = false;
    FingerConfig = {
        {ECustomStyple::NieLian, face}, {ECustomStyple::Cloth, {}}, {ECustomStyple::Body, {}}};
    CurFingerConfig = {};
}

void CustomManager::ShowPreviewGo() {
    Init();
    if (!renderScene)
        renderScene = ConstantUtils::LoadResouces<Node>("Preview/CustomRoleScenePrefab", {});
    // The camera's places are for somebody whose feet are here and who isn't scaled.
    renderScene->SetLocalScale(Vector3::One);
    renderScene->SetPosition({0, -0.95f, 0});
    renderScene->SetActive(true);
    renderScene->Find("RenderCamera")->SetActive(false);
    modelPos = renderScene->Find("modelPos");
    modelBg = renderScene->Find("bj");
    modelOffsetY = 0;
    modelPos->SetLocalPosition({});
    modelPos->SetLocalRotation({});
    if (auto set = renderScene->Find("Set"))
        set->SetLocalPosition({});

    if (auto stage = SceneRoleSceneCont::GetInstance()) // which has a camera of its own
        return stage->SetCustomPos(renderScene);
    CameraController::GetInstance()->Init();
    Node& camera = Camera()->ThisNode();
    if (!cameraBefore_)
        cameraBefore_ = {camera.LocalPosition(), camera.LocalAngles()};
    CameraController::GetInstance()->GetPlayerCamera()->SetEnabled(false); // it follows somebody
    Camera()->SetEnabled(true);
    Camera()->projection = engine::Projection::Orthographic;
}

void CustomManager::CreateCustomPlayer(bool isCreated, const Callback<>& createsuccesscb,
                                       const Callback<Json>& createerrorcb,
                                       const Callback<>& userinfosuccesscb,
                                       const Callback<Json>& userinfoserrorcb) {
    ShowPreviewGo();
    auto ready = [=, this](const Ref<Node>& root) {
        PlaceCustomPlayer(root);
        CostomRoleStateManager::Instance()->AddState(testPlayer->bodyData);
        std::exchange(mCreatePlayerCompleteCb, {})();
        createsuccesscb();
        isOwnKnown_ = false; // another phone may have chosen since
        GetUserInfo({this, &CustomManager::SetUserModelInfo}, userinfosuccesscb, userinfoserrorcb);
    };
    if (isCreated && testPlayer)
        return ready(testPlayer->ThisNode().Parent());
    if (testPlayer)
        Destroy(testPlayer->ThisNode().Parent());
    testPlayer = nullptr;
    auto busy = std::make_shared<Awaited>();
    busy->Set(true);
    auto fail = [=](const Json& reply) {
        busy->Set(false);
        createerrorcb(reply);
    };
    auto built = [=, this, self = Ref(this), asked = ++asked_](const Ref<Node>& root) {
        busy->Set(false);
        if (!self || asked != asked_) // left meanwhile
            return Destroy(root);
        auto role = root ? root->GetBelow<CustomRoleController>(Inactive::Include) : nullptr;
        if (!role)
            return createerrorcb(Json::Object({{"code", "-1"}}));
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
    root->SetParent(modelPos, Keep::LocalPlace);
    root->SetLocalPosition({});
    root->SetLocalScale(Vector3::One);
    root->SetLocalAngles({0, seesBack_ ? AvatarStage::OverShoulder : Ahead, 0});
    testPlayer->SetEnabled(true); // shoes and sliders change how high the feet are
    if (auto look = LookOf(testPlayer))
        look->StandOn(*renderScene);
    testPlayer->PlayCustomRoleAni();
    ClickBodyEvent::SetActive(root, true);
    ExpressionManager::Instance()->Blink(root);
    if (auto stage = SceneRoleSceneCont::GetInstance())
        stage->SetCusetomRole(root);
}

void CustomManager::Release() {
    ++asked_;
    if (testPlayer && testPlayer->ThisNode().Parent())
        Destroy(testPlayer->ThisNode().Parent());
    testPlayer = nullptr;
    if (renderScene)
        renderScene->SetActive(false);
    isInit = false;
    coveredBy = nullptr;
    FingerConfig.clear();
    CostomRoleStateManager::Instance()->RemoveAllState();
    mCreatePlayerCompleteCb = {};
    StopTweens();
    if (auto camera = Camera())
        camera->projection = engine::Projection::Perspective;
    if (auto before = std::exchange(cameraBefore_, std::nullopt)) {
        Camera()->ThisNode().SetLocalPosition(before->first);
        Camera()->ThisNode().SetLocalAngles(before->second);
        CameraController::GetInstance()->GetPlayerCamera()->SetEnabled(true);
    }
}

void CustomManager::ClearInstance() {
    if (renderScene)
        Destroy(renderScene);
    Destory();
}

// -- What is seen ----------------------------------------------------------------------------------------------

void CustomManager::StopTweens() {
    for (auto* tween :
         {&cameraMoveTween, &cameraRotTween, &cameraFieldTween, &sceneBgTween, &delayTween})
        std::exchange(*tween, {}).Kill();
}

constexpr float UsuallyCovered = CustomManager::SheetHeight / 2400;
constexpr float MostCovered = 0.75f; // a wide screen is about to turn

float CustomManager::Covered() const {
    auto canvas = coveredBy ? engine::Canvas::Of(*coveredBy) : nullptr;
    if (!canvas)
        return 0;
    const Node& screen = canvas->Root().ThisNode();
    const Vector2 top = screen.Rectangle().Area().Low() + Vector2{0, SheetHeight};
    return std::min(engine::Canvas::ToPixel(screen, top).y / engine::Device::ScreenSize().y,
                    MostCovered);
}

// The sheet covers more of a low screen. What others show above it is seen there, too, so many times smaller.
float CustomManager::Reduction() const {
    return std::max(1.0f, (1 - UsuallyCovered) / (1 - Covered()));
}

// `size` is half the height of what it sees then.
void CustomManager::GlideTo(Vector3 place, float size) {
    auto camera = Camera();
    if (modelBg) { // it fills what is seen above the sheet
        modelBg->Get<StageBackdrop>()->Fill(camera->Aspect() * Reduction());
        sceneBgTween = engine::ScaleTo(modelBg, Vector3::One * (0.2f * size), Glide);
        engine::MoveTo(modelBg, {place.x, place.y, modelBg->Position().z}, Glide);
    }
    place.y -= (Reduction() - 1) * size; // its upper edge stays
    size *= Reduction();
    cameraMoveTween = engine::MoveTo(&camera->ThisNode(), place, Glide);
    cameraRotTween = engine::TurnTo(&camera->ThisNode(), {}, Glide);
    cameraFieldTween = engine::StartTween(camera, Glide, [=, from = camera->size](float t) {
        camera->size = engine::Mix(from, size, t);
    });
}

static Vector2 WholeBody(FaceType faceType, bool isPanelLow) { // size and height
    switch (faceType) {
    case FaceType::Xiazhi: return {1.0f, -1.1f};
    case FaceType::Breast: return {0.7f, 0};
    case FaceType::Yaotun: return {0.8f, -0.5f};
    case FaceType::Top: return {1.0f, -0.1f};
    default: return isPanelLow ? Vector2(1.3f, 0) : Vector2(1.8f, -0.99f);
    }
}

// Those sizes were made for a page that covers less, and for smaller heads.
static Vector2 AboveSheet(FaceType faceType, Vector2 seen) {
    switch (faceType) {
    case FaceType::Breast: return {0.9f, -0.4f};
    case FaceType::Top: return {1.1f, -0.6f};
    default: return {1.33f * seen.x, seen.y - 0.09f * seen.x}; // with a tall hat
    }
}

void CustomManager::TurnPlayer(float angle) {
    if (testPlayer)
        engine::TurnLocalTo(testPlayer->ThisNode().Parent(), Quaternion::FromAngles({0, angle, 0}),
                            Turn);
}

void CustomManager::ChangeCustomCamera(ECustomStyple type, FaceType faceType, bool isPanelLow) {
    StopTweens();
    mCreatePlayerCompleteCb = {};
    const bool isOnBack = type == ECustomStyple::Cloth && ClothType(faceType) == ClothType::Pijian;
    if (std::exchange(seesBack_, isOnBack) != isOnBack)
        TurnPlayer(isOnBack ? AvatarStage::OverShoulder : Ahead);
    if (!modelPos || SceneRoleSceneCont::GetInstance())
        return;
    engine::MoveLocalTo(modelPos, {}, Turn);
    engine::TurnLocalTo(modelPos, {}, Turn);
    modelOffsetY = 0;
    const ECustomStyple before = std::exchange(beforeType, type);
    if (const auto* fingers = FingerConfig.Get(type))
        CurFingerConfig = *fingers;
    if (type == ECustomStyple::NieLian) {
        if (testPlayer)
            SeeFace(faceType);
        else
            mCreatePlayerCompleteCb = {this, [=, this] { SeeFace(faceType); }};
        return;
    }
    if (type != ECustomStyple::Body && type != ECustomStyple::Cloth)
        return;
    if (testPlayer && before == ECustomStyple::NieLian) {
        if (!seesBack_)
            TurnPlayer(faceType == FaceType::Yaotun ? -60 : Ahead);
        testPlayer->Get<CombineSkinMesh>()->BareEars(false);
        if (auto look = LookOf(testPlayer))
            look->SetCanChangeAni(true);
        TakePose(testPlayer, own.modelSet);
    }
    Vector2 seen = WholeBody(faceType, isPanelLow);
    if (coveredBy)
        seen = AboveSheet(faceType, seen);
    GlideTo({0, seen.y, -6.5f}, seen.x);
}

void CustomManager::SeeFace(FaceType faceType) {
    using enum FaceType;
    testPlayer->Get<CombineSkinMesh>()->BareEars(faceType == Ear);
    const bool isClose =
        faceType == Pupil || faceType == EyeBrow || faceType == Nose || faceType == Ear;
    const float heads = isClose ? 0.85f : 1.4f; // half the height of what is seen
    const float blend = faceType == Pupil || faceType == EyeBrow ? 0.9f
                        : faceType == Nose                       ? 1.15f
                                                                 : 1.1f;
    TurnPlayer(faceType == Ear ? 85 : Ahead);
    if (auto look = LookOf(testPlayer))
        look->SetCanChangeAni(false);
    // The head is elsewhere once they have turned.
    delayTween = engine::CallLater(
        Ref(this), Turn,
        {this, [=, this] {
             auto head = testPlayer ? testPlayer->GetBonePos("Head") : nullptr;
             auto top = testPlayer ? testPlayer->GetBonePos("Bip001 HeadNub") : nullptr;
             if (!head || !top)
                 return;
             float x = std::exchange(isCreate, false) ? createCameraX : head->Position().x;
             float y = blend * head->Position().y + (1 - blend) * top->Position().y;
             float size = heads * (top->Position().y - head->Position().y);
             if (coveredBy) {
                 size *= 1.7f;
                 y -= 0.46f * size;
             }
             GlideTo({x, y, -6.5f}, size);
         }});
}

void CustomManager::RotateModel(float offsetx, float offsety) {
    if (!testPlayer)
        return;
    if (CurFingerConfig.SingleFingerRotate)
        testPlayer->RotateSelf(offsetx);
    if (offsety == 0 || !CurFingerConfig.SingleFingerMove || !modelPos)
        return;
    modelOffsetY = std::clamp(offsety / 1000 + modelOffsetY, -0.8f, 0.5f);
    Vector3 place = modelPos->LocalPosition();
    modelPos->SetLocalPosition({place.x, modelOffsetY, place.z});
    modelPos->SetLocalAngles({200 * std::clamp(modelOffsetY + 0.5f, -0.3f, 0.f), 0, 0});
}

void CustomManager::ZoomCamera(float factor) {
    auto camera = Camera();
    if (!CurFingerConfig.DoubleFingerScale || !modelPos || !camera || factor <= 0)
        return;
    StopTweens();
    const float before = std::exchange(
        camera->size, std::clamp(camera->size / factor, 0.17f * Reduction(), 2.5f * Reduction()));
    if (modelBg)
        modelBg->SetLocalScale(Vector3::One * (0.2f * camera->size / Reduction()));
    if (coveredBy) { // the middle of what is still seen stays where it is
        const float up = (before - camera->size) * (1 - 0.5f / Reduction());
        PlaceCamera(camera->ThisNode().Position() + Vector3{0, up, 0});
    }
}

void CustomManager::MoveCamera(Vector2 way) {
    auto camera = Camera();
    if (!CurFingerConfig.DoubleFingerMove || !modelPos || !camera)
        return;
    StopTweens();
    PlaceCamera(camera->ThisNode().Position() - Vector3{way.x, way.y, 0} / 1000);
}

void CustomManager::PlaceCamera(Vector3 place) {
    place.x = std::clamp(place.x, -0.22f, 0.22f);
    const float lower = (1 - 1 / Reduction()) * Camera()->size; // than for a usual page
    place.y = std::clamp(place.y, -1.3f - lower, 1 - lower);
    Camera()->ThisNode().SetPosition(place);
    if (modelBg)
        modelBg->SetPosition({place.x, place.y + lower, modelBg->Position().z});
}

// -- What is done to the picture ---------------------------------------------------------------------------------

void CustomManager::SwitchRenderSceneEffect(bool ison) {
    auto effects = renderScene ? renderScene->GetBelow<engine::Volume>(Inactive::Include) : nullptr;
    if (effects)
        effects->SetEnabled(ison);
}

void CustomManager::SwitchPass(std::string_view name, bool ison) {
    auto person = CameraPersonUI::Instance();
    auto camera = person ? person->Get<engine::Camera>() : nullptr;
    if (camera && camera->passes)
        for (auto& pass : camera->passes->passes)
            if (pass.name == name)
                pass.active = ison;
}
