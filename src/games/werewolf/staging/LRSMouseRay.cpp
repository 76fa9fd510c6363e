/*
 * Reports which object in the world the user taps. StartRay keeps the callback and limits, and a
 * repeating timer calls Updata, which casts a ray from the lifted finger and hands on the node it
 * hits, until StopRay.
 */
#include "games/werewolf/staging/LRSMouseRay.h"

#include "config/GameDefine.h"
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Physics.h"
#include "player/CameraController.h"

using engine::Physics;
using engine::Pointers;

void LRSMouseRay::StartRay(int mostUi, const Callback<Ref<Node>>& action, int layers) {
    StopRay();
    uimask = mostUi;
    // People is -1, which as a mask would have every bit set, so it is swapped for the single bit
    // of the player layer.
    laymask = layers == People ? 1 << engine::Layers::Number(GameDefine::Layers::Player) : layers;
    camera = CameraController::GetInstance()->GetCamera();
    Action = action;
    readygameTimer.Repeat(0, [this] { Updata(); });
}

void LRSMouseRay::StopRay() {
    Action = {};
    readygameTimer.Close();
}

void LRSMouseRay::Updata() {
    if (auto tapped = Raycast()) {
        auto act = Action; // a copy, as it may stop the ray or start it anew
        act(tapped);
    }
}

Ref<Node> LRSMouseRay::Raycast() const {
    const auto& lifted = Pointers::Lifted();
    // One finger lifted and none still down: letting go of a pinch one finger at a time is no tap
    // until the last.
    if (lifted.size() != 1 || !Pointers::Down().empty() || !camera)
        return nullptr;
    const Vector2 place = lifted.front().position;
    // With a limit of 2, two things under the finger let the tap through and three block it.
    if (int(Pointers::AllAt(place).size()) > uimask)
        return nullptr;
    constexpr float far = 1000;
    auto hit = Physics::CastRay(camera->ScreenToRay(place), far, laymask, engine::Triggers::Skip);
    return hit ? Ref<Node>(&hit->collider->ThisNode()) : nullptr;
}
