/*
 * Frames the avatar for each page of the editor and lets fingers move the view within limits.
 * ChangeCustomCamera picks a size and a height for body and clothes, while a face page waits for
 * the avatar and measures its head bones in SeeFace; both end in GlideTo. Where a sheet covers the
 * picture, Reduction widens the view, and the finger methods scale their limits by it. TakeCamera
 * has to come before pages can move the camera, and Close puts it back.
 */
#include "avatar/editor/EditorCamera.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/StageBackdrop.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/stage/AvatarStage.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

#include <algorithm>

using namespace VantaClient;

// Turn is also how long SeeFace waits before it measures the head, so the wait ends with the turn.
constexpr float Glide = 0.3f, Turn = 0.1f;

static Ref<engine::Camera> Camera() { return CameraController::GetInstance()->GetCamera(); }
static const Ref<CustomRoleController>& Avatar() { return CustomManager::Instance()->testPlayer; }

static void MoveHead(bool moves) { // by itself
    if (auto look = Avatar()->Get<RoleHeadLookAt>())
        look->SetCanChangeAni(moves);
}

static void TurnAvatar(float angle) {
    if (Avatar())
        engine::TurnLocalTo(Avatar()->ThisNode().Parent(), Quaternion::FromAngles({0, angle, 0}),
                            Turn);
}

// -- Opening and closing -----------------------------------------------------------------------------------------

void EditorCamera::Open(const Ref<Node>& stage) {
    modelPos = stage->Find("modelPos");
    modelBg = stage->Find("bj");
    modelOffsetY = 0;
    modelPos->SetLocalPosition({});
    modelPos->SetLocalRotation({});
}

void EditorCamera::TakeCamera() {
    CameraController::GetInstance()->Init();
    Node& camera = Camera()->ThisNode();
    // Only the first call stores the place; a second would store the editor's own. That it is set
    // also tells ChangeCustomCamera that the camera is taken.
    if (!cameraBefore_)
        cameraBefore_ = {camera.LocalPosition(), camera.LocalAngles()};
    CameraController::GetInstance()->GetPlayerCamera()->SetEnabled(false); // it follows somebody
    Camera()->SetEnabled(true);
    Camera()->projection = engine::Projection::Orthographic;
}

void EditorCamera::Close() {
    coveredBy = nullptr;
    face_.reset();
    beforeType = {};
    // Before the camera is put back, or a running glide would carry it off again.
    StopTweens();
    if (auto camera = Camera())
        camera->projection = engine::Projection::Perspective;
    if (auto before = std::exchange(cameraBefore_, std::nullopt)) {
        Camera()->ThisNode().SetLocalPosition(before->first);
        Camera()->ThisNode().SetLocalAngles(before->second);
        CameraController::GetInstance()->GetPlayerCamera()->SetEnabled(true);
    }
}

void EditorCamera::OnAvatar() {
    // Each wish is met once. ChangeCustomCamera calls this at once if the avatar is there;
    // otherwise face_ waits for it.
    if (auto face = std::exchange(face_, {}))
        SeeFace(*face);
}

bool EditorCamera::SeesFace() const { return beforeType == ECustomStyple::NieLian; }
float EditorCamera::Ahead() const { return seesBack_ ? AvatarStage::OverShoulder : 180; }

// -- What is seen ----------------------------------------------------------------------------------------------

void EditorCamera::StopTweens() {
    for (auto& tween : std::exchange(tweens_, {}))
        tween.Kill();
}

// About 0.526 of the height.
constexpr float UsuallyCovered = EditorCamera::SheetHeight / 2400;
constexpr float MostCovered = 0.75f; // a wide screen is about to turn

float EditorCamera::Covered() const {
    auto canvas = coveredBy ? engine::Canvas::Of(*coveredBy) : nullptr;
    if (!canvas)
        return 0;
    // The sheet's upper edge is SheetHeight canvas units above the lower edge of the root; its
    // height in pixels, divided by that of the screen, is the covered part.
    const Node& screen = canvas->Root().ThisNode();
    const Vector2 top = screen.Rectangle().Area().Low() + Vector2{0, SheetHeight};
    return std::min(engine::Canvas::ToPixel(screen, top).y / engine::Device::ScreenSize().y,
                    MostCovered);
}

