#include "tour/Tour.h"

#include "app/Host.h"
#include "config/AppSettings.h"
#include "engine/controls/ScrollView.h"
#include "engine/device/Device.h"
#include "engine/draw/Quality.h"
#include "engine/files/Files.h"
#include "engine/input/Touch.h"
#include "engine/scene/Frame.h"
#include "engine/scene/TweenRunner.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "net/socket/Networker.h"
#include "tour/MakeTrouble.h"
#include "tour/Parts.h"
#include "tour/Patience.h"
#include "tour/TourMoney.h"
#include "tour/Two.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <thread>

using engine::ScrollView, engine::Touch;
using std::chrono::duration, std::chrono::steady_clock;

constexpr double FrameTime = 1.0 / 60;

static void Check(const Result<void>& result) {
    if (!result)
        throw Error(result.error());
}

static constexpr std::pair<const char*, TourParts (*)()> areas[] = { // in their order
    {"account", &AccountParts},   {"pages", &PagesParts},       {"avatar", &AvatarParts},
    {"hub", &HubParts},           {"room", &RoomParts},         {"things", &ThingsParts},
    {"building", &BuildingParts}, {"making", &MakingParts},     {"town", &TownParts},
    {"people", &PeopleParts},     {"profiles", &ProfilesParts}, {"letters", &LettersParts},
    {"feed", &FeedParts},         {"shop", &ShopParts},         {"purse", &PurseParts},
    {"media", &MediaParts},       {"shows", &ShowsParts},       {"for-two", &PartsForTwo},
    {"party", &PartyParts}};

static TourParts AllParts() {
    TourParts all;
    for (auto [name, parts] : areas)
        std::ranges::move(parts(), std::back_inserter(all));
    return all;
}

// tools/tour tells by the + which parts are for two.
void Tour::PrintParts() {
    for (auto [name, parts] : areas) {
        std::printf("%s", name);
        for (const TourPart& part : parts())
            if (part.kind != TourPart::ByName)
                std::printf(" %s%s", part.kind == TourPart::ForTwo ? "+" : "",
                            std::string(part.name).c_str());
        std::puts("");
    }
}

bool Tour::Walk(const List<std::string>& only) {
    bool allWell = true;
    for (const std::string& name : only)
        if (std::ranges::none_of(AllParts(), [&](auto& part) { return part.name == name; }))
            return std::fprintf(stderr, "the tour has no part %s\n", name.c_str()), false;
    int errors = 0;
    int sink = Log::AddSink(
        [&](Log::Level level, std::string_view) { errors += level == Log::Level::Error; });
    const auto phone = engine::Device::Pretend(); // each part begins with that
    bool isFirst = true;
    for (const TourPart& part : AllParts()) {
        if (!std::exchange(isFirst, false) &&
            (only.empty() ? part.kind == TourPart::ByName : !only.Contains(std::string(part.name))))
            continue;
        part_ = part.name;
        errors = 0;
        hasMissed_ = false;
        engine::Device::Pretend() = phone;
        bool arrived = true;
        const auto start = std::chrono::steady_clock::now();
        const std::clock_t work = std::clock();
        try { // not Guarded(), which would keep the memory of all that ends on the way
            Go(part);
        } catch (...) {
            engine::LogCaught("the tour's part " + part_);
            arrived = false;
        }
        if (!isSecond && !PROTOCOLS::URL->empty())
            MakeTrouble("games", ""); // others want to play, too
        arrived &= !hasMissed_;
        const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
        std::printf("%-20s %s, %d errors in the log, %.0f s, %.0f of them at work\n", part_.c_str(),
                    arrived ? "ok" : "FAILED", errors, passed.count(),
                    double(std::clock() - work) / CLOCKS_PER_SEC);
        std::fflush(stdout);
        allWell &= arrived;
        isAstray_ = !arrived;
    }
    Log::RemoveSink(sink);
    return allWell;
}

