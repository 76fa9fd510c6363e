// The tour into every room of the hub: what a newcomer sees first, and what the room costs. One line a room tells how
// long it takes to load, a frame without its picture and one with it, and what is drawn. The second tour stays two
// minutes with the people who live there: nobody may walk through anything. By name only; a few rooms:
//
//   SETTING_ARRIVALS="moon-garden rooftop" ./play --tour FOLDER arrivals
#include "app/Host.h"
#include "config/AppSettings.h"
#include "engine/gfx/Graphics.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Mixer.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "scene/LoadController.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/stack/UILoading.h"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <set>
#include <thread>

using namespace std::chrono;

static double Since(steady_clock::time_point start) {
    return duration<double>(steady_clock::now() - start).count();
}

// In the time of the others.
static void Live(Tour& tour, double seconds) {
    tour.Wait(0); // its frames needn't be seen
    auto start = steady_clock::now();
    for (auto last = start; Since(start) < seconds;) {
        std::this_thread::sleep_for(5ms);
        auto now = steady_clock::now();
        Host::RunFrame(std::min(duration<double>(now - last).count(), 0.1));
        last = now;
    }
}

// Of all processors, for this program alone: others use the machine too.
static double Milliseconds(const std::function<void()>& frame) {
    constexpr int count = 8;
    auto start = std::clock();
    for (int i = 0; i < count; ++i)
        frame();
    return 1000. * double(std::clock() - start) / CLOCKS_PER_SEC / count;
}

// How loud it is there, in dB below the loudest that a device can play.
static double Loudness(Tour& tour) {
    double power = 0;
    constexpr int pieces = 40, frames = engine::Mixer::Rate / 10;
    for (int i = 0; i < pieces; ++i) {
        std::vector<float> piece;
        engine::Mixer::Get().Mix(piece, frames);
        for (float sample : piece)
            power += double(sample) * sample;
        tour.Wait(0.1);
    }
    return 10 * std::log10(power / (2. * pieces * frames) + 1e-9);
}

static void EachRoom(Tour& tour, void (*visit)(Tour& tour, const std::string& room)) {
    SignInAsJuno(tour);
    List<std::string> rooms = AppSettings::GetList("arrivals");
    if (rooms.empty()) {
        auto reader = Create<Guest>(*PROTOCOLS::URL, "Juno");
        const Json all = reader->Ask("room/roomList", {{"pageSize", "200"}});
        for (const Json& room : all["data"]["room_list"].Items())
            if (RoomDoors::Find(*engine::FromJson<RoomData>(room)).kind !=
                RoomDoors::Kind::Game) // or the plaza
                rooms.push_back(room["room_id"].AsText());
        Destroy(reader);
    }
    for (const std::string& room : rooms) {
        try {
            visit(tour, room);
        } catch (const Error& error) {
            tour.Miss(room + ": " + error.what());
        }
        HomeController::GetInstance()->BackHome();
        tour.Arrive("UIHome11", 30);
    }
}

static void Arrive(Tour& tour, const std::string& room) {
    auto start = steady_clock::now();
    GoTo(tour, room);
    tour.Until([] { return !*UILoading::isshowloadui; }, "it loads for ever", 60);
    double loaded = Since(start);
    Live(tour, 2.5); // people turn up, and the eye has looked around
    tour.Picture(room);
    const std::string slides = "UGUI/UILayerPop/UICarouselChartView/CarouselChart/Box/Foot/";
    if (Node::FindInWorld(slides + "btn_right")) { // they explain the room before one sees it
        while (Node::FindInWorld(slides + "btn_right")) {
            tour.Tap(slides + "btn_right");
            tour.Wait(0.5);
        }
        tour.Tap(slides + "btn_finish");
        tour.Wait(1);
        tour.Picture(room);
    }
    double loudness = Loudness(tour);
    double still = Milliseconds([&] { tour.Wait(0.01); });
    double drawn = Milliseconds([] { Host::ShowFrame(); });
    auto counts = engine::Graphics::FrameCounts();
    std::printf("%-20s loads %4.1f s, frame %4.1f ms, picture %5.0f ms, %4d calls, %6d triangles, "
                "%3.0f dB\n",
                room.c_str(), loaded, still, drawn, counts.calls, counts.triangles, loudness);
    std::fflush(stdout);
}

void TourArrivals(Tour& tour) { EachRoom(tour, &Arrive); }

static std::string InTheWay(const Ai& person) {
    int things = ~engine::Layers::Mask({"player", "AIPlayer"});
    Vector3 feet = person.ThisNode().Position();
    for (const auto& thing :
         engine::Physics::FindInCapsule(feet + Vector3::Up * 0.5f, feet + Vector3::Up * 1.3f, 0.15f,
                                        things, engine::Triggers::Skip))
        return thing->ThisNode().Name() + " of " + thing->ThisNode().Parent()->Name();
    return "";
}

static void StayWith(Tour& tour, const std::string& room) {
    std::set<std::string> told;
    GoTo(tour, room);
    for (int second = 0; second < 120; ++second) {
        Live(tour, 1);
        if (second % 20 == 2)
            tour.Picture(Format("{0}-{1}", room, second));
        for (const auto& [id, person] : AiController::GetInstance()->All()) {
            if (!person || person->IsStopUpdata) // on a seat
                continue;
            std::string thing = InTheWay(*person);
            if (!thing.empty() && told.insert(id + thing).second)
                tour.Miss(Format("in {0}, {1} stands in {2}, at {3}", room, id, thing,
                                 ToText(person->ThisNode().Position())));
        }
    }
}

void TourResidents(Tour& tour) { EachRoom(tour, &StayWith); }
