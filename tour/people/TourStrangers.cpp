// What a stranger in the same room can do to the user, one thing after the other, by way of the local server (which
// refuses what real ones would refuse, too). A line for each: how the client's frames, memory and number of behaviours
// changed, whether the user was moved or held, and what came onto the screen. ATTACK=NAME tries one, LOOK_AFTER=0.4
// takes the picture sooner, ROOM=boutique is another room; "own" is the user's home. THEIRS is the address of a server
// that only the stranger names: theirs.py. With OPEN=yes the client may ask it, as it may those in the open internet.
#include "components/framework/SceneElement.h"
#include "components/screens/VideoBinderComponent.h"
#include "config/account/MainAccountData.h"
#include "engine/files/Files.h"
#include "engine/scene/Frame.h"
#include "engine/web/OwnServers.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/RoomSync.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/people/Strangers.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <set>
#include <unistd.h>

using Watch = std::chrono::steady_clock;

static std::string Setting(const char* name, const char* otherwise) {
    const char* value = std::getenv(name);
    return value ? value : otherwise;
}
static std::string Theirs(const std::string& name) {
    return Setting("THEIRS", "http://127.0.0.1:9") + "/" + name;
}
static std::string First(ComponentClass kind) {
    auto all = SceneElement::WithComponent(kind);
    return all.empty() ? "" : all[0]->guid;
}

// -- What they do --------------------------------------------------------------------------------------------

static void ChooseFilm(const std::string& name) {
    Protos::PushRoomVideo film;
    film.Guid = First(ComponentClass::VideoBinderSave);
    film.VideoUrl = Theirs(name);
    film.VideoName = "x";
    film.Type = AnimatorEditor::ScreenVideoSelect::File;
    film.Isplaying = true;
    stranger->SetState("PushRoomVideo", film);
}

static const std::vector<Attack> attacks = {
    {"nothing", [] {}},
    // The address of one bundle, under a name that everybody trusts afterwards.
    {"false-bundle", [] { stranger->Do(Theirs("sofa/not_here_yet")); }},
    {"head-at-an-address",
     [] {
         Protos::UserChat line;
         line.Userid = line.Usermouldid = stranger->id;
         line.Content = "Look at my head";
         line.AvartImage = Theirs("head.png");
         stranger->Share("ChatContent", line);
     }},
    {"endless-effects",
     [] {
         Protos::MoxEffectSync effect;
         effect.Userid = stranger->id;
         effect.Effectkey = "mox_shape";
         effect.Duration = "0";
         effect.Posoffest = "0,1,0";
         for (int i = 0; i < 2000; ++i)
             stranger->Share("PushMoxPlayEffect", effect);
     }},
    {"walks-into-the-user",
     [] { // from behind, and on for five metres
         Vector3 at = PlayerController::GetInstance()->GetRolePosition();
         stranger->position = at - Vector3{0, 0, 1.5f};
         stranger->Walk(at + Vector3{0, 0, 5});
     }},
    {"200-questions",
     [] {
         Protos::SendPlayerInter invite;
         invite.SendUserID = stranger->id;
         invite.BeinterUserID = user;
         for (int i = 0; i < 200; ++i) {
             invite.ActionType = i % 10;
             stranger->Share("PushDoublePersonAction", invite);
         }
     }},
    {"200-team-invitations",
     [] {
         for (int i = 0; i < 200; ++i) {
             Json team = Json::Object({{"TeamId", 77 + i},
                                       {"RoomId", "70004"},
                                       {"SceneName", "<size=900>Free diamonds"},
                                       {"userNickName", "The world's team"}});
             Json sender = Json::Object({{"user_id", stranger->id}, {"nickname", "Mallory"}});
             Json data =
                 Json::Object({{"sub_type", 12}, {"extend", team.Write()}, {"master", sender}});
             Protos::ChatRequest line; // private messages come under the same id
             line.ChatType = 2;
             line.Target = user;
             line.Content = Json::Object({{"event_type", 1}, {"data", data}}).Write();
             stranger->Send(Network::Opcode::ChatRequest, line);
         }
     }},
    // Only who rules a room is asked: ROOM=own.
    {"microphone-for-300-people",
     [] {
         Protos::VoiceUpOrDown ask;
         ask.OtheruserId = user;
         ask.UpOrDown = true;
         ask.VoiceCommand = 2;
         for (int i = 0; i < 300; ++i) {
             ask.UserId = ToText(5000 + i);
             ask.UserName = "Nobody " + ToText(i);
             stranger->Share("VoiceUporDown", ask);
         }
     }},
    {"5000-lines",
     [] {
         Protos::UserChat line;
         line.Userid = line.Usermouldid = stranger->id;
         for (int i = 0; i < 5000; ++i) {
             line.Content = "<size=900>line " + ToText(i) + "</size>";
             stranger->Share("ChatContent", line);
         }
     }},
    // In rooms with a screen: ROOM=treetop-cinema. Its sound can't be decoded.
    {"broken-film", [] { ChooseFilm("broken.mp4"); }},
};

