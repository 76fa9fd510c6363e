#include "app/Host.h"

#include "app/Classes.h"
#include "engine/gfx/TextureImage.h"
#include "engine/gfx/Window.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/sound/SoundDevice.h"
#include "engine/ui/Theme.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <thread>

using engine::Graphics;
using engine::Window;

Result<void> Host::Open(const Graphics::Settings& settings, Start start) {
    if (auto started = Graphics::Start(settings); !started)
        return started;
    RegisterClasses();
    if (start == Start::Scene)
        engine::LoadScene("preload");
    return {};
}

void Host::ShowFrame(double seconds) {
    Graphics::BeginFrame();
    Graphics::Clear(engine::Theme::Current().colours["page"]);
    engine::RunFrame(seconds);
    Graphics::Present();
}

Result<void> Host::SaveScreen(const std::string& path) {
    return engine::SavePng(path, *Graphics::Screen());
}

// In seconds. Unlike steady_clock it goes on while the device sleeps, as the servers' time does.
static double Now() {
    std::timespec time{};
    ::clock_gettime(CLOCK_BOOTTIME, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

int Host::RunWindow() {
    Graphics::Settings settings{.kind = Graphics::Kind::Window, .title = "World"};
    if (!Window::HasDisplay()) {
        std::puts("There is no display: drawing off screen. ./play --tour DIR saves pictures.");
        std::fflush(stdout);
        settings.kind = Graphics::Kind::OffScreen;
    }
    if (auto opened = Open(settings); !opened) {
        std::fprintf(stderr, "%s\n", opened.error().c_str());
        return 1;
    }
    if (auto opened = engine::SoundDevice::Open(); !opened)
        Log::Warning(opened.error());
    for (double last = Now(); !Window::WasClosed();) {
        double due = last + 1.0 / std::max(1, Clock::TargetRate());
        std::this_thread::sleep_for(std::chrono::duration<double>(due - Now()));
        double now = Now();
        ShowFrame(now - last);
        last = now;
    }
    engine::TellQuit();
    return 0;
}
