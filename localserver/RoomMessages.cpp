// What the game server does with each message. One more needs a function here, a line in the table
// and its declaration in Rooms.h.
#include "localserver/Accounts.h"
#include "localserver/Manners.h"
#include "localserver/Reactions.h"
#include "localserver/Rights.h"
#include "localserver/Rooms.h"
#include "localserver/Trouble.h"
#include "localserver/World.h"
#include "localserver/games/Game.h"
#include "proto/SyncKeys.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "proto/msg.pb.h"
#include "proto/result.pb.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"

// Each function gets the sender and the body still as bytes; it parses the body and sends the
// answer itself.
const std::map<Rooms::Opcode, Rooms::Handler> Rooms::handlers = {
    {Opcode::HeartbeatRequest, &Rooms::Heartbeat},
    {Opcode::SetUserRequest, &Rooms::SetUser},
    {Opcode::ChatRequest, &Rooms::Chat},
    {Opcode::RoomJoinRequest, &Rooms::Join},
    {Opcode::RoomLeaveRequest, &Rooms::Leave},
    {Opcode::RoomRestoreRequest, &Rooms::Restore},
    {Opcode::RoomVehicleRideRequest, &Rooms::RideVehicle},
    {Opcode::RoomMusicPlayRequest, &Rooms::PlayMusic},
    {Opcode::RoomGiftsSendRequest, &Rooms::SendGift},
    {Opcode::SyncRequest, &Rooms::Sync},
    {Opcode::TeamJoinRequest, &Rooms::JoinTeam},
    {Opcode::TeamLeaveRequest, &Rooms::LeaveTeam},
    {Opcode::Team2RoomRequest, &Rooms::TravelWithTeam},
    {Opcode::TeamBackRequest, &Rooms::ComeBackToTeam},
    {Opcode::TeamSwitchSceneRequest, &Rooms::SwitchTeamScene},
    {Opcode::TeamTransferMasterRequest, &Rooms::TransferTeam},
};

template <class M>
static void Merge(M& into, const M& values) {
    // New values replace old ones under the same key, and all other keys stay. Nothing is ever
    // removed this way.
    for (const auto& [key, value] : values.Values)
        into.Values[key] = value;
}

void Rooms::Heartbeat(User& user, const std::string&) {
    Protos::HeartbeatResponse response;
    response.NowTime = Now();
    Send(user, Opcode::HeartbeatResponse, response);
}

// -- What people share -------------------------------------------------------------------------------

// Takes out what the user may not share. True when there was any.
template <class M>
static bool Censor(M& values, const std::string& userId, const std::string& roomId,
                   Protos::SyncMap map) {
    // The map is emptied first and gets back only what passes, so a value that isn't checked can't
    // stay in it.
    auto all = std::exchange(values.Values, {});
    for (const auto& [key, value] : all)
        if (MayShare(userId, roomId, map, key, value))
            values.Values[key] = value;
        else
            Log::Warning(Format("{0} may not share \"{1}\" in {2}", userId, key, roomId));
    // Callers use this as the result's code: 1 when something was taken out, 0 otherwise. What is
    // left is still shared.
    return values.Values.size() < all.size();
}

// Ext is a message of its own, packed into a string. It has to be unpacked, merged and packed
// again; adding the strings would not replace values by key.
void Rooms::MergeExt(Protos::UserInfo& into, const std::string& ext) {
    auto known = Parse<Protos::UserInfoExt>(into.Ext);
    Merge(known, Parse<Protos::UserInfoExt>(ext));
    into.Ext = known.Serialize();
}

void Rooms::SetUser(User& user, const std::string& body) {
    auto request = Parse<Protos::SetUserRequest>(body);
    auto ext = Parse<Protos::UserInfoExt>(request.UserInfo.Make().Ext);
    std::string room = user.room ? user.room->info.RoomId : "";
    Protos::SetUserResponse response;
    response.Result.Make().Code = Censor(ext, user.id, room, Protos::SyncMap::User);
    if (!ext.Values.empty()) {
        // The push is built anew from the sender's id and the values that passed. Whatever else
        // the request says about the user doesn't reach the others.
        Protos::SetUserPush push;
        push.UserId = user.id;
        push.UserInfo.Make().UserId = user.id;
        push.UserInfo->Ext = ext.Serialize();
        MergeExt(user.info, push.UserInfo->Ext);
        SendToOthers(user, Opcode::SetUserPush, push);
        // A game sees the values one by one, after the user's own info has them.
        if (user.room && user.room->game)
            for (const auto& [key, value] : ext.Values)
                user.room->game->See(user.id, key, value);
    }
    Send(user, Opcode::SetUserResponse, response);
}

