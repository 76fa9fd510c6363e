// The tour through what makes places special: light that was baked, and surfaces that users made. Then in and out of the
// baked one again and again, which must cost no memory.
#include "engine/draw/Renderer.h"
#include "engine/scene/Assets.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

#include <malloc.h>

static void LookFrom(Tour& tour, Vector3 place, float yaw, const char* name) {
    StandAt(place, yaw);
    tour.Wait(0.5);
    tour.Picture(name);
}

static double Megabytes() { return double(::mallinfo2().uordblks) / 1e6; }

static void ComeAndGo(Tour& tour, const char* room) {
    double first = 0;
    std::size_t assets = 0;
    for (int i = 0; i < 20; ++i) {
        EnterRoom(tour, room);
        LeaveRoom(tour);
        tour.Wait(0.5); // what isn't used any more goes
        if (i == 4) {   // by now everything has been loaded once
            first = Megabytes();
            assets = engine::LoadedAssets().size();
        }
    }
    double last = Megabytes();
    Log::Info(Format("{0} and {1} MB, {2} and {3} assets after 5 and 20 visits", first, last,
                     assets, engine::LoadedAssets().size()));
    tour.Expect(last < first + 3, Format("each visit keeps {0} MB", (last - first) / 15));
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
