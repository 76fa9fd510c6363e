// The tour to places where something comes between the camera and the user, or the camera into something: the
// person must be seen all the same.
#include "net/http/PROTOCOLS.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

void TourSight(Tour& tour) {
    struct Place {
        const char* name;
        Vector3 at;
        float yaw, tilt;
    };
    auto look = [&](const std::vector<Place>& places) {
        for (const Place& place : places) {
            StandAt(place.at, place.yaw);
            auto camera = CameraController::GetInstance()->GetPlayerCamera();
            camera->SetCameraRotate(place.yaw, place.tilt);
            tour.Wait(1);
            tour.Picture(place.name);
        }
    };
    SignInAsJuno(tour);
    EnterRoom(tour, "quiet-water");
    look({{"in-a-parasol", {4.1f, 0, 5.5f}, 0, 4},
          {"in-a-tree", {8, 0, -3.6f}, 0, 9},
          {"behind-a-tree", {8, 0, -5.5f}, 0, 9},
          {"behind-a-palm", {6.3f, 0, -3}, 0, 9}});
    LeaveRoom(tour);
    EnterRoom(tour, "cloudtop-cafe");
    look({{"before-the-door", {-2.4f, 0, 7}, 180, 9},
          {"at-the-door", {-2.4f, 0, 8.4f}, 180, 9},
          {"back-to-the-wall", {0.5f, 0, -4}, 0, 9},
          {"from-above", {-0.6f, 0, 0.6f}, 50, 50},
          {"in-a-lamp", {3.55f, 0, 1.6f}, 0, 45}});

    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->DressLike("103");
    mia->position = {0.2f, 0, 4.6f};
    mia->Enter("cloudtop-cafe");
    tour.Until(
        [&] {
            auto seen = AiController::GetInstance()->GetAi(mia->id);
            return seen && !seen->InLoading();
        },
        "Mia doesn't come");
    look({{"behind-mia", {0, 0, 2.6f}, 180, 9}, {"beside-mia", {1.2f, 0, 2.6f}, 180, 9}});
    mia->Leave();
    LeaveRoom(tour);
}
