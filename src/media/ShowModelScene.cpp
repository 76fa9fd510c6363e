/*
 * Builds a stage far below the origin, puts the user's avatar on it and draws both into a texture.
 * The first call of showmodelscene() loads the stage and asks for the avatar, which comes through
 * a callback, so a pose asked for earlier is kept until then. A new backdrop clears the one before
 * and ends a loaded scene. While the avatar is active, each frame drives its animation and then
 * fits the floor to its feet.
 */
#include "media/ShowModelScene.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/StageBackdrop.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "components/animation/AnimatorControl.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Volume.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "scene/RoomSceneController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ShowModelScene, Behaviour)

using engine::Environment;

// Nothing else is on it, so no other light shines here.
static int Layer() { return engine::Layers::Number("PhotoStage"); }
constexpr float Floor = -0.7f; // of the stage
constexpr const char *Reserved = "reserved", *Standing = "customroleidle";

// -- Its life --------------------------------------------------------------------------------------------------------

Ref<ShowModelScene> ShowModelScene::showmodelscene() {
    if (!*instance_) {
        Environment room = Environment::Now(); // the stage brings its own, which isn't the room's
        auto node = ConstantUtils::LoadResouces<Node>("ManagerEntity/ShowModelScene", {});
        // Loading the stage changes Environment::Now(), so the room's is put back afterwards and a
        // copy of the stage's goes to its camera. That last step needs playercamera, which
        // ShowModel makes.
        auto own = std::make_shared<Environment>(Environment::Now());
        Environment::Now() = room;
        node->SetName("ShowModelScene");
        node->Persist();
        node->SetPosition({0, -900, 0});
        *instance_ = node->Add<ShowModelScene>();
        (*instance_)->ShowModel();
        (*instance_)->playercamera->surroundings = own;
    }
    return *instance_;
}

void ShowModelScene::ShowModel() {
    modelpan = ThisNode().Find("modelpan");
    effect = ThisNode().Find("effect");
    bgrender = ThisNode().Find("bg")->Get<StageBackdrop>();
    SpaceModel = ThisNode().Find("space")->Get<StageBackdrop>();
    photoGround_ = ThisNode().Find("bg/Ground");
    grounds_ = {ThisNode().Find("defuatbg"), &SpaceModel->ThisNode()};
    auto volume = ThisNode().Add<engine::Volume>();
    volume->priority = 100; // over the room's
    // The volume and Filter() share this one object, so what a page sets on it reaches the volume.
    filter_ = volume->effects.colourLookup = Create<engine::ColourLookup>();

    playercamera = Create<Node>("Camera", &ThisNode())->Add<engine::Camera>();
    playercamera->layers = 1 << Layer();
    playercamera->target = picture_ = Create<engine::RenderTexture>(16, 16);
    See({0, 0, -6.5f}, 25, {0, Floor, 0});
    GameTool::SetLayer(Layer(), &ThisNode());
    Creatshowrole();
}

// A loaded scene is closed first, while the stage still holds it. With instance_ emptied, the next
// showmodelscene() builds a new stage.
void ShowModelScene::CloseModel() {
    ClearShowPan();
    *instance_ = nullptr;
    Destroy(&ThisNode());
}
void ShowModelScene::Destroyed() { Destroy(picture_); }

void ShowModelScene::SetSize(Vector2 pixels) {
    // At least 1 by 1, so that the proportion below has no zero to divide by: {0, 300.7} gives 1
    // by 300. The photo is fitted even when the picture keeps its size.
    int width = std::max(1, int(pixels.x)), height = std::max(1, int(pixels.y));
    if (picture_->Width() != width || picture_->Height() != height)
        picture_->Resize(width, height);
    constexpr float lowerEdge = -0.5f; // they stand on the ground that is there
    bgrender->Fill(float(width) / float(height), lowerEdge);
}

// A photo behind them fills what is seen.
void ShowModelScene::See(Vector3 eye, float view, Vector3 feet) {
    constexpr float SheetHeight = 10;
    playercamera->fieldOfView = view;
    playercamera->ThisNode().SetLocalPosition(eye);
    Node& photo = bgrender->ThisNode();
    // At this distance the camera sees a height of 2 * away * tan(view / 2), and the sheet is 10
    // high at scale 1. With away 10 and view 25 that is about 4.43, so the scale becomes 0.443.
    float away = photo.LocalPosition().z - eye.z;
    photo.SetLocalPosition({eye.x, eye.y, photo.LocalPosition().z});
    photo.SetLocalScale(Vector3::One *
                        (2 * away * std::tan(view / 2 * engine::Pi / 180) / SheetHeight));
    modelpan->SetLocalPosition({});
    modelpan->SetLocalRotation({});
    modelpan->SetLocalScale(Vector3::One);
    if (!showrole)
        return;
    showrole->SetLocalPosition(feet);
    showrole->SetLocalAngles({0, 180, 0});
}

// -- Who stands there ----------------------------------------------------------------------------------------------

