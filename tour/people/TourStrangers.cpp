// Whatever a stranger says in the same room, the client lives on. They send every message that people share, filled
// with senseless values, as they come in and while they are there.
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/FieldAccess.h"
#include "proto/SyncKeys.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

#include <limits>
#include <random>

using Protos::SyncMap;

// Shared by the helpers below, which take the id from it and send through it. It must be set
// before Words, Fill or Send runs, and is destroyed when the tour is done with it.
static Ref<Guest> stranger;

// The fixed seed gives the same series of draws in each run, so that a failure can be met again.
// One draw more or less changes all that come after it.
static std::mt19937 chance(7);

// The list mustn't be empty, as the size is the divisor. A value that stands in it twice comes up
// twice as often.
template <class T>
static T OneOf(const std::vector<T>& all) {
    return all[chance() % all.size()];
}

// Mixes numbers as text, numbers too large for a float, broken JSON, real ids, lists cut by bars,
// bytes that aren't UTF-8 and a very long word. Some must be right, or the client might drop
// everything at the first check and its deeper code would never run.
static std::vector<std::string> Words() {
    std::vector<std::string> words{"",
                                   "0",
                                   "1",
                                   "-1",
                                   "NaN",
                                   "1e39",
                                   "[]",
                                   "{}",
                                   "{",
                                   "null",
                                   "0,1,0",
                                   "1e9,-1e9,1e9",
                                   "||",
                                   "../../etc",
                                   OwnId(),
                                   "9999",
                                   "idle",
                                   "dance",
                                   "horse",
                                   "mox_shape",
                                   ":",
                                   "_",
                                   stranger->id,
                                   "Hand_R|1e9,0,0|0,0,0|1e9,1e9,1e9",
                                   "\xff\1",
                                   "10001",
                                   "<size=900>X</size><sprite=1>",
                                   std::string(3000, 'x')};
    // The ids of elements in the loaded scene let some messages hit real things. That is why the
    // words are gathered only once the room is there.
    for (const auto& element : Node::FindBehaviours<SceneElement>())
        words.push_back(element->guid);
    return words;
}

namespace {
// A visitor: VisitField calls the operator that fits the field's type, and nested messages lead
// back to All. A new type of field needs an operator here.
struct Fill {
    const Protos::FieldDescriptor& field;
    const std::vector<std::string>& words;
    std::size_t longest; // of lists

    static void All(Protos::Message& message, const std::vector<std::string>& words,
                    std::size_t longest = 5) {
        for (const auto& field : message.GetDescriptor().fields)
            Protos::VisitField(field, Fill(field, words, longest), message);
    }
    // The server refuses those who say that they are somebody else.
    bool IsSender() const {
        // The names are compared letter by letter. A message that spells its sender in another way
        // must be added, or it goes out with a random word there.
        return field.name == "userid" || field.name == "userId" || field.name == "usermouldid" ||
               field.name == "SendUserID";
    }
    std::string Word() const { return OneOf(words); }

    template <std::integral I>
    void operator()(I& value) const {
        // The cast cuts the value to the field's type: -1 becomes 255 in an unsigned byte, and
        // whatever isn't 0 becomes true in a bool.
        value = I(OneOf<long long>({0, 1, 2, 3, 4, 5, 6, 7, -1, 1 << 20, INT_MAX, INT_MIN}));
    }
    void operator()(float& value) const {
        using Limits = std::numeric_limits<float>;
        // Infinity and NaN pass through most sums unnoticed, and comparisons with NaN are false,
        // so they reach far into the client.
        value = OneOf<float>({0, 1, -1, 1e5f, -1e9f, 1e30f, Limits::infinity(), Limits::quiet_NaN(),
                              Limits::denorm_min()});
    }
    void operator()(std::string& value) const { value = IsSender() ? stranger->id : Word(); }
    void operator()(Protos::AnyNested& value) const {
        // One time in four the nested message stays away, so that the client meets missing ones,
        // too.
        if (chance() % 4 != 0)
            All(value.MakeMessage(*field.message), words, longest);
    }
    template <class T>
    void operator()(std::vector<T>& values) const {
        // The lengths 3 and 4 stand twice and so come more often than the others; the rest are
        // lists too short or too long.
        values.resize(OneOf<std::size_t>({0, 1, 3, 3, 4, 4, longest}));
        for (T& value : values)
            (*this)(value);
    }
    void operator()(const Protos::MessageList& values) const {
        // Within the list the limit falls to 5. With 3000 messages that each had lists of 3000,
        // there would be 9 million entries.
        for (std::size_t i = OneOf<std::size_t>({0, 1, 3, longest}); i > 0; --i)
            All(values.Add(), words, std::min<std::size_t>(longest, 5));
    }
    template <class K, class V>
    void operator()(engine::Map<K, V>& values) const {
        // One entry is made, with a key drawn by the same rules as its value.
        K key{};
        (*this)(key);
        (*this)(values[key]);
    }
};
} // namespace

