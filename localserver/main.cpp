// A small server on this machine, to try the client alone and to test it whole:
//
//   localserver [--port 8080] [--rooms 7000] [--voices 7100] [--keep FOLDER] [--place 60] [--content FOLDER]
//               [--residents yes] [--pace 1] [--guides yes] [--clock told] [--manners strange]
//
// Its first line says where it is, "http://127.0.0.1:41234". It ends with its standard input, and so
// with whoever started it. If its clock is told, its time goes on by what comes in there: each byte is so many milliseconds.
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "localserver/Answers.h"
#include "localserver/Manners.h"
#include "localserver/Neighbours.h"
#include "localserver/Reactions.h"
#include "localserver/Residents.h"
#include "localserver/Rooms.h"
#include "localserver/SceneBundles.h"
#include "localserver/Trouble.h"
#include "localserver/Updates.h"
#include "localserver/Uploads.h"
#include "localserver/UserScenes.h"
#include "localserver/VoiceRooms.h"
#include "localserver/WebServer.h"
#include "localserver/World.h"

#include <chrono>
#include <cstdio>
#include <numeric>
#include <poll.h>
#include <unistd.h>

// As a server that falls over: the links are gone, and so is who was where. It is back at the same place.
static void FallOver(std::map<std::string, std::string> options, double seconds) {
    auto keep = options.try_emplace("--keep", Format("/tmp/localserver-{0}", ::getpid())).first;
    World::SaveTo(keep->second);
    Uploads::Save();
    options["--away"] = ToText(seconds);
    std::vector<std::string> texts{"localserver"};
    for (const auto& [name, value] : options)
        texts.insert(texts.end(), {name, value});
    std::vector<char*> arguments;
    for (std::string& text : texts)
        arguments.push_back(text.data());
    arguments.push_back(nullptr);
    ::close_range(STDERR_FILENO + 1, ~0u, CLOSE_RANGE_CLOEXEC);
    ::execv("/proc/self/exe", arguments.data());
}

// Here and not beside the rooms: what is unread tells whoever wrote it how far behind they are. False at the end.
static bool HearTime(std::uint32_t& milliseconds) {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    while (::poll(&input, 1, 0) > 0) {
        unsigned char bytes[256];
        const auto count = ::read(STDIN_FILENO, bytes, sizeof bytes);
        if (count <= 0)
            return false;
        milliseconds = std::accumulate(bytes, bytes + count, milliseconds);
    }
    return true;
}

// Writes what a real content server would have.
static void Pack(const std::string& folder) {
    auto written = SceneBundles::WriteTo(folder);
    for (const char* system : {"Android", "IOS"})
        if (written)
            written = Updates::WriteTo(folder + "/updates/" + system + "/DLC");
    if (!written)
        throw Error(written.error());
}

static void ServeContentFrom(const std::string& folder) {
    if (!engine::Files::IsFolder(folder)) // clients would drop what they have
        throw Error("there is no folder " + folder);
    using engine::Content;
    Content::Add(std::make_shared<engine::FolderSource>(folder),
                 Content::Place::BeforeInstalled); // pictures, texts, tables
    Updates::ServeFrom(folder);
    SceneBundles::ServeFrom(folder);
}

static void Serve(const std::map<std::string, std::string>& options) {
    auto text = [&](const char* name) {
        auto found = options.find(name);
        return found == options.end() ? "" : found->second;
    };
    auto number = [&](const char* name, int otherwise = 0) {
        return engine::ToInt(text(name), otherwise);
    };
    if (options.contains("--away")) {
        // Threads accept connections until the very end, and whoever has one of those would wait in vain.
        ::close_range(STDERR_FILENO + 1, ~0u, 0);
        std::this_thread::sleep_for(
            std::chrono::duration<double>(engine::ToDouble(text("--away"))));
    }
    if (options.contains("--manners"))
        Manners::Choose(text("--manners"));
    leadsNewcomers = options.contains("--guides");
    World::Begin(text("--keep"));
    if (options.contains("--content"))
        ServeContentFrom(text("--content"));
    if (options.contains("--pack"))
        return Pack(text("--pack"));
    std::mutex lock;
    Rooms rooms(number("--rooms"), number("--place", 60));
    VoiceRooms voices(number("--voices"));
    std::optional<Residents> residents;
    std::optional<Neighbours> neighbours;
    std::optional<Reactions> reactions;
    if (options.contains("--residents")) {
        residents.emplace();
        neighbours.emplace();
        reactions.emplace(*residents);
    }
    if (options.contains("--pace"))
        Trouble::Make("people", {{"rate", text("--pace")}});
    Answers::rooms = rooms.Address();
    WebServer web(lock, number("--port"));
    std::puts(Answers::web.c_str());
    std::fflush(stdout);

    std::uint32_t told = 0;
    using namespace std::chrono;
    auto start = steady_clock::now(), saved = start;
    for (; HearTime(told); std::this_thread::sleep_for(5ms)) {
        std::lock_guard held(lock);
        auto now = steady_clock::now();
        auto milliseconds =
            options.contains("--clock")
                ? told
                : std::uint32_t(duration_cast<std::chrono::milliseconds>(now - start).count());
        if (options.contains("--clock"))
            TellTime(milliseconds);
        if (double seconds = Trouble::TakeOutage(); seconds > 0) {
            auto port = [](const std::string& address) {
                return address.substr(address.rfind(':') + 1);
            };
            auto same = options;
            same["--port"] = port(Answers::web);
            same["--rooms"] = port(rooms.Address());
            same["--voices"] = port(voices.Address());
            FallOver(same, seconds);
        }
        rooms.Update(milliseconds);
        voices.Update(milliseconds);
        BringLateMessages();
        UserScenes::EndReviews();
        if (residents)
            residents->Update(milliseconds);
        if (reactions)
            reactions->Update(milliseconds);
        if (now > saved + 1s) {
            World::Save();
            saved = now;
        }
    }
    lock.lock(); // from here on nobody gets an answer
    World::Save();
    std::_Exit(0); // without waiting for clients that keep their connection
}

int main(int count, char** arguments) {
    std::map<std::string, std::string> options;
    for (int i = 1; i + 1 < count; i += 2)
        options[arguments[i]] = arguments[i + 1];
    try {
        Serve(options);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