void ShowModelScene::Creatshowrole() {
    auto built = [this](const Ref<Node>& avatar) {
        // Without an avatar the stage stays empty: Play and PerFrame return while showrole is
        // null.
        if (!avatar)
            return Toast("形象加载失败");
        showrole = avatar;
        avatar->SetParent(modelpan, Keep::LocalPlace);
        avatar->SetLocalPosition({0, Floor, 0});
        avatar->SetLocalAngles({0, 180, 0});
        GameTool::SetLayer(Layer(), avatar);
        if (auto look = avatar->GetBelow<RoleHeadLookAt>(Inactive::Include))
            look->SetEnabled(false);
        mcontrol =
            Create<AnimatorControl>(avatar, Callback<std::string>(this, [this](const std::string&) {
                                        // Begins a staying pose anew.
                                        if (pose_ && end_ == PoseEnd::Stays)
                                            Play();
                                    }));
        ExpressionManager::Instance()->Blink(avatar);
        // Begins the pose that was asked for while the avatar was loading, or else the standing
        // one.
        Play();
    };
    CustomManager::Instance()->CreatePlayer({this, built}, {.showload = true});
}

Ref<VantaClient::CustomRoleController> ShowModelScene::Avatar() const {
    return showrole ? showrole->GetBelow<VantaClient::CustomRoleController>(Inactive::Include)
                    : nullptr;
}

// A null clip means standing, which is how StopAnimation uses it.
void ShowModelScene::PlayAnimation(const Shared<engine::Clip>& clip, PoseEnd end) {
    pose_ = clip;
    end_ = end;
    Play();
}
void ShowModelScene::StopAnimation() { PlayAnimation(nullptr, PoseEnd::Stands); }

void ShowModelScene::Play() {
    if (!showrole)
        return;
    // The clip is set under the name that playclip gets below, so this comes first. A pose with
    // PoseEnd::Stands also hands over the standing clip's name; one with Stays doesn't, and the
    // callback of mcontrol begins it anew.
    if (pose_)
        showrole->GetBelow<engine::Animator>(Inactive::Include)->SetClip(Reserved, pose_);
    mcontrol->playclip(pose_ ? Reserved : Standing, 1, {}, end_ == PoseEnd::Stands ? Standing : "",
                       "");
}

void ShowModelScene::PerFrame() {
    if (!showrole || !showrole->IsActive())
        return;
    if (mcontrol)
        mcontrol->OnLoop();
    LowerFloor();
}

// Two fingers put them as low as they like, and a floor that stays would hide their legs. What is behind them grows
// along, or its upper end would come into the picture.
void ShowModelScene::LowerFloor() {
    photoGround_->SetPosition(showrole->Position());
    const float feet = ThisNode().PointToLocal(showrole->Position()).y;
    // The floor grows by half of what the feet are below its usual height: feet at -1.7 are 1
    // lower than -0.7, so size is 1.5. A larger scale of the avatar wins, and size is at least 1.
    const float size = std::max({1.f, showrole->LocalScale().z, 1 + (Floor - feet) / 2});
    for (const auto& place : grounds_) {
        // Dividing by the present scale gives the distance at scale 1, so it doesn't add up over
        // the frames: 2 becomes 3 at size 1.5, and next time 3 / 1.5 is 2 again.
        const float away = place->LocalPosition().z / place->LocalScale().z;
        place->SetLocalPosition({0, std::min(feet, Floor), away * size});
        place->SetLocalScale({size, size, size});
    }
}

// -- Behind them -----------------------------------------------------------------------------------------------------

void ShowModelScene::ShowBg(const std::string& url, const Callback<>& lost) {
    ClearShowPan();
    SpaceModel->ShowStudio("");
    bgrender->ShowPhoto(url, lost);
}
void ShowModelScene::ShowBg(const Ref<engine::Texture>& photo) {
    ClearShowPan();
    SpaceModel->ShowStudio("");
    bgrender->ShowPhoto(photo);
}
void ShowModelScene::showSpace(const std::string& material, const Callback<>& lost) {
    ClearShowPan();
    bgrender->ShowPhoto("");
    // SpaceRote may have turned the last space; a new one begins straight.
    SpaceModel->ThisNode().SetLocalRotation({});
    SpaceModel->ShowStudio(material, lost);
}
void ShowModelScene::ClearBg() { ShowBg(""); }

void ShowModelScene::SpaceRote(float offset_x, float offset_y) {
    constexpr float Pace = 1 / 40.f, Highest = 6, Lowest = -10;
    Node& space = SpaceModel->ThisNode();
    Vector3 angles = space.LocalAngles();
    // Forty pixels are one degree. A tilt that comes as 355 is made -5 first, so an offset_y of
    // -80 gives -7; clamping 355 as it is would jump to 6. Turning sideways has no limit.
    space.SetLocalAngles(
        {std::clamp(std::remainder(angles.x, 360.f) + offset_y * Pace, Lowest, Highest),
         angles.y + offset_x * Pace, angles.z});
}

// -- In a loaded scene -----------------------------------------------------------------------------------------------

void ShowModelScene::SetShowPanPos(const Ref<RefreshSceneSpawn>& loaded) {
    // Kept so that ClearShowPan can close it. The stage's own things are only switched off, ready
    // to come back.
    scene = loaded;
    setpan = true;
    effect->SetActive(false);
    if (showrole)
        showrole->SetActive(false);
    playercamera->SetEnabled(false);
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->UpdataCameraPos();
}

void ShowModelScene::ClearShowPan() {
    // Taking the flag first makes this do nothing without a loaded scene, so a mere change of
    // backdrop leaves the camera and the avatar's place alone.
    if (!std::exchange(setpan, false))
        return;
    effect->SetActive(true);
    if (showrole)
        showrole->SetActive(true);
    playercamera->SetEnabled(true);
    if (auto loaded = std::exchange(scene, nullptr))
        RoomSceneController::GetInstance()->CloseScene(loaded);
    See({0, -0.24f, -3.21f}, 40, {0, -1.2f, 0});
}
