/*
 * Lets two processes go the same walk and keeps them in step. The first one starts the second from
 * its own executable; after that they speak through small files in a common folder, where each
 * writes its mark for a step and waits for the other's. While they wait, both run frames in real
 * time and undrawn, so that they keep up with the server and with each other.
 */
#include "tour/Two.h"

#include "account/link/ReconnectController.h"
#include "core/events/MessageTypes.h"
#include "engine/files/Files.h"
#include "engine/scene/Frame.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "tour/MakeTrouble.h"
#include "tour/Patience.h"
#include "tour/TourSignIn.h"

#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <fcntl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace std::chrono;
using engine::Files;

// -- The other client ----------------------------------------------------------------------------------

Two::Second::Second(const std::string& folder, std::string_view walk) {
    (void)Files::RemoveFolder(folder + "/met"); // the marks of an earlier walk
    std::string own = folder + "/second", log = own + "/log", part(walk);
    // The log has to exist before the fork, because `open` below doesn't create it. An error is
    // also still thrown in the first client here.
    if (auto made = Files::Write(log, ""); !made)
        throw Error(made.error());
    process_ = ::fork();
    // The first client leaves here, also when the fork has failed with -1, which HasArrived then
    // reports as false.
    if (process_ != 0)
        return;
    // Just the error output goes to the log. The standard output stays shared, so that what both
    // say appears in one place. If the start fails, the exit code 127 tells HasArrived.
    int file = ::open(log.c_str(), O_WRONLY | O_TRUNC);
    ::dup2(file, STDERR_FILENO);
    ::execl("/proc/self/exe", "client", "--tour-second", own.c_str(), part.c_str(), nullptr);
    ::_exit(127);
}

Two::Second::~Second() {
    if (process_ > 0) // the walk has ended on the way
        ::kill(process_, SIGTERM);
    // Also collects the ended process. After an earlier HasArrived the id is 0, and neither call
    // does anything.
    HasArrived();
}

bool Two::Second::HasArrived() {
    if (process_ <= 0)
        return false;
    constexpr int Longest = 180; // seconds; each of its own waits ends sooner
    int status = 1, ended = 0;
    for (auto end = steady_clock::now() + seconds(Longest); ended == 0;) {
        ended = ::waitpid(process_, &status, WNOHANG);
        std::this_thread::sleep_for(20ms);
        // After 180 s the process is killed, but the loop goes on until waitpid has collected it.
        // Moving the end keeps this from being repeated every 20 ms.
        if (ended == 0 && steady_clock::now() > end) {
            Log::Error("the second client hangs");
            ::kill(process_, SIGKILL);
            end += seconds(Longest);
        }
    }
    // A collected id may be given to another process, so it must not be signalled again.
    process_ = 0;
    return ended > 0 && status == 0;
}

// -- The walk ------------------------------------------------------------------------------------------

Two::Two(Tour& tour, const std::string& roomId) : isFirst(!tour.isSecond), tour_(tour) {
    SignInAs(tour, isFirst ? "Juno" : "Milo");
    if (!roomId.empty()) {
        EnterRoom(tour, roomId);
        if (!Await([this] { return Other() && !Other()->InLoading(); }, 120))
            throw Error("the other one doesn't come");
    }
    // This uses up the step's name: a walk that took it again would find the mark there already
    // and not wait.
    Meet("both are there");
}

// Takes the first one it finds, so the walk needs a room where nobody else is.
Ref<Ai> Two::Other() const {
    for (const auto& [id, ai] : AiController::GetInstance()->All())
        if (ai)
            return ai;
    return nullptr;
}

// How far the client's clock is behind: pictures hold it up, but not the server's buses, trains and big wheels.
static double Behind() {
    // Both start at the first call, which therefore gives about 0. If 10 s have passed since and
    // the clock went on by 9.7, the client is 0.3 s behind.
    static auto start = steady_clock::now();
    static double clock = Clock::SinceStart();
    const double now = Clock::SinceStart();
    if (now < clock) { // the client has started anew
        start = steady_clock::now();
        clock = now;
    }
    return duration<double>(steady_clock::now() - start).count() - (now - clock);
}

constexpr double LongestFrame = 0.1; // it catches up in steps

bool Two::Live(double seconds, const std::function<bool()>& done) {
    tour_.Wait(0); // its frames needn't be seen
    auto start = steady_clock::now();
    for (auto last = start; steady_clock::now() < start + duration<double>(seconds);) {
        if (done && done())
            return true;
        std::this_thread::sleep_for(5ms);
        auto now = steady_clock::now();
        // The longer of the real time and the arrears, but at most 0.1 s: a client 0.3 s behind
        // catches up over several frames rather than in one leap.
        engine::RunFrame(
            std::min(std::max(duration<double>(now - last).count(), Behind()), LongestFrame),
            [] { return false; }); // nor drawn
        last = now;
    }
    return false;
}

// Both get the same file: "F/met/asked.1" for the first client, whose folder is F, is
// "F/second/../met/asked.1" for the second. The number tells whose mark it is.
std::string Two::Mark(const std::string& step, bool first) const {
    return Format("{0}/{1}met/{2}.{3}", tour_.folder_, isFirst ? "" : "../", step, first ? 1 : 2);
}

bool Two::HasMet(const std::string& step) const { return Files::Exists(Mark(step, !isFirst)); }

std::string Two::Exchange(const std::string& step, const std::string& tells) {
    // A question that came while it still catches up after a picture would run out at once.
    Live(5, [] { return Behind() < LongestFrame; });
    // Each writes before it waits; the other way round both would wait for good.
    if (auto marked = Files::Write(Mark(step, isFirst), tells); !marked)
        throw Error(marked.error());
    if (!Await([&] { return HasMet(step); }, 120)) // they may be busy with something slow
        throw Error("the other one never comes to \"" + step + "\"");
    return *Files::Read(Mark(step, !isFirst));
}

bool Two::Await(const std::function<bool()>& done, double seconds) {
    const Patience patience(seconds);
    bool came = Live(seconds, done);
    while (!came && !patience.IsOver())
        came = Live(1, done);
    return came;
}

bool Two::Expect(const std::string& what, const std::function<bool()>& done, double seconds) {
    return Tell(what, Await(done, seconds));
}

bool Two::Tell(const std::string& what, bool isTrue) {
    Say((isTrue ? "" : "NEVER: ") + what);
    if (!isTrue)
        tour_.Miss(what);
    return isTrue;
}

void Two::LoseLink() {
    bool isBack = false;
    const Callback<> come = [&] { isBack = true; };
    // Listens before the link breaks, so that no return is missed, and stops before the local that
    // it writes to is gone.
    Watcher::On(MessageTypes::RoomJoinOK, come);
    BreakLink();
    Expect("is in the room again",
           [&] { return isBack && !ReconnectController::GetInstance()->InReconnect(); });
    Watcher::Off(MessageTypes::RoomJoinOK, come);
}

void Two::Say(const std::string& text) const {
    // The system's clock is common to both processes. The rest by 1000 keeps it short: 1234567.25
    // is shown as 567.25.
    double now = duration<double>(system_clock::now().time_since_epoch()).count();
    std::printf("%7.2f %s: %s\n", std::fmod(now, 1000), isFirst ? "Juno" : "Milo", text.c_str());
    std::fflush(stdout);
}