// Seat 0 is the driver's.
static bool Drives(const Protos::VehicleInfo& vehicle, const std::string& userId) {
    return std::ranges::any_of(vehicle.Passengers, [&](const auto& passenger) {
        return passenger.UserId == userId && passenger.Sit == 0;
    });
}

// Its owner, and who sits in it.
static bool MayClear(const Protos::RoomInfo& room, const std::string& userId,
                     const std::string& vehicleId) {
    // The owner is known by the vehicle's id alone, so this holds even if the vehicle isn't in the
    // list. Any passenger will do, not just the driver.
    return vehicleId == "Vheicle_" + userId ||
           std::ranges::any_of(room.Vehicles, [&](const auto& vehicle) {
               return vehicle.VehicleId == vehicleId &&
                      std::ranges::any_of(vehicle.Passengers, [&](const auto& passenger) {
                          return passenger.UserId == userId;
                      });
           });
}

// One entry for the room's state, if it has values, and one for each value of the user: with three
// of those that makes four. UserState has to be there, as Sync sees to. Action and Step aren't
// carried over.
static Protos::SyncPushByLockstep OneByOne(const Protos::SyncPush& push) {
    Protos::SyncPushByLockstep all;
    if (push.RoomState && !push.RoomState->Values.empty())
        all.Values.emplace_back().RoomState = push.RoomState;
    for (const auto& [key, value] : push.UserState->Values)
        all.Values.emplace_back().UserState.Make().Values[key] = value;
    return all;
}

void Rooms::Sync(User& user, const std::string& body) {
    if (!user.room)
        return;
    auto request = Parse<Protos::SyncRequest>(body);
    // Make creates the part if the request has none, so the lines below can use it without a
    // check.
    const std::string* cleared = request.UserState.Make().Values.Get("VehicleUserClear");
    if (cleared && !MayClear(user.room->info, user.id, *cleared))
        request.UserState->Values.erase("VehicleUserClear");
    auto& vehicles = user.room->info.Vehicles;
    // An empty vehicle goes back to where it belongs.
    std::erase_if(vehicles, [&](const auto& vehicle) {
        // It is looked up again because the key may just have been erased, and then the pointer
        // from above is no longer valid.
        const std::string* gone = request.UserState->Values.Get("VehicleUserClear");
        // Ride leaves UserId empty for vehicles that belong to the scene. Only those leave the
        // list here, and Ride adds them again when somebody boards; one with an owner stays.
        return gone && vehicle.VehicleId == *gone && vehicle.UserId.empty();
    });
    // Where a vehicle is comes under its id, and only its driver tells that. What a passenger
    // sends about it is dropped without a word: this runs before Censor, so it doesn't count for
    // the result's code.
    for (const auto& vehicle : vehicles)
        if (!Drives(vehicle, user.id))
            request.UserState->Values.erase(vehicle.VehicleId);
    Protos::SyncResponse response;
    response.Result.Make().Code = Censor(request.UserState.Make(), user.id, user.room->info.RoomId,
                                         Protos::SyncMap::UserState);
    // This has to follow Censor, as these values stay with the user. LeaveVehicles later reads
    // from here where a vehicle was.
    Merge(user.state, *request.UserState);
    if (const std::string* said = request.UserState->Values.Get("ChatContent");
        said && user.IsVisitor())
        Reactions::To(Reactions::Words,
                      {.by = user.id, .about = Parse<Protos::UserChat>(*said).Content});
    Protos::StepState& roomState = *user.room->info.State;
    Merge(roomState, request.RoomState.Make());
    // The count goes up with each request, even if nothing in it is passed on. The answer and the
    // push carry the same number.
    response.Step = ++roomState.Step;
    // If nothing is left, the others hear nothing, but the sender still gets an answer below.
    if (!request.UserState->Values.empty() || !request.RoomState->Values.empty()) {
        Protos::SyncPush push;
        push.UserState = request.UserState;
        push.RoomState = request.RoomState;
        push.Action = request.Action;
        push.Step = response.Step;
        if (Manners::AreStrange())
            SendToOthers(user, Opcode::SyncPushByLockstep, OneByOne(push));
        else
            SendToOthers(user, Opcode::SyncPush, push);
    }
    Send(user, Opcode::SyncResponse, response);
}