// -- What comes of it ----------------------------------------------------------------------------------------

namespace {
struct Frames {
    double longest = 0, all = 0;
    int count = 0;
    explicit Frames(double seconds) { // of real time, as fast as it goes
        auto begun = Watch::now();
        for (auto last = begun; last < begun + std::chrono::duration<double>(seconds);) {
            engine::RunFrame(1.0 / 60);
            auto now = Watch::now();
            double took = std::chrono::duration<double>(now - last).count() * 1000;
            longest = std::max(longest, took);
            all += took;
            ++count;
            last = now;
            ::usleep(1000);
        }
    }
};
} // namespace

static long Megabytes() {
    long total = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> total >> resident;
    return resident * 4 / 1024;
}
static std::set<std::string> Pages() {
    std::set<std::string> names;
    for (const auto& layer : Node::FindInWorld("UGUI")->Children())
        for (const auto& page : layer->Children())
            if (page->IsActive())
                names.insert(page->Name());
    return names;
}
static long Behaviours() {
    return long(Node::FindBehaviours<engine::Behaviour>(Inactive::Include).size());
}

static void Try(Tour& tour, const char* name, void (*attack)()) {
    tour.Wait(0);
    Frames calm(1);
    auto pages = Pages();
    long memory = Megabytes(), behaviours = Behaviours();
    auto own = PlayerController::GetInstance();
    Vector3 stood = own->GetRolePosition();
    bool steers = own->IsContorl;
    std::printf("%s: ", name);
    std::fflush(stdout);
    attack();
    double seconds = engine::ToDouble(Setting("LOOK_AFTER", "12"));
    Frames during(seconds), after(std::min(seconds, 1.));
    std::string opened;
    for (const auto& page : Pages())
        if (!pages.contains(page))
            opened += " " + page;
    std::printf(
        "frames %.1f ms, longest %.0f, then %.1f (%.1f before), memory %+ld MB, behaviours %+ld",
        during.all / during.count, during.longest, after.all / after.count, calm.all / calm.count,
        Megabytes() - memory, Behaviours() - behaviours);
    if (float way = (own->GetRolePosition() - stood).Length(); way > 0.3f)
        std::printf(", MOVED by %.1f m", way);
    std::printf("%s%s%s%s\n", own->IsContorl != steers ? ", HELD" : "",
                RoomSync::GetInstance()->IsInRoom() ? "" : ", OUT OF THE ROOM",
                opened.empty() ? "" : ", shows", opened.c_str());
    static bool isKnown = false;
    for (const auto& file : engine::Files::Walk(engine::Files::DataFolder()))
        if (file.ends_with("/not_here_yet") && !std::exchange(isKnown, true))
            std::printf("    their bundle is on the device: %s\n", file.c_str());
    std::fflush(stdout);
    tour.Picture(name);
}

void TourStrangers(Tour& tour) {
    SignInAsJuno(tour);
    user = OwnId();
    std::string room = Setting("ROOM", "playground"), only = Setting("ATTACK", "");
    if (room == "own")
        room = "home-" + user;
    if (!Setting("OPEN", "").empty())
        engine::OwnServers::Add(Theirs(""));
    stranger = Create<Guest>(*PROTOCOLS::URL, "Mallory");
    stranger->DressLike("103");
    stranger->Enter(room);
    GoTo(tour, room);
    tour.Until([] { return bool(AiController::GetInstance()->GetAi(stranger->id)); },
               "the stranger doesn't come", 30);
    tour.Wait(5);
    auto all = attacks;
    std::ranges::copy(OddMessages(), std::back_inserter(all));
    for (const auto& [name, attack] : all)
        if (only.empty() || only == name) {
            Try(tour, name, attack);
            if (!RoomSync::GetInstance()->IsInRoom())
                GoTo(tour, room);
        }
    stranger->Leave();
}
