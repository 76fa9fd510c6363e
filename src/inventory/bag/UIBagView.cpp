/*
 * Brings up the bag page and, while it's open, flies the camera to a point in front of the avatar.
 * OnCreate starts MoveCamera, whose first tween glides there in half a second; its completion
 * starts an endless one that keeps the view fixed relative to the avatar. moveTweener holds
 * whichever of the two is running, so OnDestroy can stop either before the camera goes back.
 */
#include "inventory/bag/UIBagView.h"

#include "assets/download/Fetch.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "components/icons/ScreenIcon.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "inventory/bag/BagView.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIBagView, AddCanvasGroupBase)

void UIBagView::OnCreate() {
    AddCanvasGroupBase::OnCreate();
    bagView = mFrameObj->Get<BagView>();
    ScreenIcon::ScreenUIState(false);
    MoveCamera();
}

void UIBagView::MoveCamera() {
    auto player = OwnPlayer();
    auto body = player ? player->ThisNode().GetBelow<VantaClient::CustomRoleController>() : nullptr;
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!body || !camera)
        return;
    Vector2 screen = engine::Device::ScreenSize();
    bool isHigh = screen.y > screen.x; // then the page fills the lower half
    auto wardrobe = body->Get<VantaClient::CombineSkinMesh>();
    // Scales both distance and sideways shift: a hat 0.25 high gives 1.25, so a portrait screen
    // asks for 4.4 * 1.25 = 5.5 of distance.
    const float further = 1 + (wardrobe ? wardrobe->HatHeight() : 0); // with the name above a hat
    const float away = (isHigh ? 4.4f : 2) * further;
    const float lower = isHigh ? 0.2f : 0; // for each metre
    constexpr float Aside = 0.6f, Lasts = 0.5f, Design = 2400 / 1080.f, Nearest = 1;
    camera_.Hold(HeldCamera::Zoom::Usual);
    player->StopMove();
    Node& avatar = player->ThisNode();
    auto room = [&](Vector3 way) {
        return PlayerController::FreeWay(avatar.Position(), way * away).Length();
    };
    // Compares the free way ahead with that behind, and turns the avatar round if there's more
    // room at its back.
    if (room(avatar.Forward()) < room(-avatar.Forward())) // it faces a wall
        avatar.SetAngles(avatar.Angles() + Vector3(0, 180, 0));
    Vector3 neck = body->GetNeckPos();
    // With a wall closer than Nearest the camera still keeps that distance, so place and target
    // don't fall together and LookAlong has a direction.
    Vector3 place = neck + avatar.Forward() * std::max(room(avatar.Forward()), Nearest);
    // Looking beside the neck moves the avatar off the middle. The shift follows the aspect ratio:
    // without a hat it's the full 0.6 at 2400x1080, but about 0.12 at 1080x2400.
    Vector3 target = neck - avatar.Right() * (Aside * further * screen.x / screen.y / Design);
    target.y -= lower * (place - neck).Length();
    // As the avatar sees it, since a bus may take both along.
    Ref<Node> eye = &camera->ThisNode(), who = &avatar;
    const Quaternion back = avatar.Rotation().Inverse();
    auto look = [=, from = avatar.PointToLocal(eye->Position()), to = avatar.PointToLocal(place),
                 turnFrom = back * eye->Rotation(),
                 turnTo = back * Quaternion::LookAlong(target - place)](float part) {
        if (!who)
            return;
        eye->SetPosition(who->PointToWorld(engine::Mix(from, to, part)));
        eye->SetRotation(who->Rotation() * engine::Mix(turnFrom, turnTo, part));
    };
    // Each loop ignores its progress and applies look(1), so the camera follows an avatar that is
    // moved or turned.
    auto there = [=, this] {
        moveTweener = engine::StartTween(eye, 1, [=](float) { look(1); }).SetLoops(-1);
        OnCameraThere();
    };
    moveTweener.Kill();
    moveTweener = engine::StartTween(eye, Lasts, look).OnComplete({this, there});
}

void UIBagView::OnCameraThere() {
    constexpr const char* Waits = "beibaodaiji";
    auto came = [](const Shared<engine::Clip>& clip) {
        if (clip)
            PlayerController::GetInstance()->PlayerReserved(clip, ClipEnd::Stays);
    };
    FetchClip(Waits, {this, came});
}

// Also when all pages close at once.
void UIBagView::OnDestroy() {
    // Stopped before the camera is given back, or the endless tween would go on placing it.
    moveTweener.Kill();
    camera_.GiveBack();
    ScreenIcon::ScreenUIState(true);
    AddCanvasGroupBase::OnDestroy();
}

void UIBagView::CloseView() {
    // Copied first, so the callback can still run if closing destroys the page.
    auto then = endAct;
    brask::uikit::UIManager::Inst()->CloseView(this);
    if (auto player = OwnPlayer())
        player->SwitchState(animatorStateId::idle);
    then();
}
