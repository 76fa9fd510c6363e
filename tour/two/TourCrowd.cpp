// A room as full as it gets: 50 people who walk about and 2,000 things. The second client is the 50 people.
// Prints what a frame takes.
#include "app/Host.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/files/Files.h"
#include "engine/gfx/Graphics.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/FrameTimes.h"
#include "tour/Guest.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "util/CustomUtils.h"

#include <thread>

// Measures how long frames take in a full room, first with people and then with things added. The
// second client creates the guests and gives them new goals until the first has met "measured";
// the first waits until it sees them, then takes its two measurements. Both go through the same
// two meetings, and the last one is what lets the walkers stop.
constexpr int People = 48, Things = 2000; // beside the two

// -- The people ----------------------------------------------------------------------------------------

static Vector3 Somewhere(int who, int step) { // never the same way twice
    // Angle and distance follow from the two numbers alone, so each run walks the same ways. Guest
    // 1 at step 2 goes to 77 + 260 = 337 degrees and 2 + 11 % 7 = 6 metres from the middle. The
    // distance stays between 2 and 8.
    float angle = float(who * 77 + step * 130) * engine::DegreesToRadians;
    return Vector3{std::sin(angle), 0, std::cos(angle)} * float(2 + (who * 5 + step * 3) % 7);
}

static void BeThePeople(Two& two) {
    std::vector<Ref<Guest>> guests;
    for (int who = 0; who < People; ++who) {
        guests.push_back(Create<Guest>(*PROTOCOLS::URL, Format("Walker {0}", who)));
        // Goes through 101 to 130 and starts over, so guest 30 is dressed like guest 0.
        guests.back()->DressLike(ToText(101 + who % 30));
        guests.back()->Enter("playground");
        two.Live(0.1);
    }
    two.Meet("the people are there");
    bool isOver = false;
    for (int step = 0; !isOver; ++step) {
        for (int who = 0; who < People; ++who)
            guests[who]->Walk(Somewhere(who, step));
        // Gives them four seconds for the way. Live comes back early, and with true, once the
        // other client is done.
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
        // Rows of 50, forty of them, one metre apart. Thing 123 stands at x = 23 - 25 = -2 and z =
        // 2 - 20 = -18.
        thing->Parent()->SetPosition({float(i % 50) - 25, 0, float(i / 50) - 20});
    }
}

// As people see it: sixty pictures a second.
static std::string Watch(FrameTimes& times) {
    using namespace std::chrono;
    constexpr int frames = 360;
    constexpr duration<double> each{1. / 60};
    engine::Graphics::SetTarget({});
    // Throws away what was gathered before, so that the text returned below covers just these 360
    // frames, six seconds' worth.
    times.Take();
    for (int i = 0; i < frames; ++i) {
        const auto start = steady_clock::now();
        Host::ShowFrame(each.count());
        // Counts from the start of the frame, so the work is part of the sixtieth of a second. A
        // frame that took longer is followed by the next one without a pause.
        std::this_thread::sleep_until(start + each);
    }
    return times.Take();
}

void TourCrowd(Tour& tour) {
    CustomUtils::SetESetting(ESystemSetting::HumanNum, 20); // all of them are drawn
    Two two(tour, "playground");
    if (!two.isFirst)
        return BeThePeople(two);
    StandAt({0, 0, -9}, 0);
    two.Meet("the people are there");
    two.Expect(
        "all are seen", [] { return AiController::GetInstance()->All().size() >= People; }, 60);
    two.Live(5);
    auto times = Create<FrameTimes>();
    two.Say("50 people: " + Watch(*times));
    tour.Picture("people");
    PlaceThings();
    two.Live(1);
    two.Say("and 2,000 things: " + Watch(*times));
    Destroy(times);
    tour.Picture("crowd");
    two.Meet("measured");
}
