// Prints what the client takes, each figure beside its aim; tools/bench runs it.
#include "app/Host.h"
#include "engine/gfx/Graphics.h"
#include "home/manager/SceneHomeManager.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tour/FrameTimes.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

#include <chrono>
#include <cstdio>
#include <fstream>
#include <thread>

using namespace std::chrono;

// Signs in as Juno, then measures the resting hub, one room, three saves of the own home and ten
// rounds through three rooms, and prints seconds, milliseconds, megabytes and counts. The aims are
// plain text that nothing here compares, so a figure beyond its aim stops nothing. The order
// matters: the hub is measured before a room has been opened, and the rounds come last, after
// Graphics has been started anew.
static void Tell(const char* what, double is, const char* unit, const char* aim) {
    std::printf("%-34s %7.2f %s, aim %s\n", what, is, unit, aim);
    std::fflush(stdout);
}

// The 8 skips "RssAnon:", and the last space stands before the unit: "RssAnon:   20480 kB" leaves
// "20480", which makes 20.00 MB. Without such a line the figure is 0.
static double Megabytes() {
    std::ifstream file("/proc/self/status");
    for (std::string line; std::getline(file, line);)
        if (line.starts_with("RssAnon:"))
            return double(engine::ToLong(engine::Trim(line.substr(8, line.rfind(' ') - 8)))) / 1024;
    return 0;
}

// As a phone runs them, but none is drawn: here the processor would do that, too.
static double SecondsUntil(const std::function<bool()>& done) {
    const auto start = steady_clock::now();
    // `done` is asked before a frame runs, so what holds already takes about 0 seconds. After a
    // minute the loop gives up without an error, and the figure is then 60 or a little more.
    for (auto last = start; !done() && last < start + 60s;) {
        // After a frame of 40 ms this moment is past already, so the next one follows at once and
        // is told the real 40 ms.
        std::this_thread::sleep_until(last + 16ms);
        const auto now = steady_clock::now();
        Host::RunFrame(duration<double>(now - last).count(), [] { return false; });
        last = now;
    }
    return duration<double>(steady_clock::now() - start).count();
}

static void OpenRoom(Tour& tour) {
    const double before = FrameTimes::Now();
    SetOut("moon-garden");
    const double seconds = SecondsUntil(
        [] { return Node::FindInWorld("UIRefreshScene") && !Node::FindInWorld("LoadView"); });
    Tell("a usual room opens", seconds, "s", "0.5");
    // What a busy machine doesn't change.
    Tell("and is this much work", (FrameTimes::Now() - before) / 1000, "s", "0.5");
    Tell("memory there, with the driver's", Megabytes(), "MB", "no more than before");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in");
    LeaveRoom(tour);
}

static void SaveOwnHome(Tour& tour) {
    OpenHome(tour);
    Host::ShowFrame(0); // only what has been drawn can be saved
    auto times = Create<FrameTimes>();
    auto save = [&](const char* what, const char* aim) {
        times->BeginAnew();
        SaveHome(tour);
        tour.Until([] { return SceneHomeManager::Instance()->IsSaved(); }, "it isn't saved");
        Tell(what, times->Longest(), "ms", aim);
    };
    save("longest frame of a home's first save", "none: here the processor draws its picture");
    save("and of the next one", "50");
    using engine::Graphics;
    (void)Graphics::Start({.width = Graphics::Width(), .height = Graphics::Height()});
    save("and of one that nothing draws", "50");
    Destroy(times);
    LeaveHome(tour);
}

static double PicturesASecond(int seconds) {
    constexpr int rate = 60;
    int pictures = 0;
    // Five seconds are 300 frames of 1/60 s, with no sleep between them here; 15 pictures among
    // them make 3.00.
    for (int frame = 0; frame < seconds * rate; ++frame)
        pictures += Host::ShowChanges(1. / rate);
    return double(pictures) / seconds;
}

static bool IsIn(const std::string& room) {
    auto rooms = RoomSync::GetInstance();
    // On the way from room to room IsInRoom may still speak of the one before, so the id has to
    // match, too.
    return rooms->IsInRoom() && rooms->room_Data()->room_id == room &&
           !Node::FindInWorld("LoadView");
}

// Where people are already: from the hub, and from another room. Nothing is drawn any more.
static void VisitRooms(Tour& tour) {
    // Ten rounds of three rooms are the 30 in the label below, which is fixed text and has to
    // change with them.
    constexpr int rounds = 10;
    double longest = 0, first = 0, last = 0;
    int jerks = 0;
    auto times = Create<FrameTimes>();
    for (int round = 0; round < rounds; ++round) {
        // One is a document, the others come as bundles.
        for (const char* room : {"moon-garden", "greenhouse", "detective-club"}) {
            times->BeginAnew();
            SetOut(room);
            SecondsUntil([=] { return IsIn(room); });
            SecondsUntil([end = Clock::SinceStart() + 0.5] { return Clock::SinceStart() > end; });
            longest = std::max(longest, times->Longest());
            jerks += times->Jerks();
        }
        // Taken in the third room, before leaving it, so that the first and the last round are
        // compared at the same place.
        last = Megabytes();
        if (round == 0)
            first = last;
        LeaveRoom(tour);
    }
    Destroy(times);
    Tell("longest frame of 30 ways to rooms", longest, "ms", "50");
    Tell("frames over 50 ms on them", jerks, "", "0");
    Tell("memory at the third", first, "MB", "no more than before");
    Tell("and at the last", last, "MB", "as much");
}

// Nobody touches it, and all that was to come is there.
static void Rest() {
    // Such a wait must stay under the minute at which SecondsUntil gives up.
    SecondsUntil([end = Clock::SinceStart() + 10] { return Clock::SinceStart() > end; });
    Host::ShowFrame(0); // draws what still waits, so that it doesn't count
    (void)engine::Graphics::TakeChanged();
    Tell("pictures while the hub rests", PicturesASecond(5), "a second", "3: its banner turns on");
    Tell("memory there, with the driver's", Megabytes(), "MB", "no more than before");
}

void TourFigures(Tour& tour) {
    SignInAsJuno(tour);
    Rest();
    OpenRoom(tour);
    SaveOwnHome(tour);
    VisitRooms(tour);
}