// Private messages come under the same id.
void Rooms::Chat(User& user, const std::string& body) {
    enum Channel { World, Team, Private };
    Protos::MsgPush push;
    push.Msg = Parse<Protos::Msg>(body);
    // Overwrites whatever id the client has put there.
    push.Msg->Sender.Make().UserId = user.id;
    const std::string &target = push.Msg->Target, &content = push.Msg->Content;
    if (push.Msg->MType == Private) {
        // The content of a private message is Json that names its author, who must be the sender.
        // Text that can't be parsed gives an empty document, so the names don't match and the
        // message is dropped. So it is when the reader is unknown or has blocked the sender; the
        // sender isn't told.
        auto author = Json::Parse(content).value_or(Json())["data"]["master"]["user_id"];
        auto reader = Accounts::ById(target);
        if (author == user.id && reader && !reader->blocks.Contains(user.id))
            Send(target, Opcode::MsgPush, push);
    } else if (!MaySay(user.id, content)) {
        Log::Warning(user.id + " speaks for somebody else");
    } else if (push.Msg->MType == World) {
        // This goes to everybody, the sender included.
        for (auto& [id, other] : users_)
            Send(other, Opcode::MsgPush, push);
    } else if (auto* team = TeamOf(user.id); team && ToText(team->TeamId) == target) {
        // Only reached if the target is the sender's own team; a line for another one is dropped.
        SendToTeam(*team, Opcode::MsgPush, push);
    }
}

void Rooms::PlayMusic(User& user, const std::string& body) {
    Protos::RoomMusicPlayPush push;
    push.UserId = user.id;
    push.MusicID = Parse<Protos::RoomMusicPlayRequest>(body).MusicID;
    SendToOthers(user, Opcode::RoomMusicPlayPush, push);
}

void Rooms::SendGift(User& user, const std::string& body) {
    auto request = Parse<Protos::RoomGiftsSendRequest>(body);
    Protos::RoomGiftsSendPush push;
    push.SendUser = request.SendUser;
    push.GiftsId = request.GiftsId;
    // The bar belongs to the test: without it user 100 could pass for 1002, as "1002|" starts with
    // 100, too.
    if (push.SendUser.starts_with(user.id + "|"))
        SendToOthers(user, Opcode::RoomGiftsSendPush, push);
}

// -- Coming and going --------------------------------------------------------------------------------

constexpr char NameEnd = '~'; // of the room's id, in a name that a strange server gives

// "12~3" gives "12". A name without the mark comes back whole, since find then gives npos.
static std::string RoomNamed(const std::string& name) { return name.substr(0, name.find(NameEnd)); }

std::string Rooms::NewName(const std::string& roomId) {
    // With the number a room can have several gatherings at once, each under its own name.
    // Otherwise the name is the room's id, and there is one.
    return Manners::AreStrange() ? roomId + NameEnd + ToText(++newestName_) : roomId;
}
void Rooms::Rename(Gathering& room) {
    // Taking the entry out and putting it back under a new key leaves the gathering where it is in
    // memory, so pointers to it, such as user.room, stay valid.
    auto entry = rooms_.extract(room.name);
    entry.key() = room.name = NewName(room.info.RoomId);
    rooms_.insert(std::move(entry));
}

bool Rooms::IsFull(const Gathering& there, const User& newcomer) {
    auto room = World::FindRoom(there.info.RoomId);
    // A room that the world doesn't know takes 50.
    const std::size_t limit = room ? room->people_num_limit : 50;
    auto needsPlace = [&](const User* other) { // where a game is played robots give way
        return !other->isResident && !(other->isBot && there.game);
    };
    // Who needs no place is never kept out, however many are there. For others a limit of 50 is
    // reached when 50 who need a place are inside.
    return needsPlace(&newcomer) &&
           std::size_t(std::ranges::count_if(there.users, needsPlace)) >= limit;
}

// First comes the gathering where the user already is, then the one with exactly that name, even
// if it is full; WhyNotIn refuses it then. Last comes any other of the same room that has a game
// or a free place. Without one, Join opens a new gathering.
Rooms::Gathering* Rooms::FindGathering(const std::string& asked, const User& user) {
    const std::string roomId = RoomNamed(asked);
    if (user.room && user.room->info.RoomId == roomId)
        return user.room;
    if (auto found = rooms_.find(asked); found != rooms_.end())
        return &found->second;
    for (auto& [name, there] : rooms_)
        if (there.info.RoomId == roomId && (there.game || !IsFull(there, user)))
            return &there;
    return nullptr;
}

