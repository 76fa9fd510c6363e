/*
 * Plays a user who walks through the client. Walk goes through the parts that TourParts lists and
 * hands each of them this object; the parts then find nodes, touch them, let frames pass and save
 * numbered pictures. What goes wrong is thrown as an Error by Check, Arrive or Expect and ends the
 * part, and errors in the log count against it as well.
 */
#include "app/Tour.h"

#include "app/Host.h"
#include "engine/files/Files.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Touch.h"

#include <chrono>
#include <cstdio>
#include <thread>

using engine::Touch;

constexpr double FrameTime = 1.0 / 60;

static void Check(const Result<void>& result) {
    if (!result)
        throw Error(result.error());
}

bool Tour::Walk(std::string_view only) {
    bool allWell = true;
    int errors = 0;
    // The sink writes to a local variable, so it has to be removed before Walk returns.
    int sink = Log::AddSink([&](Log::Level level, std::string_view) {
        errors += level == Log::Level::Error;
    });
    for (const TourPart& part : TourParts()) {
        if (!only.empty() && part.name != only)
            continue;
        part_ = part.name;
        // Set back for each part, so that one part's errors don't count against the next.
        errors = 0;
        bool arrived = engine::Guarded("the tour's part " + part_, [&] { part.walk(*this); });
        std::printf("%-20s %s\n", part_.c_str(),
                    !arrived ? "FAILED" : errors ? "errors in the log" : "ok");
        allWell &= arrived && errors == 0;
    }
    Log::RemoveSink(sink);
    return allWell;
}

void Tour::Arrive(std::string_view node, double seconds) {
    using Time = std::chrono::steady_clock;
    // The limit is in real time, while Wait moves the client's time on by fixed steps, however
    // long they really take.
    auto end = Time::now() + std::chrono::duration<double>(seconds);
    while (!Node::FindInWorld(node)) {
        if (Time::now() > end)
            throw Error("the node " + std::string(node) + " doesn't arrive");
        Wait(FrameTime);
        std::this_thread::sleep_for(std::chrono::milliseconds(2)); // servers answer in real time
    }
    Wait(0.5);
}

void Tour::Tap(std::string_view node) {
    Check(Touch::Tap(node));
    Wait(0.3);
}

// The finger stays down afterwards; Release or Touch::Up has to follow.
void Tour::Hold(std::string_view path) {
    Ref<Node> node = Node::FindInWorld(path);
    Check(Touch::CanReach(node));
    Touch::Down(engine::Canvas::ToPixel(*node, node->Rectangle().Area().Centre()));
    Wait(0.2);
}

void Tour::Release() {
    Touch::Up();
    Wait(0.3);
}

void Tour::Drag(std::string_view node, Vector2 pixels) {
    Check(Touch::Drag(Node::FindInWorld(node), pixels));
    Wait(0.5);
}

void Tour::Type(std::string_view text) {
    Check(Touch::Type(text));
    Wait(0.1);
}

// Nobody sees these frames, so they are drawn into a single pixel.
void Tour::Wait(double seconds) {
    if (!unseen_)
        unseen_ = Create<engine::RenderTexture>();
    engine::Graphics::SetTarget(unseen_);
    // Rounds up to whole frames: 0.04 seconds take three, and 0 takes none.
    for (double passed = 0; passed < seconds; passed += FrameTime)
        engine::RunFrame(FrameTime);
}

void Tour::Picture(std::string_view name) {
    // No time passes in this frame, so the picture shows the moment the part has reached.
    Host::ShowFrame(0);
    char number[16];
    // Walk doesn't set the number back, so the pictures' names stay in order across all parts.
    std::snprintf(number, sizeof number, "%02d-", ++pictures_);
    Check(Host::SaveScreen(folder_ + "/" + number + std::string(name) + ".png"));
}

void Tour::Expect(bool condition, std::string_view what) {
    if (!condition)
        throw Error(std::string(what));
}
