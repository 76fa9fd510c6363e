/*
 * Lets guests join the user's room and taps them on the screen as a finger would. The guest's own
 * state and what the user's client shows are separate, and WalkThere waits for both to agree.
 * TapPerson then asks PixelOf again and again until the pixel rests.
 */
#include "tour/TapPerson.h"

#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "net/http/PROTOCOLS.h"
#include "player/CameraController.h"
#include "player/CameraInputTouch.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/Guest.h"
#include "tour/Tour.h"

// Returns at once, without waiting for the guest to show up here.
Ref<Guest> Invite(const std::string& name, const std::string& room, Vector3 place) {
    auto guest = Create<Guest>(*PROTOCOLS::URL, name);
    guest->DressLike("103");
    guest->Enter(room);
    guest->Walk(place);
    return guest;
}

void WalkThere(Tour& tour, Guest& guest, Vector3 place) {
    constexpr float near = 0.15f;
    guest.Walk(place);
    tour.Until(
        [&] {
            auto seen = AiController::GetInstance()->GetAi(guest.id);
            // The guest must have arrived exactly, while the figure seen here only has to be near:
            // 0.1 off on both axes makes 0.14 and passes.
            if (guest.position != place || !seen || seen->InLoading())
                return false;
            const Vector3 way = seen->ThisNode().Position() - place;
            return std::hypot(way.x, way.z) < near; // on whatever ground
        },
        "nobody sees them get there");
}

// Where a tap would meet them: neither a button nor somebody else is in front.
static std::optional<Vector2> PixelOf(const std::string& userId) {
    constexpr float far = 50;
    auto person = AiController::GetInstance()->GetAi(userId);
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!person || person->InLoading() || !camera)
        return {};
    // The first height that can be tapped is taken, so something before the chest still leaves the
    // others to try.
    for (float height : {1.2f, 1.f, 0.7f, 1.5f}) {
        const Vector3 seen =
            camera->WorldToScreen(person->ThisNode().Position() + Vector3::Up * height);
        const Vector2 pixel(seen);
        auto button = engine::Pointers::At(pixel);
        auto hit = engine::Physics::CastRay(camera->ScreenToRay(pixel), far,
                                            engine::Layers::Mask({"AIPlayer"}));
        // A point behind the camera has no positive depth. The area that turns the camera may lie
        // over the person, other controls may not.
        if (seen.z > 0 && (!button || button->Get<CameraInputTouch>()) && hit &&
            hit->collider->ThisNode().GetAbove<Ai>() == person)
            return pixel;
    }
    return {};
}

void TapPerson(Tour& tour, const std::string& userId) {
    engine::Touch::Down(tour.AwaitRest([&] { return PixelOf(userId); }, "nobody can tap them"));
    // Lets frames pass with the finger down before it lifts.
    tour.Wait(0.1);
    engine::Touch::Up();
}