// An empty text means that they may come in. The order counts: a closed room and having been sent
// out hold even for those who are still inside.
std::string Rooms::WhyNotIn(const User& user, const std::string& roomId,
                            const Gathering* there) const {
    auto room = World::FindRoom(roomId);
    if (room && room->IsClosedTo(user.id))
        return "This room is closed";
    if (room && room->KeepsOut(user.id)) // they may have been sent out while their link was lost
        return "You were sent out of this room";
    // Who is inside already comes back after a lost link and mustn't be refused because the room
    // is full, as they are counted there themselves.
    if (there && user.room == there)
        return "";
    // Robots can join a gathering but not open one, and the limit below isn't asked for them.
    if (user.isBot)
        return there ? "" : "Robots come with somebody";
    // The game has a say only while a visitor is in there.
    if (there && there->game && !user.isResident &&
        std::ranges::any_of(there->users, &User::IsVisitor))
        if (std::string why = there->game->WhyNotIn(user.id); !why.empty())
            return why;
    return there && IsFull(*there, user) ? "This room is full" : "";
}

void Rooms::Join(User& user, const std::string& body) {
    auto request = Parse<Protos::RoomJoinRequest>(body);
    Protos::RoomJoinResponse response;
    const std::string roomId = RoomNamed(request.RoomId);
    Gathering* there = FindGathering(request.RoomId, user);
    response.Result.Make().Msg = WhyNotIn(user, roomId, there);
    response.Result->Code = !response.Result->Msg.empty();
    if (response.Result->Code == 0) {
        if (!there || user.room != there) { // otherwise they are back after a lost link
            // The name is copied, and the gathering is looked up by it again below, so nothing
            // depends on the pointer once LeaveRoom has run.
            const std::string name = there ? there->name : NewName(roomId);
            LeaveRoom(user);
            // Creates the gathering if there is none under that name.
            Gathering& room = rooms_[name];
            room.name = name;
            room.info.RoomId = roomId;
            room.info.RoomType = request.RoomType;
            room.info.SceneId = request.SceneId;
            room.info.State.Make();
            EndDeserted(room); // the last people may have left a moment ago
            // A game that is still going on is kept, and the newcomer enters it.
            if (!room.game)
                room.game = Game::In(request.RoomId);
            EnterRoom(user, room);
            if (room.game && !user.isResident)
                room.game->Enter(user.id);
        } else if (!there->game && std::ranges::count_if(there->users, &User::IsVisitor) == 1) {
            // Only with a single visitor and no game: with others there the name has to stay.
            // Unless the server is a strange one, the new name is the same as the old.
            Rename(*there);
        }
        response.RoomInfo = Snapshot(user);
    }
    if (Manners::AreStrange()) { // no result: that there is a room means yes
        constexpr int hint = 77;
        // So a refusal has neither a result nor a room, and the reason in Msg is lost.
        response.Result = {};
        if (response.RoomInfo)
            response.Result.Make().Code = hint;
    }
    Send(user, Opcode::RoomJoinResponse, response);
}

void Rooms::Leave(User& user, const std::string& body) {
    LeaveRoom(user);
    // A team outlasts the room: the user stays in it unless the request says otherwise.
    if (Parse<Protos::RoomLeaveRequest>(body).LeaveTeam)
        TakeFromTeam(user.id);
    Protos::RoomLeaveResponse response;
    response.Result.Make();
    Send(user, Opcode::RoomLeaveResponse, response);
}

void Rooms::Restore(User& user, const std::string&) {
    const Trouble trouble = Trouble::Meets("rooms/RoomRestoreRequest");
    Protos::RoomRestoreResponse response;
    response.Result.Make().Code = engine::ToInt(trouble.refuse, !user.room);
    if (response.Result->Code == 0)
        response.RoomInfo = Snapshot(user);
    else
        response.Result->Msg = "The game is over";
    // A lost answer is not sent at all. The others go by the user's id, as they may be delayed.
    if (!trouble.loses)
        Send(user.id, Opcode::RoomRestoreResponse, response, trouble.delay);
}

