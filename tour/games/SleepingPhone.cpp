/*
 * Lets two clients play the same game, stops the second one's frames for a while and then compares
 * what both see. Both run the same calls in the same order, since each Meet and Exchange has its
 * partner on the other side. Sleep uses OnlySleep for the pause, then looks several times, as Text
 * turns a sight into a line to send and IsSame reads the other's.
 */
#include "tour/games/SleepingPhone.h"

#include "app/Attention.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Label.h"
#include "hub/HomeController.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"

#include <chrono>
#include <regex>
#include <thread>

SleepingPhone::SleepingPhone(Tour& tour, const std::string& roomId) : two(tour), tour_(tour) {
    // Done before they meet, so the delay holds when either goes in.
    if (two.isFirst)
        MakeTrouble("rooms", "delay=4"); // little more than the server's own patience
    two.Meet("outside");
    GoTo(tour, roomId);
}

// In the manner of Host::RunWindow: no frame runs, then a single one takes all that time.
static void LieAsleep(double seconds) {
    auto run = [](double passed) { engine::RunFrame(passed, [] { return false; }); };
    Attention attention;
    attention.AfterFrame(true);
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
    run(seconds);
    attention.AfterFrame(false);
}

void SleepingPhone::OnlySleep(const std::string& when, double seconds) {
    two.Meet(when);
    two.isFirst ? void(two.Live(seconds)) : LieAsleep(seconds);
}

// One of them may have heard a moment ago what the other one hears now, and a game takes a while to be restored.
void SleepingPhone::Sleep(const std::string& when, double seconds,
                          const std::function<Sight()>& look) {
    constexpr int looks = 12;
    const std::string name = Format("{0}, {1} s", when, seconds);
    OnlySleep(name, seconds);
    const double woke = Clock::SinceStart();
    two.Live(2.5); // by then the client knows whether the link lives on
    two.Expect("has a link", [] { return !Node::FindInWorld("ReconnetView"); });
    bool isSame = false;
    // IsSame gives both sides the same answer, so they leave this loop in the same round. If one
    // went on alone, it would wait at a meeting nobody comes to.
    for (int i = 1; i <= looks && !isSame; ++i) {
        two.Meet(Format("{0}: ready to look {1}", name, i));
        const Sight own = look();
        const std::string others = two.Exchange(Format("{0}: look {1}", name, i), Text(own));
        isSame = IsSame(own, others);
        two.Say(Format("{0}, {1} s later {2}: {3}", name, int(Clock::SinceStart() - woke),
                       isSame ? "the same" : "DIFFERENT", Text(own)));
        if (!isSame)
            two.Live(1);
    }
    // The comma goes first: "vote, 8 s" becomes "vote-8-s".
    tour_.Picture(engine::Replace(engine::Replace(name, ", ", "-"), " ", "-"));
    if (!isSame)
        tour_.Miss("not the same for both: " + name);
}

void SleepingPhone::GoHome() {
    // Neither leaves while the other still plays, and the server's settings are put back only once
    // the first one is home.
    two.Meet("on the way home");
    HomeController::GetInstance()->BackHome();
    tour_.Arrive("UIHome11", 60);
    if (two.isFirst) {
        MakeTrouble("games", "");
        MakeTrouble("rooms", "delay=50"); // as for all walks
    }
    two.Meet("home");
}

// -- What they see -----------------------------------------------------------------------------------------------------

std::string SleepingPhone::Text(const Sight& sight) {
    return sight.facts + "|" + (sight.seconds ? ToText(*sight.seconds) : "");
}

bool SleepingPhone::IsSame(const Sight& own, const std::string& others) const {
    constexpr int most = 2;
    // The last bar divides the line, so facts may contain bars themselves.
    const auto end = others.rfind('|');
    const std::string seconds = others.substr(end + 1);
    // The second half is true when only one of them sees a clock.
    if (others.substr(0, end) != own.facts || seconds.empty() == own.seconds.has_value())
        return false;
    // Own 24 against 22 is the same, against 21 it isn't.
    return !own.seconds || std::abs(engine::ToInt(seconds) - *own.seconds) <= most;
}

// "1:05" gives 65. Otherwise the last number counts: "Seat 5: 24 s" gives 24.
static std::optional<int> SecondsOf(const std::string& text) {
    std::smatch found;
    if (std::regex_search(text, found, std::regex("(\\d+):(\\d\\d)")))
        return engine::ToInt(found.str(1)) * 60 + engine::ToInt(found.str(2));
    if (std::regex_search(text, found, std::regex("(\\d+)\\D*$"))) // a seat's number stands before
        return engine::ToInt(found.str(1));
    return std::nullopt;
}

std::optional<int> SleepingPhone::SecondsIn(std::initializer_list<Place> places) {
    // The first label that shows decides, even when there is no number in it.
    for (const auto& [name, label] : places) {
        auto top = Node::FindInWorld(name);
        auto node = top ? top->Find(label) : nullptr;
        if (node && node->IsActive())
            return SecondsOf(std::regex_replace(node->Get<engine::Label>()->Text(),
                                                std::regex("<[^>]*>"), "")); // colours
    }
    return std::nullopt;
}
