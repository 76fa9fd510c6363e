/*
 * Answers the client's questions about its phone from pretended values, the window, and the
 * system's calls and files. For orientation, language, network and memory, a pretended value goes
 * before what the machine says. Pretended values and the last orientation belong to the current
 * world, while the device's id is kept in a file of the data folder. Answers to permission
 * requests go through the main thread's queue.
 */
#include "engine/device/Device.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Text.h"
#include "engine/data/Cipher.h"
#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/Window.h"

#include <SDL2/SDL_video.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <unistd.h>

namespace engine {

namespace {

bool IsLandscape(Orientation orientation) {
    return orientation == Orientation::LandscapeLeft || orientation == Orientation::LandscapeRight;
}

Orientation& LastOrientation() {
    static PerWorld<Orientation> orientation;
    return *orientation;
}

// A server may run on this machine too, so being connected to oneself counts.
bool HasNetwork() {
    ifaddrs* all = nullptr;
    if (::getifaddrs(&all) != 0)
        return false;
    bool found = false;
    // Interfaces without an address have a null ifa_addr and don't count.
    for (ifaddrs* one = all; one; one = one->ifa_next)
        found = found || (one->ifa_addr && (one->ifa_flags & IFF_UP));
    ::freeifaddrs(all);
    return found;
}

} // namespace

Device::Pretended& Device::Pretend() {
    static PerWorld<Pretended> pretended;
    return *pretended;
}

Orientation Device::GetOrientation() {
    if (Pretend().orientation)
        return *Pretend().orientation;
    // The window's shape tells only wide from high, so the last orientation set decides between
    // the two of each kind. After LandscapeRight, 1920 x 1080 still gives LandscapeRight, but 1080
    // x 1920 gives Portrait.
    bool isWide = Graphics::Width() > Graphics::Height();
    if (isWide == IsLandscape(LastOrientation()))
        return LastOrientation();
    // The user has turned the screen.
    return isWide ? Orientation::LandscapeLeft : Orientation::Portrait;
}

void Device::SetOrientation(Orientation orientation) {
    LastOrientation() = orientation;
    // Swaps the sides only when the shape doesn't fit. From LandscapeLeft to LandscapeRight the
    // window stays as it is.
    if (IsLandscape(orientation) != (Graphics::Width() > Graphics::Height()))
        Window::SetSize(Graphics::Height(), Graphics::Width());
}

Vector2 Device::ScreenSize() { return {float(Graphics::Width()), float(Graphics::Height())}; }

Rect Device::SafeArea() {
    Vector2 size = ScreenSize();
    // Notches are given for a shorter side of 1080. At 540 x 1200 the scale is 0.5, so a top of 80
    // and a bottom of 40 become 40 and 20, and the area is {0, 20, 540, 1140}. Turned to 1200 x
    // 540 it is {40, 20, 1160, 520}.
    float scale = std::min(size.x, size.y) / 1080;
    float top = std::round(Pretend().notchTop * scale);
    float bottom = std::round(Pretend().notchBottom * scale);
    if (size.x > size.y) // the notch has turned to the left, the home bar stays below
        return {top, bottom, size.x - top, size.y - bottom};
    return {0, bottom, size.x, size.y - top - bottom};
}

void Device::KeepAwake(bool awake) {
    // Without a started video driver, as in runs with no window, SDL has no screen saver to
    // switch.
    if (!SDL_GetCurrentVideoDriver())
        return;
    if (awake)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

float Device::KeyboardHeight() { return Window::TakesText() ? Pretend().keyboardHeight : 0; }

std::string Device::System() { return "android"; }

std::string Device::AppVersion() {
    auto version = Files::Read(Files::ContentFolder() + "/version.txt");
    if (!version)
        throw Error("the client's version is missing: " + version.error());
    return std::string(Trim(*version));
}

std::string Device::Name() {
    char name[256] = {};
    // Passing one byte less keeps the last zero, since a name that is cut off may come without its
    // end.
    return ::gethostname(name, sizeof name - 1) == 0 ? name : "desktop";
}

int Device::Memory() {
    // Dividing both the pages and their size by 1024 gives megabytes: 4194304 pages of 4096 bytes
    // are 4096 * 4 = 16384.
    return Pretend().memory.value_or(
        int((::sysconf(_SC_PHYS_PAGES) >> 10) * (::sysconf(_SC_PAGESIZE) >> 10)));
}

std::string Device::Id() {
    std::string path = Files::DataFolder() + "/device-id";
    auto known = Files::Read(path);
    if (known && !known->empty())
        return *known;
    static PerWorld<std::string> standIn; // for this run, if no file can keep it
    // Errors are logged only by the call that makes the id. Later calls return the same id and
    // quietly try again to read or write the file.
    const bool isFirst = standIn->empty();
    if (isFirst)
        *standIn = ToHex(RandomBytes(16));
    // A file that can't be read now still holds the id: it is not replaced.
    if (!known && Files::Exists(path)) {
        if (isFirst)
            Log::Error("the device's id can't be read: " + known.error());
    } else if (auto written = Files::Write(path, *standIn); !written && isFirst) {
        Log::Error("the device's id is not kept: " + written.error());
    }
    return *standIn;
}

std::string Device::Language() {
    if (Pretend().language)
        return *Pretend().language;
    // The same precedence as POSIX gives these variables for messages; an empty one counts as
    // unset.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value) {
            // Cuts off the encoding first, so "C.UTF-8" becomes "C" and then "en" below.
            std::string tag = Replace(Split(value, ".")[0], "_", "-"); // of "zh_CN.UTF-8"
            return tag == "C" || tag == "POSIX" ? "en" : tag;
        }
    return "en";
}

Network Device::GetNetwork() {
    // A real connection of any kind counts as Wi-Fi; Mobile comes only from a pretended value.
    return Pretend().network.value_or(HasNetwork() ? Network::Wifi : Network::None);
}

bool Device::HasPermission(const std::string& name) {
    auto found = Pretend().permissions.find(name);
    return found == Pretend().permissions.end() || found->second;
}

void Device::AskPermission(const std::string& name, const Callback<bool>& done) {
    // The permission is looked up when the posted call runs, so a change made in the meantime
    // counts.
    MainThread::Post([name, done] { done(HasPermission(name)); });
}

bool Device::IsLocationAllowed() {
    // LastLocation dereferences the location on the strength of this test, so it must go on
    // checking that there is one.
    return Pretend().location && HasPermission("android.permission.ACCESS_FINE_LOCATION");
}

Location Device::LastLocation() { return IsLocationAllowed() ? *Pretend().location : Location(); }

std::string Device::Clipboard() { return Window::Clipboard(); }
void Device::SetClipboard(std::string_view text) { Window::SetClipboard(text); }

} // namespace engine
