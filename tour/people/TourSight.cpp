// The tour to places where something comes between the camera and the user, or the camera into something: they must be seen
// all the same, but for where a wall brings the camera so near that they would fill the picture.
#include "app/Host.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/gfx/TextureImage.h"
#include "net/http/PROTOCOLS.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// How many pixels of the last picture show the user: those that are others without them.
static int PixelsOfUser(Tour& tour) {
    const engine::Image with = engine::ReadImage(*engine::Graphics::Screen());
    std::vector<Ref<engine::Renderer>> body;
    for (const auto& part : OwnPlayer()->ThisNode().GetAllBelow<engine::Renderer>())
        if (part->IsEnabled())
            body.push_back(part);
    for (const auto& part : body)
        part->SetEnabled(false);
    Host::ShowFrame(0);
    const engine::Image without = engine::ReadImage(*engine::Graphics::Screen());
    for (const auto& part : body)
        part->SetEnabled(true);
    tour.Wait(0); // the next frames needn't be seen
    constexpr int different = 24;
    int count = 0;
    for (std::size_t i = 0; i < with.Pixels().size(); i += 4)
        count += std::abs(with.Pixels()[i] - without.Pixels()[i]) > different;
    return count;
}

void TourSight(Tour& tour) {
    struct Place {
        const char* name;
        Vector3 at;
        float yaw, tilt;
        bool isNear = false; // the camera, to the user
    };
    auto look = [&](const std::vector<Place>& places) {
        for (const Place& place : places) {
            StandAt(place.at, place.yaw);
            auto camera = CameraController::GetInstance()->GetPlayerCamera();
            camera->SetCameraRotate(place.yaw, place.tilt);
            tour.Picture(place.name);
            constexpr int few = 1000, enough = 20'000; // of 2.6 million
            const int pixels = PixelsOfUser(tour);
            if (place.isNear ? pixels > few : pixels < enough)
                tour.Miss(Format("{0} the user has {1} pixels", place.name, pixels));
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
          {"at-the-door", {-2.4f, 0, 8.4f}, 180, 9, true},
          {"back-to-the-wall", {0.5f, 0, -4}, 0, 9, true},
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
