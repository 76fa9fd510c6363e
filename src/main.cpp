#include "app/Cutout.h"
#include "app/Host.h"
#include "app/Shot.h"
#include "assets/update/PackageUpdate.h"
#include "config/AppSettings.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "tour/Hand.h"
#include "tour/Tour.h"

#include <cstdio>
#include <filesystem>
#include <malloc.h>
#include <string>
#include <vector>

using engine::Files;

static int Usage() {
    std::fputs(
        "usage: ./play [LINK]                                the client, which a link may open\n"
        "       ./play --second                              another one, at the same server\n"
        "       ./play --tour DIR [PART]                     pictures of every screen, or of one "
        "walk\n"
        "       ./play --shot TEMPLATE FILE.png [1080x2400] [SCENE]\n"
        "                                                    a picture of one template\n"
        "       ./play --cut DIR THING...                    people and things without the world\n",
        stderr);
    return 2;
}

static int End(const Result<void>& result) {
    if (!result)
        std::fprintf(stderr, "%s\n", result.error().c_str());
    return result ? 0 : 1;
}

// On a device where the client never ran before.
static int RunTour(const std::vector<std::string>& words) {
    using engine::Graphics;
    static std::string data = std::filesystem::temp_directory_path() / "tour.XXXXXX";
    if (!::mkdtemp(data.data()))
        return End(engine::Failure("there is no room for temporary files"));
    std::atexit([] { (void)Files::RemoveFolder(data); }); // after all that still saves something
    Files::SetDataFolder(data);
    if (auto opened = Host::Open({Graphics::Kind::OffScreen, 1080, 2400, ""}); !opened)
        return End(opened);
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
    if (auto opened = Host::Open({engine::Graphics::Kind::OffScreen, engine::ToInt(screen[0]),
                                  engine::ToInt(screen[1]), ""},
                                 Host::Start::Played);
        !opened)
        return End(opened);
    Hand(folder).Obey();
    return 0;
}

static int RunShot(const std::vector<std::string>& words) {
    Shot shot;
    for (std::size_t i = 3; i < words.size(); ++i)
        if (std::sscanf(words[i].c_str(), "%dx%d", &shot.width, &shot.height) != 2)
            shot.scene = words[i];
    return End(shot.Take(words[1], words[2]));
}

static int RunCut(const std::vector<std::string>& words) {
    if (auto opened = Cutout::Open(); !opened)
        return End(opened);
    int result = 0;
    for (std::size_t i = 2; i < words.size(); ++i)
        result |= End(Cutout::Take(words[i], words[1]));
    return result;
}

static int Run(const std::vector<std::string>& words) {
    const bool isLink = words.size() == 1 && words[0].find("://") != std::string::npos;
    if (isLink)
        engine::Device::OpenedBy(words[0]);
    if (words.empty() || isLink) {
        Files::RemoveHalfWritten(Files::DataFolder());
        PackageUpdate::OpenAll();
        return Host::RunWindow();
    }
    if (words == std::vector<std::string>{"--tour-parts"})
        return Tour::PrintParts(), 0;
    if ((words[0] == "--tour" || words[0] == "--tour-second") && words.size() >= 2)
        return RunTour(words);
    if (words[0] == "--hand" && (words.size() == 2 || words.size() == 3)) { // see tools/hand
        if (words.size() == 3)
            engine::Device::OpenedBy(words[2]);
        return RunHand(words[1]);
    }
    if (words[0] == "--shot" && words.size() >= 3 && words.size() <= 5)
        return RunShot(words);
    if (words[0] == "--cut" && words.size() >= 3)
        return RunCut(words);
    return Usage();
}

int main(int count, char** arguments) {
    // Else all of it stays in the heap, with holes, once a large picture has been there. Those of garments take 4 MB,
    // and come so often that new memory for each would cost long frames.
    ::mallopt(M_MMAP_THRESHOLD, 5 << 20);
    ::mallopt(M_TRIM_THRESHOLD, 8 << 20);
    int result = Run({arguments + 1, arguments + count});
    engine::Graphics::Stop(); // drivers keep things until their context ends
    return result;
}
