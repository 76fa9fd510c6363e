/*
 * Tells the name tags where the heads of the other players are. CreateAi enters a player in aidic
 * and LevelAi takes them out; the first entry hooks Update to the late stage, and the last one to
 * go unhooks it. A player who falls is dropped until a reset without leaving takes in everybody
 * AiController knows.
 */
#include "games/spacewolf/SKUserHandIconCtr.h"

#include "engine/draw/Camera.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Frame.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "player/CameraController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "util/ConstantUtils.h"

#include <algorithm>

DESCRIBE(SKUserHandIconCtr, CSingletion<SKUserHandIconCtr>)

using M = SKmessages;

SKUserHandIconCtr::SKUserHandIconCtr() {
    Watcher::On(M::SKuserfalldown, {this, &SKUserHandIconCtr::UserFallDown});
    Watcher::On(M::SKRESETDATA, {this, &SKUserHandIconCtr::Reset});
}

// Asks for the empty map before adding, since that is the sign that nothing is hooked yet. A known
// id just gets its Ref renewed.
void SKUserHandIconCtr::CreateAi(const std::string& userId) {
    if (aidic.empty())
        Follow(true);
    aidic[userId] = AiController::GetInstance()->GetAi(userId);
}

// For somebody already taken out, erase gives 0, so a fall followed by leaving removes the tag
// once.
void SKUserHandIconCtr::LevelAi(const std::string& userId) {
    if (aidic.erase(userId) == 0)
        return;
    if (aidic.empty())
        Follow(false);
    Watcher::Dispatch(M::SKcreaterolenamebyhead, userId, false);
}
void SKUserHandIconCtr::UserFallDown(const std::string& userId) { LevelAi(userId); }

// In the next game those who fell have name tags again.
void SKUserHandIconCtr::Reset(bool isdestory) {
    if (!isdestory) {
        for (const auto& [userId, ai] : AiController::GetInstance()->All())
            CreateAi(userId);
        return;
    }
    Follow(false);
    aidic.clear();
}

// Runs after the camera has moved.
void SKUserHandIconCtr::Follow(bool on) {
    // Unhooks first in either case, so that following twice does not run Update twice.
    const Callback<> update(this, &SKUserHandIconCtr::Update);
    engine::OffStage(engine::Stage::Late, update);
    if (on)
        engine::OnStage(engine::Stage::Late, update);
}

// The nearest first: the names of those behind them make room.
void SKUserHandIconCtr::Update() {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera)
        return;
    // Players whose Ref has gone empty are left out here, as the loop below uses person without
    // asking again.
    std::vector<std::pair<float, std::string>> people;
    for (const auto& [userId, ai] : aidic)
        if (ai)
            people.push_back(
                {(ai->ThisNode().Position() - camera->ThisNode().Position()).Length(), userId});
    std::ranges::sort(people);
    for (const auto& [distance, userId] : people) {
        constexpr float Head = 1.9f;
        const Ref<Ai>& person = aidic[userId];
        const Vector3 head = person->ThisNode().Position() + Vector3::Up * Head;
        auto user = SKUserCtr::Instance()->GetData(userId);
        const bool isSeen =
            !(user && user->IsDead()) && IsSeen(head, distance, camera) && person->Shown() > 0;
        // Sent for the hidden, too: the zero vector is what takes their tag off the screen.
        Watcher::Dispatch(M::SKmoverolenamebyhead, userId, isSeen ? head : Vector3());
    }
}

// People hide nobody, and neither does what is right in front of the camera.
bool SKUserHandIconCtr::IsSeen(Vector3 head, float distance, const Ref<engine::Camera>& camera) {
    if (!ConstantUtils::IsInView(head, camera))
        return false;
    // Leaves the layers of people out of the ray, so only other things can block it.
    const int mask =
        engine::Physics::RayLayers & ~engine::Layers::Mask({"player", "AIPlayer", "skmodel"});
    // The ray runs from the head towards the camera and stops 1 short of it: at distance 5 it is 4
    // long. At 1 or less no length is left, and the head counts as seen.
    const Vector3 way = camera->ThisNode().Position() - head;
    return distance <= 1 || !engine::Physics::CastRay(head, way.Normalised(), distance - 1, mask,
                                                      engine::Triggers::Skip);
}
