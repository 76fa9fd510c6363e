// The tour into every room of the hub: what a newcomer sees first, and what the room costs. One line a room tells how
// long it takes to load, a frame without its picture and one with it, and what is drawn. By name only; a few rooms:
//
//   SETTING_ARRIVALS="moon-garden rooftop" ./play --tour FOLDER arrivals
#include "app/Host.h"
#include "config/AppSettings.h"
#include "engine/gfx/Graphics.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "scene/LoadController.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

#include <chrono>
#include <cstdio>

static double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch())
        .count();
}

// The best of some, since other programs run too.
static double Milliseconds(const std::function<void()>& frame) {
    double best = 1e9;
    for (int i = 0; i < 8; ++i) {
        double start = Now();
        frame();
        best = std::min(best, Now() - start);
    }
    return best * 1000;
}

static void Arrive(Tour& tour, const std::string& room) {
    double start = Now();
    GoTo(tour, room);
    tour.Until([] { return !*LoadController::isshowloadui; }, "it loads for ever", 60);
    double loaded = Now() - start;
    tour.Wait(2.5); // people come in, and the eye has looked around
    tour.Picture(room);
    double still = Milliseconds([&] { tour.Wait(0.01); });
    double drawn = Milliseconds([] { Host::ShowFrame(); });
    auto counts = engine::Graphics::FrameCounts();
    std::printf("%-20s loads %4.1f s, frame %4.1f ms, picture %5.0f ms, %4d calls, %6d triangles\n",
                room.c_str(), loaded, still, drawn, counts.calls, counts.triangles);
    std::fflush(stdout);
}

void TourArrivals(Tour& tour) {
    SignInAsJuno(tour);
    List<std::string> rooms = AppSettings::GetList("arrivals");
    if (rooms.empty()) {
        auto reader = Create<Guest>(*PROTOCOLS::URL, "Juno");
        const Json list = reader->Ask("room/roomList", {{"pageSize", "200"}})["data"]["room_list"];
        for (const Json& room : list.Items())
            rooms.push_back(room["room_id"].AsText());
        Destroy(reader);
    }
    for (const std::string& room : rooms) {
        try {
            Arrive(tour, room);
        } catch (const Error& error) {
            tour.Miss(room + ": " + error.what());
        }
        HomeController::GetInstance()->BackHome();
        tour.Arrive("UIHome11", 30);
    }
}
