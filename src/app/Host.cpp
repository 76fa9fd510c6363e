#include "app/Host.h"

#include "app/Attention.h"
#include "app/Classes.h"
#include "assets/update/PackageUpdate.h"
#include "config/AppSettings.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/gfx/Window.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/sound/SoundDevice.h"
#include "engine/ui/Theme.h"
#include "platform/Program.h"

#include <chrono>
#include <cstdio>
#include <ctime>
#include <malloc.h>
#include <thread>

using engine::Graphics;
using engine::Window;

// A desktop has neither a phone's bars nor its keyboard and camera, unless the settings ask for them.
static void PretendPhone() {
    if (auto picture = AppSettings::Get("phone_camera"); !picture.empty())
        engine::Device::Pretend().camera = picture;
    if (auto bars = AppSettings::GetList("phone_bars"); bars.size() == 2) {
        engine::Device::Pretend().notchTop = engine::ToFloat(bars[0]);
        engine::Device::Pretend().notchBottom = engine::ToFloat(bars[1]);
    }
    if (auto keyboard = AppSettings::Get("phone_keyboard"); !keyboard.empty())
        engine::Device::Pretend().keyboardHeight = engine::ToFloat(keyboard);
}

Result<void> Host::Open(const Graphics::Settings& settings, Start start) {
    if (auto started = Graphics::Start(settings); !started)
        return started;
    RegisterClasses();
    PretendPhone();
    Program::isClient = start != Start::Empty;
    Program::isPlayed = start == Start::Played;
    if (Program::isClient)
        engine::LoadScene("preload");
    return {};
}

// -- Frames --------------------------------------------------------------------------------------------------------

void Host::RunFrame(double seconds, const std::function<bool()>& draws) {
    if (std::exchange(Program::startsAnew, false)) {
        engine::DestroyEverything();
        RegisterClasses(); // once more, as some areas listen for events there
        PackageUpdate::OpenAll();
        PretendPhone();
        engine::Device::SetOrientation(engine::Orientation::Portrait); // the last room was wide
        engine::LoadScene("preload");
    }
    engine::RunFrame(seconds, [&] { return !Program::startsAnew && (!draws || draws()); });
}

static void BeginPicture() {
    Graphics::BeginFrame();
    Graphics::Clear(engine::Theme::Current().colours["page"]);
}

void Host::ShowFrame(double seconds) {
    BeginPicture();
    RunFrame(seconds);
    Graphics::Present();
}

bool Host::ShowChanges(double seconds) {
    bool isDrawn = false;
    RunFrame(seconds, [&] {
        isDrawn = Graphics::TakeChanged();
        if (isDrawn)
            BeginPicture();
        return isDrawn;
    });
    if (isDrawn)
        Graphics::Present();
    return isDrawn;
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
    if (auto opened = Open({.kind = Graphics::Kind::Window,
                            .title = "World",
                            .isBeside = AppSettings::Get("window") == "beside"},
                           Start::Played);
        !opened) {
        std::fprintf(stderr, "%s\n", opened.error().c_str());
        return 1;
    }
    if (auto opened = engine::SoundDevice::Open(); !opened)
        Log::Warning(opened.error());
    Attention attention;
    bool isDrawn = true;
    for (double last = Now(); !Window::WasClosed();) {
        int rate = Clock::TargetRate();
        if (rate <= 0) // no limit, but for a still picture 60 will do
            rate = isDrawn ? 1000 : 60;
        std::this_thread::sleep_for(std::chrono::duration<double>(last + 1.0 / rate - Now()));
        // Before the clock is read: the next frame is to know how long the phone slept.
        Window::Listen();
        double now = Now();
        isDrawn = ShowChanges(now - last);
        last = now;
        const bool isAway = Window::IsInBackground();
        engine::SoundDevice::SetResting(isAway); // whoever is on the phone hears the caller only
        if (attention.AfterFrame(isAway))
            ::malloc_trim(0); // phones end those first that keep much
    }
    engine::TellQuit();
    return 0;
}
