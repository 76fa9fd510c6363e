// The tour through the rooms to see how people look there: in each kind of light their faces are neither dark nor burnt.
#include "engine/draw/Camera.h"
#include "net/http/PROTOCOLS.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/Brightness.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// The user stands between them.
static void SeeFaces(Tour& tour, const char* room, const List<Ref<Guest>>& guests) {
    for (const auto& guest : guests)
        guest->Enter(room);
    GoTo(tour, room);
    tour.Wait(1);
    auto player = PlayerController::GetInstance();
    const Vector3 place = player->GetRolePosition();
    player->SetRoleEuler({0, 180, 0});
    // Two guests end up at -0.8 and 0.8, evenly to both sides of the user; a third would stand at
    // 2.4 and spoil the balance.
    float across = -0.8f;
    for (const auto& guest : guests) {
        Ref<Ai> person;
        tour.Until([&] { return bool(person = AiController::GetInstance()->GetAi(guest->id)); },
                   "somebody doesn't come");
        // Stopped before it is moved, or its next update could put it back where its guest stands.
        person->IsStopUpdata = true;
        person->ThisNode().SetPosition(place + Vector3{across, 0, 0});
        person->ThisNode().SetAngles({0, 180, 0});
        across += 1.6f;
    }
    auto follower = CameraController::GetInstance()->GetPlayerCamera();
    // The player's camera would pull the view back to the user, so it rests while the camera is
    // placed by hand, and is switched on again before leaving.
    follower->SetEnabled(false);
    Node& camera = CameraController::GetInstance()->GetCamera()->ThisNode();
    // 2.2 in front of the people, who are turned by 180 degrees to look at it.
    camera.SetPosition(place + Vector3{0, 1.45f, -2.2f});
    camera.SetAngles({});
    tour.Snap(room);
    for (const auto& guest : guests) {
        // A point 1.25 above the person's position stands for the face; its pixel is where the
        // brightness is measured.
        const Vector3 face = AiController::GetInstance()->GetAi(guest->id)->ThisNode().Position() +
                             Vector3::Up * 1.25f;
        const Vector3 pixel = CameraController::GetInstance()->GetCamera()->WorldToScreen(face);
        const float light = Brightness(Vector2(pixel), 40);
        // The limits leave some room around the measured skins: 0.2 would count as too dark, 0.95
        // as burnt.
        if (light < 0.25f || light > 0.9f) // a dark skin has 0.31 to 0.42, a light one 0.64 to 0.8
            tour.Miss(Format("in {0} the light on {1} is {2}", room, guest->id, light));
    }
    follower->SetEnabled(true);
    LeaveRoom(tour);
}

void TourFaces(Tour& tour) {
    SignInAsJuno(tour);
    List<Ref<Guest>> guests;
    // The two guests are made and dressed once and then go through the twelve rooms in turn.
    for (const auto& [name, look] : {std::pair{"Zola", "102"}, {"Theo", "106"}}) {
        guests.push_back(Create<Guest>(*PROTOCOLS::URL, name));
        guests.back()->DressLike(look);
    }
    for (const char* room : {"moon-garden", "cloudtop-cafe", "midnight-karaoke", "treetop-cinema",
                             "greenhouse", "toy-grand-prix", "rooftop", "night-pier", "quiet-water",
                             "long-evening", "pit-stop", "round-the-clock"})
        SeeFaces(tour, room, guests);
}
