#include "app/Host.h"
#include "app/Shot.h"
#include "app/Tour.h"
#include "engine/files/Files.h"

#include <cstdio>
#include <string>
#include <vector>

static int Usage() {
    std::fputs("usage: ./play                                       the client\n"
               "       ./play --tour DIR [PART]                     pictures of every screen\n"
               "       ./play --shot TEMPLATE FILE.png [1080x2400]  a picture of one template\n",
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
    using engine::Files, engine::Graphics;
    std::string data = words[1] + "/data";
    if (auto removed = Files::Remove(data); !removed)
        return End(removed);
    Files::SetDataFolder(data);
    if (auto opened = Host::Open({Graphics::Kind::OffScreen, 1080, 2400, ""}); !opened)
        return End(opened);
    return Tour(words[1]).Walk(words.size() > 2 ? words[2] : "") ? 0 : 1;
}

int main(int count, char** arguments) {
    std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.empty())
        return Host::RunWindow();
    if (words[0] == "--tour" && (words.size() == 2 || words.size() == 3))
        return RunTour(words);
    if (words[0] == "--shot" && (words.size() == 3 || words.size() == 4)) {
        Shot shot;
        if (words.size() == 4 &&
            std::sscanf(words[3].c_str(), "%dx%d", &shot.width, &shot.height) != 2)
            return Usage();
        return End(shot.Take(words[1], words[2]));
    }
    return Usage();
}