static void Send(SyncMap map, const std::string& key, const std::string& bytes) {
    // Values of the user travel in another request, packed as a serialized map within the user's
    // info. The other two maps share one request and differ only in the field that is filled.
    if (map == SyncMap::User) {
        Protos::UserInfoExt ext;
        ext.Values[key] = bytes;
        Protos::SetUserRequest request;
        request.UserId = request.UserInfo.Make().UserId = stranger->id;
        request.UserInfo->Ext = ext.Serialize();
        return stranger->Send(Network::Opcode::SetUserRequest, request);
    }
    Protos::SyncRequest request;
    if (map == SyncMap::UserState)
        request.UserState.Make().Values[key] = bytes;
    else
        request.RoomState.Make().Values[key] = bytes;
    stranger->Send(Network::Opcode::SyncRequest, request);
}

// The link carries no longer ones.
static std::string Made(const Protos::MessageDescriptor& kind,
                        const std::vector<std::string>& words, std::size_t longestList) {
    constexpr std::size_t Longest = 100000;
    // Each try draws a whole new message with half the limit: 3000, 1500, 750 and so on. Even at 0
    // lists can still get up to 4 entries, so it goes on until a draw is short enough.
    for (;; longestList /= 2) {
        auto message = kind.Make();
        Fill::All(*message, words, longestList);
        if (std::string bytes = message->Serialize(); bytes.size() < Longest)
            return bytes;
    }
}

// Each key that is known, so many times.
static void SendAll(int times, std::size_t longestList) {
    auto words = Words();
    for (int i = 0; i < times; ++i)
        for (SyncMap map : {SyncMap::UserState, SyncMap::RoomState, SyncMap::User})
            for (const auto& known : Protos::SyncKeysOf(map)) {
                std::string key(known.key), bytes = OneOf(words);
                // Such a key is only a beginning: "pose_" would become "pose_" and the stranger's
                // id.
                if (key.ends_with('_'))
                    key += stranger->id;
                // Keys with a known kind of message get a well-formed one with senseless values;
                // the others get a bare word.
                if (known.payload)
                    bytes = Made(*known.payload, words, longestList);
                Send(map, key, bytes);
            }
    // Positions go under the bare id as their key, so they are sent apart from the known keys.
    for (int i = 0; i < times; ++i)
        Send(SyncMap::UserState, stranger->id,
             Made(Protos::SyncUserPosition::Descriptor, words, longestList));
}

void TourStrangers(Tour& tour) {
    SignInAsJuno(tour);
    GoTo(tour, "playground");
    tour.Arrive("UIRefreshScene");
    stranger = Create<Guest>(*PROTOCOLS::URL, "Mallory");
    stranger->DressLike("103");
    SendAll(1, 5); // they come with it
    stranger->Enter("playground");
    tour.Until([] { return bool(AiController::GetInstance()->GetAi(stranger->id)); },
               "the stranger doesn't come");
    // First 20 rounds with short lists, then a single one with lists of up to 3000. The wait after
    // each gives the client frames in which to work through them.
    for (auto [times, longestList] : {std::pair(20, 5), {1, 3000}}) {
        SendAll(times, longestList);
        tour.Wait(5);
        tour.Picture("senseless");
    }
    Destroy(stranger);
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIHome11", 30);
    // Another room and a walk through it show that the client still works after all that.
    EnterRoom(tour, "greenhouse");
    WalkElsewhere(tour, [&](double seconds) { tour.Wait(seconds); });
    LeaveRoom(tour);
}
