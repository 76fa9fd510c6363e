#include "app/Host.h"
#include "app/Walks.h"
#include "config/AppSettings.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "tour/Hand.h"
#include "tour/Tour.h"

#include <cstdio>
#include <filesystem>

using engine::Files;
using engine::Graphics;

static int Fail(const std::string& why) {
    std::fprintf(stderr, "%s\n", why.c_str());
    return 1;
}

// On a device where the client never ran before.
static int RunTour(const std::vector<std::string>& words) {
    static std::string data = std::filesystem::temp_directory_path() / "tour.XXXXXX";
    if (!::mkdtemp(data.data()))
        return Fail("there is no room for temporary files");
    std::atexit([] { (void)Files::RemoveFolder(data); }); // after all that still saves something
    Files::SetDataFolder(data);
    if (auto opened = Host::Open({Graphics::Kind::OffScreen, 1080, 2400, ""}); !opened)
        return Fail(opened.error());
    return Tour(words[1], words[0] != "--tour")
                   .Walk(List<std::string>(words.begin() + 2, words.end()))
               ? 0
               : 1;
}

// On the phone whose data lie in this folder.
static int RunHand(const std::string& folder) {
    Files::SetDataFolder(folder);
    auto screen = AppSettings::GetList("phone_screen");
    if (screen.size() != 2)
        screen = {"1080", "2400"};
    if (auto opened = Host::Open(
            {Graphics::Kind::OffScreen, engine::ToInt(screen[0]), engine::ToInt(screen[1]), ""},
            Host::Start::Played);
        !opened)
        return Fail(opened.error());
    Hand(folder).Obey();
    return 0;
}

int RunWalks(const std::vector<std::string>& words) {
    if (words[0] == "--tour-parts")
        return Tour::PrintParts(), 0;
    if (words.size() < 2)
        return Fail("it lacks a folder");
    if (words[0] != "--hand")
        return RunTour(words);
    if (words.size() == 3) // see tools/hand
        engine::Device::OpenedBy(words[2]);
    return RunHand(words[1]);
}