// Smooth edges take the processor more than all else. Films and what a page draws by itself have them, too.
static void DrawQuickly() {
    if (!AppSettings::Get("quick_pictures").empty())
        engine::Quality::Now().samples = 1;
}

void Tour::Go(const TourPart& part) {
    DrawQuickly();
    auto walk = [&] {
        part.walk(*this);
        ExpectRightMoney(*this);
    };
    if (part.kind != TourPart::ForTwo || isSecond)
        return walk();
    Two::Second second(folder_, part.name);
    walk();
    if (!second.HasArrived())
        Miss("the second client has failed");
}

void Tour::Miss(std::string_view what) {
    Log::Error(Format("the tour's part {0} misses: {1}", part_, what));
    hasMissed_ = true;
}

void Tour::GoOn() {
    Wait(FrameTime);
    std::this_thread::sleep_for(std::chrono::milliseconds(2)); // servers answer in real time
}

void Tour::Until(const std::function<bool()>& done, std::string_view what, double seconds) {
    for (const Patience patience(seconds); !done(); GoOn())
        if (patience.IsOver())
            throw Error(std::string(what));
}

void Tour::Arrive(std::string_view node, double seconds) {
    Until([&] { return bool(Node::FindInWorld(node)); },
          "the node " + std::string(node) + " doesn't arrive", seconds);
    Wait(0.5);
}

void Tour::Vanish(std::string_view node, double seconds) {
    Until([&] { return !Node::FindInWorld(node); }, "the node " + std::string(node) + " stays",
          seconds);
}

Vector2 Tour::AwaitRest(const std::function<std::optional<Vector2>()>& pixel,
                        std::string_view what) {
    std::optional<Vector2> now;
    auto rests = [&] {
        const auto before = pixel();
        Wait(0.2);
        now = pixel();
        return before && now && (*now - *before).Length() < 2;
    };
    Until(rests, what);
    return *now;
}

static double pace = 0;
void Tour::KeepPace(double rate) { pace = rate; }

// The server's games go on in real time. What this machine is slower than that, with its pictures above all, they wait
// for the client.
static void StayTogether(double client, steady_clock::time_point start) {
    constexpr double noticed = 0.05;
    static double behind = 0;
    if (pace <= 0)
        return;
    behind += duration<double>(steady_clock::now() - start).count() - client / pace;
    if (behind > noticed)
        MakeTrouble("games/wait", Format("delay={0}&times=1", behind));
    else if (behind < 0)
        std::this_thread::sleep_for(duration<double>(-behind));
    else
        return;
    behind = 0;
}

// A finger on a list that glides would only stop it.
static void StopLists(const Node& node) {
    for (Ref<Node> up = node.Parent(); up; up = up->Parent())
        if (auto list = up->Get<ScrollView>(); list && list->IsGliding())
            list->Stop();
}

static void ScrollTo(const Ref<Node>& node, ScrollView::Bring where) {
    for (Ref<Node> up = node; up && node->HasRectangle(); up = up->Parent())
        if (auto list = up->Get<ScrollView>(); list && up != node)
            list->ScrollTo(*node, where);
}

static Vector2 MiddleOf(const Node& node) {
    return engine::Canvas::ToPixel(node, node.Rectangle().Area().Centre());
}

