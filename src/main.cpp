#include "app/Host.h"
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

static int Run(const std::vector<std::string>& words) {
    const bool isLink = words.size() == 1 && words[0].find("://") != std::string::npos;
    if (isLink)
        engine::Device::OpenedBy(words[0]);
    if (words.empty() || isLink) {
        Files::RemoveHalfWritten(Files::DataFolder());
        PackageUpdate::OpenAll();
        return Host::RunWindow();
    }
    if (RunWalks)
        return RunWalks(words);
    std::fputs("This client takes no arguments but a link.\n", stderr);
    return 2;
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
