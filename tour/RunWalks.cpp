/*
 * Turns the words of the command line into one walk and its exit code: 0 when all went well, 1 for
 * a failure, 2 for words that make no sense. RunWalks chooses the runner by the first word and the
 * number of words. Errors come back as results or text and end in Fail, which prints them.
 */
#include "app/Host.h"
#include "app/Walks.h"
#include "config/AppSettings.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "tour/Cutout.h"
#include "tour/Hand.h"
#include "tour/Shot.h"
#include "tour/Tour.h"

#include <cstdio>
#include <filesystem>

using engine::Files;
using engine::Graphics;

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

static int Fail(const std::string& why) {
    std::fprintf(stderr, "%s\n", why.c_str());
    return 1;
}

// On a device where the client never ran before.
static int RunTour(const std::vector<std::string>& words) {
    // Static, because the handler at exit captures nothing and runs long after this function has
    // returned. mkdtemp writes over the X's in place, so from then on the string holds the
    // folder's real name.
    static std::string data = std::filesystem::temp_directory_path() / "tour.XXXXXX";
    if (!::mkdtemp(data.data()))
        return Fail("there is no room for temporary files");
    std::atexit([] { (void)Files::RemoveFolder(data); }); // after all that still saves something
    Files::SetDataFolder(data);
    if (auto opened = Host::Open({Graphics::Kind::OffScreen, 1080, 2400, ""}); !opened)
        return Fail(opened.error());
    // Every other word that begins with --tour makes this the second client. Words after the
    // folder name parts; with none of them the whole tour is walked.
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

static int End(const Result<void>& result) { return result ? 0 : Fail(result.error()); }

static int RunShot(const std::vector<std::string>& words) {
    Shot shot;
    // The optional words may come in either order. "720x1600" yields two numbers and becomes the
    // size, "Room" yields none and becomes the scene.
    for (std::size_t i = 3; i < words.size(); ++i)
        if (std::sscanf(words[i].c_str(), "%dx%d", &shot.width, &shot.height) != 2)
            shot.scene = words[i];
    return End(shot.Take(words[1], words[2]));
}

static int RunCut(const std::vector<std::string>& words) {
    if (auto opened = Cutout::Open(); !opened)
        return End(opened);
    int result = 0;
    // One thing that fails doesn't stop the others, but the code stays 1: 0 | 1 | 0 is 1.
    for (std::size_t i = 2; i < words.size(); ++i)
        result |= End(Cutout::Take(words[i], words[1]));
    return result;
}

// The list must not be empty, as its first word is read at once.
int RunWalks(const std::vector<std::string>& words) {
    const std::string& what = words[0];
    // This word begins with --tour as well, so it has to be compared before the test for that
    // beginning below.
    if (what == "--tour-parts")
        return Tour::PrintParts(), 0;
    if (what == "--shot" && words.size() >= 3 && words.size() <= 5)
        return RunShot(words);
    if (what == "--cut" && words.size() >= 3)
        return RunCut(words);
    if (what.starts_with("--tour") && words.size() >= 2)
        return RunTour(words);
    if (what != "--hand" || words.size() < 2)
        return Usage();
    if (words.size() == 3) // see tools/hand
        engine::Device::OpenedBy(words[2]);
    return RunHand(words[1]);
}
