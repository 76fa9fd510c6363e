#include "app/Cutout.h"
#include "app/Host.h"
#include "app/Shot.h"
#include "app/Walks.h"
#include "assets/update/PackageUpdate.h"
#include "engine/base/Ending.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"

#include <cstdio>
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
    if (RunWalks && (words[0].starts_with("--tour") || words[0] == "--hand"))
        return RunWalks(words);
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
    engine::TellProgramEnds();
    return result;
}
