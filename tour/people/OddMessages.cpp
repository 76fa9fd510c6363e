// What a stranger says that no client would say: every message that people share, filled with senseless values, and some
// that are made with care.
#include "components/framework/SceneElement.h"
#include "engine/scene/Frame.h"
#include "player/PlayerController.h"
#include "proto/FieldAccess.h"
#include "proto/SyncKeys.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "server/commands/AvatarMessages.h"
#include "tour/people/Strangers.h"

#include <limits>
#include <random>
#include <unistd.h>

using Protos::SyncMap;

static std::mt19937 chance(7);

template <class T>
static T OneOf(const std::vector<T>& all) {
    return all[chance() % all.size()];
}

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
                                   user,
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
    for (const auto& element : Node::FindBehaviours<SceneElement>())
        words.push_back(element->guid);
    return words;
}

namespace {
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
        return field.name == "userid" || field.name == "userId" || field.name == "usermouldid" ||
               field.name == "SendUserID";
    }
    std::string Word() const { return OneOf(words); }

    template <std::integral I>
    void operator()(I& value) const {
        value = I(OneOf<long long>({0, 1, 2, 3, 4, 5, 6, 7, -1, 1 << 20, INT_MAX, INT_MIN}));
    }
    void operator()(float& value) const {
        using Limits = std::numeric_limits<float>;
        value = OneOf<float>({0, 1, -1, 1e5f, -1e9f, 1e30f, Limits::infinity(), Limits::quiet_NaN(),
                              Limits::denorm_min()});
    }
    void operator()(std::string& value) const { value = IsSender() ? stranger->id : Word(); }
    void operator()(Protos::AnyNested& value) const {
        if (chance() % 4 != 0)
            All(value.MakeMessage(*field.message), words, longest);
    }
    template <class T>
    void operator()(std::vector<T>& values) const {
        values.resize(OneOf<std::size_t>({0, 1, 3, 3, 4, 4, longest}));
        for (T& value : values)
            (*this)(value);
    }
    void operator()(const Protos::MessageList& values) const {
        for (std::size_t i = OneOf<std::size_t>({0, 1, 3, longest}); i > 0; --i)
            All(values.Add(), words, std::min<std::size_t>(longest, 5));
    }
    template <class K, class V>
    void operator()(engine::Map<K, V>& values) const {
        K key{};
        (*this)(key);
        (*this)(values[key]);
    }
};
} // namespace

static void Send(SyncMap map, const std::string& key, const std::string& bytes) {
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
                if (key.ends_with('_'))
                    key += stranger->id;
                if (known.payload)
                    bytes = Made(*known.payload, words, longestList);
                Send(map, key, bytes);
            }
    for (int i = 0; i < times; ++i)
        Send(SyncMap::UserState, stranger->id,
             Made(Protos::SyncUserPosition::Descriptor, words, longestList));
}

// -- Made with care ------------------------------------------------------------------------------------------

static void Wear(int gender, int clothes) {
    Json all = Json::Array();
    for (int i = 0; i < clothes; ++i)
        all.Append(Json::Object({{"id", 2 + i % 4}, {"strValue", "fe_top00" + ToText(i % 9)}}));
    Protos::UserMould look;
    look.MouldGerden = std::uint32_t(gender);
    look.MouldWear = AvatarMessages::StringToVirtual(
        Json::Object({{"clothSave", all}, {"hairSave", "fe_toufa10"}, {"gender", gender}}).Write());
    stranger->SetState("UserMould", look);
}

static void Hang(const std::string& thing, const std::string& place) {
    Protos::HoldNodeGobjSync hold;
    hold.Userid = stranger->id;
    hold.Gobj = thing;
    hold.Mes = place;
    hold.State = "1";
    stranger->SetState("MoxPropUserSyncChange", hold);
}

// Anything that can be loaded is an effect.
static void PutBeside(const std::string& thing, Vector3 place) {
    Vector3 way = place - stranger->position;
    Protos::MoxEffectSync effect;
    effect.Userid = stranger->id;
    effect.Effectkey = thing;
    effect.Duration = "0";
    effect.Posoffest = Format("{0},{1},{2}", way.x, way.y, way.z);
    stranger->Share("PushMoxPlayEffect", effect);
}
static Vector3 Users() { return PlayerController::GetInstance()->GetRolePosition(); }

static void StandBesideTheUser() {
    stranger->position = Users() + Vector3{2, 0, 0};
    stranger->Walk(Users() + Vector3{1, 0, 0});
    for (int i = 0; i < 120; ++i) {
        engine::RunFrame(1.0 / 60);
        ::usleep(16000);
    }
}

static void CallYourself(const std::string& name) {
    Protos::UserDataBase about;
    about.Userid = stranger->id;
    about.UserName = name;
    about.VipLevel = 9;
    for (const char* key : {"userData", "UserInfoUpdata"})
        stranger->SetState(key, about);
}

std::vector<Attack> OddMessages() {
    return {
        {"things-around-the-user",
         [] {
             StandBesideTheUser();
             for (const char* thing : {"horse", "pot_01", "slide", "cannon"})
                 for (float side : {-0.5f, 0.f, 0.5f})
                     PutBeside(thing, Users() + Vector3{side, 0, 0.3f});
         }},
        {"a-giant-in-the-hand", [] { Hang("horse", "Hand_R|0,0,0|0,0,0|300,300,300"); }},
        {"invented-clips",
         [] {
             for (int i = 0; i < 3000; ++i)
                 Send(SyncMap::UserState, "UserAnis", stranger->id + ":clip" + ToText(i));
         }},
        {"a-name-with-tags",
         [] {
             CallYourself("<size=900><color=red>" + std::string(2000, 'W') + "\n\n\n</size>");
             stranger->Say("<size=900><sprite=1>Hello\n\n\n\n</size>");
             Protos::SendPlayerInter invite;
             invite.SendUserID = stranger->id;
             invite.BeinterUserID = user;
             stranger->Share("PushDoublePersonAction", invite);
         }},
        {"changes-clothes",
         [] {
             for (int i = 0; i < 300; ++i)
                 Wear(1 + i % 2, 300);
         }},
        {"comes-and-goes",
         [] {
             std::string room = stranger->room;
             for (int i = 0; i < 300; ++i) {
                 stranger->Leave();
                 stranger->Enter(room);
             }
         }},
        {"never-stops-shooting",
         [] {
             for (int i = 0; i < 600; ++i) {
                 Protos::MoxFpsHitSync hit;
                 hit.Userid = stranger->id;
                 hit.Hitplayerid = user;
                 hit.Args = ToText(1 + i % 3); // the gun
                 stranger->SetState("MoxWeaponHitUserSyncChange", hit);
             }
         }},
        {"carries-off-who-said-nothing",
         [] {
             for (int kind = 0; kind < 10; ++kind) {
                 Protos::SendPlayerInter yes;
                 yes.SendUserID = stranger->id;
                 yes.BeinterUserID = user;
                 yes.ActionType = kind;
                 yes.Type = 1;
                 stranger->Share("PushDoublePersonAction", yes);
             }
             stranger->Walk(stranger->position + Vector3{9, 0, 9});
         }},
        {"comes-with-odd-luggage",
         [] {
             std::string room = stranger->room;
             stranger->Leave();
             SendAll(1, 5);
             stranger->Enter(room);
             SendAll(1, 5); // while the avatar is still on its way
         }},
        {"senseless-values", [] { SendAll(60, 5); }},
        {"endless-lists", [] { SendAll(3, 30000); }},
    };
}
