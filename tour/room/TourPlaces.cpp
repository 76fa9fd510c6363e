// The tour through what makes places special: light that was baked, and surfaces that users made. Then in and out of the
// baked one again and again, which must leave nothing behind.
#include "engine/draw/Renderer.h"
#include "engine/scene/Assets.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

static void LookFrom(Tour& tour, Vector3 place, float yaw, const char* name) {
    StandAt(place, yaw);
    tour.Wait(0.5);
    tour.Snap(name);
}

static void ComeAndGo(Tour& tour, const char* room) {
    using engine::LoadedAssets, engine::Object;
    int objects = 0;
    std::size_t assets = 0;
    for (int i = 0; i < 8; ++i) {
        EnterRoom(tour, room);
        LeaveRoom(tour);
        tour.Wait(0.5); // what isn't used any more goes
        if (i == 2) {   // by now everything has been loaded once
            objects = Object::Count();
            assets = LoadedAssets().size();
        }
    }
    // The hub's own come and go: some 60 of 6600.
    tour.Until([=] { return Object::Count() < objects + 80; }, "visits keep objects");
    tour.Until([=] { return LoadedAssets().size() <= assets; }, "visits keep assets");
}

void TourPlaces(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "pit-stop");
    LookFrom(tour, {-0.4f, 0, 2.2f}, 180, "baked-windows");
    LookFrom(tour, {3.4f, 0, -2.4f}, -52, "baked-table");
    LookFrom(tour, {-3.4f, 0, -2.4f}, 52, "baked-car");
    auto things = Node::FindInWorld("RefreshSceneNode")->GetAllBelow<engine::Renderer>();
    tour.Expect(!things.empty() &&
                    std::ranges::all_of(
                        things, [](const auto& thing) { return thing->LightMapIndex() == 0; }),
                "not all things have their place in the light map");
    LeaveRoom(tour);
    EnterRoom(tour, "toy-grand-prix");
    LookFrom(tour, {0.2f, 0, 5}, 180, "surfaces");
    LeaveRoom(tour);
    ComeAndGo(tour, "pit-stop");
}
