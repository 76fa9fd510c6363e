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

int Host::RunWindow() {
    Graphics::Settings settings{.kind = Graphics::Kind::Window, .title = "World"};
    if (!Window::HasDisplay()) {
        std::puts("There is no display: drawing off screen. ./play --tour DIR saves pictures.");
        settings.kind = Graphics::Kind::OffScreen;
    }
    if (auto opened = Open(settings); !opened) {
        std::fprintf(stderr, "%s\n", opened.error().c_str());
        return 1;
    }
    if (auto opened = engine::SoundDevice::Open(); !opened)
        Log::Warning(opened.error());
    using Time = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;
    for (auto last = Time::now(); !Window::WasClosed();) {
        auto due = last + std::chrono::duration_cast<Time::duration>(
                              Seconds(1.0 / std::max(1, Clock::TargetRate())));
        std::this_thread::sleep_until(due);
        auto now = Time::now();
        ShowFrame(Seconds(now - last).count());
        last = now;
    }
    engine::TellQuit();
    return 0;
}