// -- Vehicles ----------------------------------------------------------------------------------------

static auto FindVehicle(std::vector<Protos::VehicleInfo>& vehicles, const std::string& id) {
    return std::ranges::find_if(vehicles, [&](const auto& v) { return v.VehicleId == id; });
}

// False: they may not.
static bool Ride(std::vector<Protos::VehicleInfo>& vehicles, const std::string& userId,
                 Protos::RoomVehicleRideRequest& request) {
    enum Action { Create, Board, GetOff, Remove };
    const std::uint32_t what = request.Ready;
    const bool isOwn = request.VehicleId == "Vheicle_" + userId;
    const bool isOfScene = !request.VehicleId.starts_with("Vheicle_");
    // Only the owner can bring a vehicle or take it away.
    if ((what == Create || what == Remove) && !isOwn)
        return false;
    auto vehicle = FindVehicle(vehicles, request.VehicleId);
    if (vehicle == vehicles.end()) {
        // The vehicle isn't in the list. The owner may create it, and boarding adds one of the
        // scene. Boarding somebody's vehicle that is gone fails, while getting off it or removing
        // it succeeds, as there is nothing left to do.
        if (what != Create && !(what == Board && isOfScene))
            return what != Board;
        vehicle = vehicles.emplace(vehicles.end());
        vehicle->VehicleId = request.VehicleId;
        vehicle->UserId = isOwn ? userId : "";
    }
    auto& seated = vehicle->Passengers;
    auto isTaken = [&](const auto& passenger) {
        // The user's own seat doesn't count as taken, so asking for it twice does no harm.
        return passenger.Sit == request.Sit && passenger.UserId != userId;
    };
    if (what == Board && std::ranges::any_of(seated, isTaken))
        return false;
    // This must come before the user is taken off the seat, or Drives would no longer find them.
    // Data is otherwise set only while nobody sits in the vehicle, so a second passenger can't
    // change it.
    if (what == GetOff && Drives(*vehicle, userId))
        vehicle->Data["VehicleTran"] = request.Data["VehicleTran"]; // where it was left
    else if (what != GetOff && seated.empty())
        vehicle->Data = request.Data;
    // Boarding does this as well: who changes seats gives up the old one and never has two.
    std::erase_if(seated, [&](const auto& passenger) { return passenger.UserId == userId; });
    if (what == Board) {
        seated.emplace_back().UserId = userId;
        seated.back().Sit = request.Sit;
    }
    // Last, because the iterator and seated are no longer valid after it.
    if (what == Remove)
        vehicles.erase(vehicle);
    return true;
}

void Rooms::RideVehicle(User& user, const std::string& body) {
    auto request = Parse<Protos::RoomVehicleRideRequest>(body);
    // Without a room it counts as refused. Ride changes the list itself, so the pushes below tell
    // of what has already happened.
    const bool isDone = user.room && Ride(user.room->info.Vehicles, user.id, request);
    Protos::RoomVehicleRideResponse response;
    response.VehicleId = request.VehicleId;
    response.Result.Make().Code = !isDone;
    Protos::RoomVehicleRidePush push;
    push.VehicleId = request.VehicleId;
    push.Data = request.Data;
    push.UserId = user.id;
    push.Sit = request.Sit;
    push.Ready = request.Ready;
    // Here the sender gets the push as well, and before the answer.
    if (isDone && Manners::AreStrange())
        Send(user, Opcode::RoomVehicleRidePush, push);
    Send(user, Opcode::RoomVehicleRideResponse, response);
    if (isDone)
        SendToOthers(user, Opcode::RoomVehicleRidePush, push);
}

void Rooms::LeaveVehicles(User& user) {
    auto& vehicles = user.room->info.Vehicles;
    for (auto& vehicle : vehicles) {
        // The last place that Sync has kept under the vehicle's id. It counts only if the user
        // drives, and has to be read before they are taken off the seat.
        const std::string* place = user.state.Values.Get(vehicle.VehicleId);
        if (place && Drives(vehicle, user.id))
            vehicle.Data["VehicleTran"] = *place;
        std::erase_if(vehicle.Passengers, [&](const auto& p) { return p.UserId == user.id; });
    }
    // The user's own vehicles go with them, even if others still sit inside. user.room must still
    // be set when this runs.
    std::erase_if(vehicles, [&](const auto& vehicle) { return vehicle.UserId == user.id; });
}