static Result<void> CanReach(const Ref<Node>& node) {
    if (Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"))
        return engine::Failure("the spinner doesn't end");
    return Touch::CanReach(node);
}

Ref<Node> Tour::Reach(const std::function<Ref<Node>()>& find, const std::string& name) {
    constexpr int glance = 30; // frames; some things never rest
    const Patience patience(30);
    Vector2 last = engine::Canvas::Nowhere;
    for (int frames = 0;; ++frames, GoOn()) {
        const Ref<Node> node = find();
        if (auto way = CanReach(node); !way) {
            if (patience.IsOver())
                throw Error(name + ": " + way.error());
            // In sight of its list something may still lie over it.
            ScrollTo(node,
                     frames < glance ? ScrollView::Bring::IntoSight : ScrollView::Bring::ToCentre);
            continue;
        }
        StopLists(*node);
        const Vector2 now = node->HasRectangle() ? MiddleOf(*node) : Vector2();
        if ((now - last).Length() < 1 || frames > glance)
            return node;
        last = now;
    }
}

void Tour::Tap(const std::function<Ref<Node>()>& find, const std::string& name) {
    const Ref<Node> node = Reach(find, name);
    const auto start = steady_clock::now();
    Check(Touch::Tap(node));
    StayTogether(Touch::TapTime, start);
    Wait(0.35); // a faster second one would be lost on the next page
}

void Tour::Tap(std::string_view path) {
    Tap([=] { return Node::FindInWorld(path); }, std::string(path));
}

void Tour::Tap(const Ref<Node>& node) {
    Expect(bool(node), "what is to be tapped isn't there");
    Tap([=] { return node; }, node->Name());
}

void Tour::Hold(std::string_view path) {
    Touch::Down(MiddleOf(*Reach([=] { return Node::FindInWorld(path); }, std::string(path))));
    Wait(0.2);
}

void Tour::Release() {
    Touch::Up();
    Wait(0.3);
}

void Tour::Drag(std::string_view path, Vector2 pixels) {
    Wait(0); // its frames needn't be seen
    Check(Touch::Drag(Reach([=] { return Node::FindInWorld(path); }, std::string(path)), pixels));
    Wait(0.5);
}

void Tour::Type(std::string_view text) {
    Check(Touch::Type(text));
    Wait(0.1);
}

// The tour's time and the servers' differ. Where it is faster, a server that is asked, or hasn't answered for a while,
// gets as much time as it would have; on a busy machine it is slower, and the server would take the client for gone.
static void KeepLink() {
    constexpr double Usual = 2; // seconds
    static steady_clock::time_point told;
    auto link = Networker::GetInstance();
    if (engine::WebRequest::IsAnyUnderWay() || (link && link->Silence() > Usual))
        std::this_thread::sleep_for(duration<double>(FrameTime));
    if (auto now = steady_clock::now(); link && now - told > duration<double>(Usual)) {
        told = now;
        link->SendHeart();
    }
}

// Nobody sees these frames, so they aren't drawn; those of a finger's way are, into a single pixel.
void Tour::Wait(double seconds) {
    if (!unseen_)
        unseen_ = Create<engine::RenderTexture>();
    engine::Graphics::SetTarget(unseen_);
    for (double passed = 0; passed < seconds; passed += FrameTime) {
        const auto start = steady_clock::now();
        Host::RunFrame(FrameTime, [] { return false; });
        KeepLink();
        StayTogether(FrameTime, start);
    }
}

void Tour::AwaitPages() {
    constexpr double longest = 1.5; // some ask, count or glide for ever
    constexpr int still = 15;       // frames: what has come may ask for more
    int frames = 0;
    for (double waited = 0; frames < still && waited < longest; waited += FrameTime) {
        Wait(FrameTime);
        const bool moves =
            engine::TweenRunner::MovesAnything() || engine::WebRequest::IsAnyUnderWay();
        frames = moves ? 0 : frames + 1;
    }
}

void Tour::Picture(std::string_view name) {
    AwaitPages();
    Snap(name);
}

void Tour::Snap(std::string_view name) {
    const auto start = steady_clock::now();
    int& samples = engine::Quality::Now().samples;
    const int usual = samples;
    DrawQuickly(); // a walk may have chosen another level
    Host::ShowFrame(0);
    samples = usual;
    char number[16];
    std::snprintf(number, sizeof number, "%02d-", ++pictures_);
    Check(Host::SaveScreen(folder_ + "/" + number + std::string(name) + ".png"));
    StayTogether(0, start);
    Wait(0); // the next frames needn't be seen
}

void Tour::Expect(bool condition, std::string_view what) {
    if (!condition)
        throw Error(std::string(what));
}