// The sheet covers more of a low screen. What others show above it is seen there, too, so many times smaller.
float EditorCamera::Reduction() const {
    // With 0.6 covered it is 0.474 / 0.4, about 1.19. With nothing covered the quotient is under
    // 1, so 1 is used. MostCovered keeps the divisor at 0.25 or more.
    return std::max(1.0f, (1 - UsuallyCovered) / (1 - Covered()));
}

// `size` is half the height of what it sees then.
void EditorCamera::GlideTo(Vector3 place, float size) {
    auto camera = Camera();
    // The backdrop takes place and size as they are before the reduction below, since it fills
    // just the part above the sheet. That part is wider for its height, hence the aspect times
    // Reduction.
    if (modelBg) { // it fills what is seen above the sheet
        modelBg->Get<StageBackdrop>()->Fill(camera->Aspect() * Reduction());
        tweens_.push_back(engine::ScaleTo(modelBg, Vector3::One * (0.2f * size), Glide));
        engine::MoveTo(modelBg, {place.x, place.y, modelBg->Position().z}, Glide);
    }
    // With size 1 and a Reduction of 1.5, the camera sinks by 0.5 and sees 1.5 upwards, so the
    // upper edge is still 1 above the old place. This needs the size from before the next line.
    place.y -= (Reduction() - 1) * size; // its upper edge stays
    size *= Reduction();
    tweens_.push_back(engine::MoveTo(&camera->ThisNode(), place, Glide));
    tweens_.push_back(engine::TurnTo(&camera->ThisNode(), {}, Glide));
    tweens_.push_back(engine::StartTween(camera, Glide, [=, from = camera->size](float t) {
        camera->size = engine::Mix(from, size, t);
    }));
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

void EditorCamera::ChangeCustomCamera(ECustomStyple type, FaceType faceType, bool isPanelLow) {
    StopTweens();
    face_.reset();
    // On the clothes page faceType carries the number of a ClothType, hence the cast.
    const bool isOnBack = type == ECustomStyple::Cloth && ClothType(faceType) == ClothType::Pijian;
    // Stands before the check of the camera, so the avatar turns its back even when another camera
    // sees it.
    if (std::exchange(seesBack_, isOnBack) != isOnBack)
        TurnAvatar(Ahead());
    if (!cameraBefore_) // another camera sees them
        return;
    engine::MoveLocalTo(modelPos, {}, Turn);
    engine::TurnLocalTo(modelPos, {}, Turn);
    modelOffsetY = 0;
    // What SeeFace changed on the avatar, its ears, head and pose, is undone below only when the
    // page before was the face.
    const ECustomStyple before = std::exchange(beforeType, type);
    if (type == ECustomStyple::NieLian) {
        face_ = faceType;
        if (Avatar())
            OnAvatar();
        return;
    }
    if (type != ECustomStyple::Body && type != ECustomStyple::Cloth)
        return;
    if (Avatar() && before == ECustomStyple::NieLian) {
        // The ear page may have left the avatar at 85 degrees. If the back is to be seen, the turn
        // above has already been started.
        if (!seesBack_)
            TurnAvatar(faceType == FaceType::Yaotun ? -60 : Ahead());
        Avatar()->Get<CombineSkinMesh>()->BareEars(false);
        MoveHead(true);
        CustomManager::Instance()->TakePose(Avatar(), CustomManager::Instance()->own.modelSet);
    }
    Vector2 seen = WholeBody(faceType, isPanelLow);
    if (coveredBy)
        seen = AboveSheet(faceType, seen);
    GlideTo({0, seen.y, -6.5f}, seen.x);
}

// Needs an avatar: OnAvatar is to be called only when there is one.
void EditorCamera::SeeFace(FaceType faceType) {
    using enum FaceType;
    Avatar()->Get<CombineSkinMesh>()->BareEars(faceType == Ear);
    const bool isClose =
        faceType == Pupil || faceType == EyeBrow || faceType == Nose || faceType == Ear;
    const float heads = isClose ? 0.85f : 1.4f; // half the height of what is seen
    const float blend = faceType == Pupil || faceType == EyeBrow ? 0.9f
                        : faceType == Nose                       ? 1.15f
                                                                 : 1.1f;
    TurnAvatar(faceType == Ear ? 85 : Ahead());
    MoveHead(false);
    // The head is elsewhere once they have turned.
    const Ref manager = CustomManager::Instance();
    // The avatar is asked for again after the wait, as it may be gone or another by then.
    Callback<> see(manager, [=, this] {
        auto head = Avatar() ? Avatar()->GetBonePos("Head") : nullptr;
        auto top = Avatar() ? Avatar()->GetBonePos("Bip001 HeadNub") : nullptr;
        if (!head || !top)
            return;
        // Used for one framing only; later ones take the head bone's x.
        float x = std::exchange(createCameraX, {}).value_or(head->Position().x);
        // Over 1, blend looks below the head bone. With the head at 1.5 and the top at 1.7, 0.9
        // gives 1.52 and 1.15 gives 1.47.
        float y = blend * head->Position().y + (1 - blend) * top->Position().y;
        float size = heads * (top->Position().y - head->Position().y);
        if (coveredBy) {
            // The wider view makes the face smaller, and the lower camera puts it at about 73% of
            // the picture's height, above the sheet.
            size *= 1.7f;
            y -= 0.46f * size;
        }
        GlideTo({x, y, -6.5f}, size);
    });
    // Kept among the tweens, so that a change of page within the wait cancels it.
    tweens_.push_back(engine::CallLater(manager, Turn, see));
}

void EditorCamera::RotateModel(float offsetx, float offsety) {
    if (!Avatar())
        return;
    if (CurFingerConfig().SingleFingerRotate)
        Avatar()->RotateSelf(offsetx);
    if (offsety == 0 || !CurFingerConfig().SingleFingerMove || !modelPos)
        return;
    // A move of 1000 lifts by 1. The sum is clamped, so moves past a limit don't pile up.
    modelOffsetY = std::clamp(offsety / 1000 + modelOffsetY, -0.8f, 0.5f);
    Vector3 place = modelPos->LocalPosition();
    modelPos->SetLocalPosition({place.x, modelOffsetY, place.z});
    // The figure tilts only below -0.5: at -0.6 by -20 degrees, at -0.8 by -60.
    modelPos->SetLocalAngles({200 * std::clamp(modelOffsetY + 0.5f, -0.3f, 0.f), 0, 0});
}

void EditorCamera::ZoomCamera(float factor) {
    auto camera = Camera();
    // A factor of 0 or less would divide by zero or turn the size negative.
    if (!CurFingerConfig().DoubleFingerScale || !modelPos || !camera || factor <= 0)
        return;
    // A glide that still runs would overwrite the size that the fingers set.
    StopTweens();
    const float before = std::exchange(
        camera->size, std::clamp(camera->size / factor, 0.17f * Reduction(), 2.5f * Reduction()));
    // Without the Reduction, as in GlideTo, where the backdrop is scaled by the size before it
    // grows.
    if (modelBg)
        modelBg->SetLocalScale(Vector3::One * (0.2f * camera->size / Reduction()));
    if (coveredBy) { // the middle of what is still seen stays where it is
        // At a Reduction of 1, going from size 1 to 0.6 lifts the camera by 0.2, and the point 0.5
        // above the old middle stays halfway between the middle and the upper edge.
        const float up = (before - camera->size) * (1 - 0.5f / Reduction());
        PlaceCamera(camera->ThisNode().Position() + Vector3{0, up, 0});
    }
}

void EditorCamera::MoveCamera(Vector2 way) {
    auto camera = Camera();
    if (!CurFingerConfig().DoubleFingerMove || !modelPos || !camera)
        return;
    StopTweens();
    // Against the fingers, so that the picture goes with them.
    PlaceCamera(camera->ThisNode().Position() - Vector3{way.x, way.y, 0} / 1000);
}

void EditorCamera::PlaceCamera(Vector3 place) {
    place.x = std::clamp(place.x, -0.22f, 0.22f);
    // With size 1 and a Reduction of 1.25 it is 0.2, so y may go from -1.5 to 0.8. The backdrop is
    // set that much higher than the camera, in the middle of what a usual page would show.
    const float lower = (1 - 1 / Reduction()) * Camera()->size; // than for a usual page
    place.y = std::clamp(place.y, -1.3f - lower, 1 - lower);
    Camera()->ThisNode().SetPosition(place);
    if (modelBg)
        modelBg->SetPosition({place.x, place.y + lower, modelBg->Position().z});
}
