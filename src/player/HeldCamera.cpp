#include "player/HeldCamera.h"

#include "engine/base/Ending.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Tween.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

#include <algorithm>

namespace {
struct Stay {
    const HeldCamera* who = nullptr; // the rig itself
    HeldCamera::Zoom zoom{};
    Vector3 place; // of the camera, when the next one took it
    Quaternion turn;
};
struct World {
    std::vector<Stay> stays;     // the rig's first, then those who hold it; empty while nobody does
    std::optional<float> zoomed; // by the user, before it was widened
    engine::Tween widens;
};
PerWorld<World> world;
} // namespace

// None once its camera has gone: an editor that carried it may end before it gives it back.
static Ref<PlayerCamera> Rig() {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    return rig && rig->GetCamera() ? rig : nullptr;
}

bool HeldCamera::IsHeld() { return !world->stays.empty(); }
bool HeldCamera::IsOn() const {
    return std::ranges::find(world->stays, this, &Stay::who) != world->stays.end();
}
bool HeldCamera::HasIt() const { return IsHeld() && world->stays.back().who == this; }
bool HeldCamera::WillFollow() const {
    return IsHeld() && world->stays[1].who == this && Rig() && Rig()->Charactor();
}

static void Widen() {
    constexpr float Usual = 50, Lasts = 0.5f;
    const float from = Rig()->GetCamera()->fieldOfView;
    if (world->zoomed || from >= Usual)
        return;
    world->zoomed = from;
    world->widens = engine::StartTween(Rig()->GetCamera(), Lasts, [rig = Rig(), from](float part) {
        rig->SetField(engine::Mix(from, Usual, part));
    });
}

void HeldCamera::Hold(Zoom zoom) {
    if (IsOn() || !Rig())
        return;
    auto& stays = world->stays;
    if (stays.empty())
        stays.emplace_back();
    const Node& eye = *Rig()->GetCameraTran();
    stays.back().place = eye.Position();
    stays.back().turn = eye.Rotation();
    stays.push_back({this, zoom, {}, {}});
    if (zoom == Zoom::Usual)
        Widen();
}

static void PutBack(const Stay& stay) {
    if (!stay.who && Rig()->Charactor())
        return Rig()->GoOn(); // and glides there
    Node& eye = *Rig()->GetCameraTran();
    eye.SetPosition(stay.place);
    eye.SetRotation(stay.turn);
}

void HeldCamera::GiveBack() {
    if (engine::IsEverythingEnding() || !IsOn())
        return;
    auto& stays = world->stays;
    const bool hadIt = HasIt();
    std::erase_if(stays, [this](const Stay& stay) { return stay.who == this; });
    const Stay next = stays.back();
    if (stays.size() == 1)
        stays.clear();
    if (!Rig())
        return;
    if (world->zoomed && std::ranges::count(stays, Zoom::Usual, &Stay::zoom) == 0) {
        world->widens.Kill();
        Rig()->SetField(*std::exchange(world->zoomed, std::nullopt));
    }
    if (hadIt)
        PutBack(next);
}
