// A room as full as it gets: 50 people who walk about and 2,000 things. The second client is the 50 people.
// Prints what a frame takes of the main thread, stage by stage.
#include "engine/draw/MeshRenderer.h"
#include "engine/files/Files.h"
#include "engine/gfx/Graphics.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Frame.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/Guest.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "util/CustomUtils.h"

#include <cstdio>
#include <ctime>

using engine::Stage;

// Both clients rely on this number: one makes as many guests, the other waits until it sees at
// least that many.
constexpr int People = 48, Things = 2000; // beside the two

// -- The people ----------------------------------------------------------------------------------------

static Vector3 Somewhere(int who, int step) { // never the same way twice
    // Walker 1 at step 2, for example, gets 77 + 260 = 337 degrees and a radius of 2 + (5 + 6) % 7
    // = 6. The radius stays between 2 and 8.
    float angle = float(who * 77 + step * 130) * engine::DegreesToRadians;
    return Vector3{std::sin(angle), 0, std::cos(angle)} * float(2 + (who * 5 + step * 3) % 7);
}

static void BeThePeople(Two& two) {
    std::vector<Ref<Guest>> guests;
    for (int who = 0; who < People; ++who) {
        guests.push_back(Create<Guest>(*PROTOCOLS::URL, Format("Walker {0}", who)));
        // Outfits 101 to 130, so walker 30 wears the same as walker 0.
        guests.back()->DressLike(ToText(101 + who % 30));
        guests.back()->Enter("playground");
        two.Live(0.1);
    }
    two.Meet("the people are there");
    bool isOver = false;
    for (int step = 0; !isOver; ++step) {
        for (int who = 0; who < People; ++who)
            guests[who]->Walk(Somewhere(who, step));
        // Up to 4 seconds go by between two walks; the loop ends once the other client has come to
        // "measured".
        isOver = two.Live(4, [&] { return two.HasMet("measured"); });
    }
    two.Meet("measured");
}

// -- The one who measures ------------------------------------------------------------------------------

static void PlaceThings() {
    constexpr const char* models[] = {"models/props/sofa", "models/props/lamp",
                                      "models/props/plant"};
    for (int i = 0; i < Things; ++i) {
        auto model = engine::FindAsset<engine::Model>(models[i % std::size(models)]);
        if (!model)
            throw Error(model.error());
        auto thing = (*model)->Build(Create<Node>("Thing").Get());
        // A grid of 50 by 40, one apart: thing 1999 lands at x 49 - 25 = 24 and z 39 - 20 = 19.
        // The row needs the whole-number division, done before the cast.
        thing->Parent()->SetPosition({float(i % 50) - 25, 0, float(i / 50) - 20});
    }
}

static double Now() { // of this thread alone, whatever else the machine does
    timespec time;
    ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
}

// The order has to be that of engine::Stage, as TourCrowd turns the index into a Stage.
constexpr const char* Names[] = {"input", "steps",  "frame", "animation", "kinematics",
                                 "late",  "layout", "draw",  "end"};
static double ends[std::size(Names)]; // when each stage's last work was over

static void Measure(Two& two, const char* what) {
    double all = 0, sums[std::size(Names)] = {};
    int frames = 0, calls = engine::Graphics::FrameCounts().calls;
    two.Live(6, [&] {
        double last = Now(), begun = last;
        engine::RunFrame(1.0 / 60);
        all += Now() - begun;
        // A stage that didn't run in this frame still has an older time and adds nothing. Begun at
        // 100, with input over at 101 and frame at 104 and no steps between, 1 ms goes to input
        // and 3 to frame.
        for (std::size_t stage = 0; stage < std::size(Names); ++stage)
            if (ends[stage] > last) {
                sums[stage] += ends[stage] - last;
                last = ends[stage];
            }
        ++frames;
        // Never asks to stop early, so that the full 6 seconds are measured.
        return false;
    });
    std::string line = Format("{0}: {1} ms a frame:", what, ToText(all / frames));
    for (std::size_t stage = 0; stage < std::size(Names); ++stage)
        line += Format(" {0} {1}", Names[stage], ToText(std::round(sums[stage] / frames * 1000)));
    // The counter also takes in the frames that Live draws: 60,000 calls over 300 measured frames
    // make 200, halved to 100.
    two.Say(line + Format(" us; {0} calls", (engine::Graphics::FrameCounts().calls - calls) /
                                                frames / 2)); // each second one is Live's
}

void TourCrowd(Tour& tour) {
    CustomUtils::SetESetting(ESystemSetting::HumanNum, 20); // all of them are drawn
    Two two(tour, "playground");
    if (!two.isFirst)
        return BeThePeople(two);
    // 9 from the middle, just beyond the widest circle of the walkers, which is 8.
    StandAt({0, 0, -9}, 0);
    two.Meet("the people are there");
    two.Expect(
        "all are seen", [] { return AiController::GetInstance()->All().size() >= People; }, 60);
    for (int stage = 0; stage < int(std::size(Names)); ++stage)
        engine::OnStage(Stage(stage), [stage] { ends[stage] = Now(); });
    two.Live(5);
    Measure(two, "50 people");
    tour.Picture("people");
    // Comes after the first measurement, so the second one has the people and the things together.
    PlaceThings();
    two.Live(1);
    Measure(two, "and 2,000 things");
    tour.Picture("crowd");
    // Must stay behind both measurements: it ends the loop that keeps the people walking.
    two.Meet("measured");
}
