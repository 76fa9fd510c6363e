/*
 * Lets the server act for its own people as a client would: it fills the protocol's messages and
 * passes them to Rooms under the person's id. Enter has to come first, since it admits the person
 * and joins the room. Show and Say both end in Share, while SetState changes the person's user
 * data instead.
 */
#include "localserver/Figures.h"

#include "localserver/Accounts.h"
#include "localserver/Rooms.h"
#include "localserver/World.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/records/UserClothElementData.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"
#include "server/commands/AvatarMessages.h"

using Opcode = Rooms::Opcode;

static Protos::UserInfo About(const Account& account) {
    Protos::UserDataBase profile;
    profile.UserName = account.user_base["nickname"].AsText();
    profile.AvartImage = account.user_base["avatar"].AsText();
    AvatarMessages::Clothes clothes;
    for (const Json& piece : account.user_mould["element_data"].Items())
        clothes.push_back(engine::FromJson<VantaClient::UserClothElementData>(piece));
    Protos::UserMould look;
    look.MouldWear = AvatarMessages::StringToVirtual(account.user_mould["mould_wear"].AsText());
    look.MouldGerden = account.user_mould["mould_gender"].AsInt();
    look.ElementData = AvatarMessages::_ToVirtualCloth(clothes);
    Protos::UserInfoExt ext;
    // Messages nest in serialized form: each is a value in ext, which is itself serialized into
    // info. This copy is made before Userid is set, so the order of these lines matters.
    ext.Values["userData"] = profile.Serialize();
    profile.Userid = account.Id(); // only there
    ext.Values["UserInfoUpdata"] = profile.Serialize();
    ext.Values["UserMould"] = look.Serialize();
    Protos::UserInfo info;
    info.UserId = account.Id();
    info.Ext = ext.Serialize();
    return info;
}

void Figures::Enter(const Account& person, const std::string& roomId) {
    auto room = World::FindRoom(roomId);
    // Admit hands over the whole profile; the join that follows names the person by id alone.
    Rooms::Get().Admit(About(person));
    Protos::RoomJoinRequest join;
    join.RoomId = join.SceneId = roomId;
    // A room that World doesn't find is still asked for, as type 0.
    join.RoomType = room ? room->room_type : 0;
    Rooms::Get().Act(person.Id(), Opcode::RoomJoinRequest, join);
}

void Figures::Show(const std::string& userId, Vector3 place, float yaw, const std::string& clip) {
    Protos::SyncUserPosition told;
    told.X = place.x;
    told.Y = place.y;
    told.Z = place.z;
    told.RY = yaw;
    told.Ani = clip;
    told.TrafficID = "0";
    // The key is the person's own id, unlike the fixed one that Say uses.
    Share(userId, userId, told.Serialize());
}

void Figures::Say(const std::string& userId, const std::string& line) {
    // There must be an account for userId, as the name and picture are read from it.
    auto person = Accounts::ById(userId);
    Protos::UserChat chat;
    chat.Userid = chat.Usermouldid = userId;
    chat.UserName = person->user_base["nickname"].AsText();
    chat.AvartImage = person->user_base["avatar"].AsText();
    chat.Content = line;
    Share(userId, "ChatContent", chat.Serialize());
}

void Figures::Share(const std::string& userId, const std::string& key, const std::string& value) {
    Protos::SyncRequest request;
    request.UserState.Make().Values[key] = value;
    Rooms::Get().Act(userId, Opcode::SyncRequest, request);
}

void Figures::SetState(const std::string& userId, const std::string& key,
                       const std::string& value) {
    // Ext carries a serialized map, as in About, here with just the one key.
    Protos::UserInfoExt ext;
    ext.Values[key] = value;
    Protos::SetUserRequest request;
    request.UserInfo.Make().Ext = ext.Serialize();
    Rooms::Get().Act(userId, Opcode::SetUserRequest, request);
}
