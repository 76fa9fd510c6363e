#include "components/boards/RoomBoards.h"

#include "components/framework/SceneElement.h"
#include "core/events/Watcher.h"
#include "net/socket/Networker.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/SharedKeys.h"
#include "server/commands/Sharing.h"

#include <set>

DESCRIBE(RoomBoards, Singleton<RoomBoards>)

void RoomBoards::Created() {
    Singleton::Created();
    Watcher::On(RoomEvents::BoardShared, {this, &RoomBoards::OnOwn});
    Watcher::On(RoomEvents::OthersChose, {this, &RoomBoards::OnOthers});
    Watcher::On("TakeRideReconnect", {this, &RoomBoards::OnLinkLost});
}

namespace {

constexpr std::string_view Film = "PushRoomVideo", Effect = "EffectRoomSync",
                           Underway = "TweenUnderway", Parked = "RideParked";
constexpr std::string_view Kinds[] = {
    "WriteCharClient", "DrawPointClient", Film, Effect, Underway, Parked};

struct Origin {
    std::string guid, userId;
};
template <class Message>
Origin OriginOf(const std::string& bytes) {
    auto message = Message::Parse(bytes).value_or(Message());
    return {message.Guid, message.Userid};
}
// The guid is empty for what is on no board.
Origin OriginOf(std::string_view key, const std::string& bytes) {
    if (key.starts_with("WriteCharClient"))
        return OriginOf<Protos::WriteCharClient>(bytes);
    if (key.starts_with("DrawPointClient"))
        return OriginOf<Protos::DrawPointClient>(bytes);
    if (key.starts_with(Film))
        return {Protos::PushRoomVideo::Parse(bytes).value_or(Protos::PushRoomVideo()).Guid, ""};
    if (key.starts_with(Effect))
        return {Protos::EffectRoomSync::Parse(bytes).value_or(Protos::EffectRoomSync()).Guid, ""};
    if (key.starts_with(Underway))
        return {bytes.substr(0, bytes.find('|')), ""};
    if (key.starts_with(Parked))
        return OriginOf<Protos::TakeRideSync>(bytes);
    return {};
}

// The board's name in the state of the room. It has the kind, as a thing may be a screen and have an effect, too.
std::string NameOf(std::string_view key, const std::string& guid) {
    return guid.empty() ? "" : Format("{0}_{1}", key.substr(0, key.find('_')), guid);
}

// The same for Networker.
std::string StateOf(const std::string& name) { return "board " + name; }
bool IsSaid(const std::string& name) { return Networker::GetInstance()->IsSaid(StateOf(name)); }

} // namespace

RoomBoards::Content* RoomBoards::Keep(const std::string& key, const std::string& bytes) {
    constexpr std::size_t MostBoards = 1000;
    const std::string name = NameOf(key, OriginOf(key, bytes).guid);
    if (name.empty() || (boards_.size() >= MostBoards && !boards_.contains(name)))
        return nullptr;
    Content& board = boards_[name];
    if (board.bytes == bytes)
        return nullptr;
    board.key = key.substr(0, key.find('_'));
    board.bytes = bytes;
    return &board;
}
void RoomBoards::Show(const std::string& name) const {
    const Content* board = boards_.Get(name);
    if (board && SceneElement::Find(OriginOf(board->key, board->bytes).guid))
        SharedKeys::Tell(board->key, board->bytes, {"", true});
}

// The room knows the last state of each board. Older clients don't tell it: theirs comes from the people, one board of
// each.
void RoomBoards::RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool) {
    std::map<std::string, std::pair<std::string, std::string>> latest;
    std::set<std::string> inRoom;
    auto take = [&](const Map<std::string, std::string>& values) {
        for (const auto& [key, bytes] : values) {
            auto [guid, userId] = OriginOf(key, bytes);
            const std::string name = NameOf(key, guid);
            inRoom.insert(name);
            const Content* known = boards_.Get(name);
            bool isOutdated = known && known->isOwn && (known->isNewest || userId == OwnId());
            if (!name.empty() && !isOutdated)
                latest[name] = {key, bytes};
        }
    };
    for (const auto& user : room->Users)
        if (user.UserState)
            take(user.UserState->Values);
    if (room->State)
        take(room->State->Values);
    for (const auto& [name, content] : latest)
        if (Keep(content.first, content.second))
            Show(name);
    for (const auto& [name, board] : boards_)
        if (board.isOwn && !inRoom.contains(name) && IsSaid(name))
            TellAgain(board);
}

// For a room that was empty for a while and has begun anew. Films name no user, and aren't shared again: they would
// start anew for those who are there.
void RoomBoards::TellAgain(const Content& board) {
    if (OriginOf(board.key, board.bytes).userId == OwnId())
        Sharing::PushText(board.key, board.bytes);
    TellRoom(board);
}

// What wasn't sent yet goes out after the room is asked for, so the room's answer is older.
void RoomBoards::OnLinkLost() {
    for (auto& [name, board] : boards_)
        board.isNewest = board.isOwn && !IsSaid(name);
}

// -- What comes onto them --------------------------------------------------------------------------------------------

void RoomBoards::TellRoom(const Content& board) {
    Protos::SyncRequest request;
    const std::string name = NameOf(board.key, OriginOf(board.key, board.bytes).guid);
    request.RoomState.Make().Values[name] = board.bytes;
    Networker::GetInstance()->SendSurely({Network::Opcode::SyncRequest, request}, StateOf(name));
}

void RoomBoards::OnOwn(const std::string& key, const std::string& bytes) {
    if (Content* board = Keep(key, bytes)) {
        board->isOwn = true;
        board->isNewest = true;
        TellRoom(*board);
    }
}

bool RoomBoards::ComesTooLate(std::string_view key, const std::string& guid) const {
    const std::string name = NameOf(key, guid);
    const Content* board = boards_.Get(name);
    return board && board->isOwn && !IsSaid(name);
}

// Without films, which not everybody may choose: OthersChose tells of those that play.
void RoomBoards::SyncPush(const Protos::SyncPush& push) {
    if (push.UserState)
        for (const auto& [key, bytes] : push.UserState->Values)
            if (!key.starts_with(Film) && !ComesTooLate(key, OriginOf(key, bytes).guid))
                OnOthers(key, bytes);
}

// Tells the room, too, since older clients don't: it would keep the user's own content for ever.
void RoomBoards::OnOthers(const std::string& key, const std::string& bytes) {
    Content* board = Keep(key, bytes);
    if (board && std::exchange(board->isOwn, false))
        TellRoom(*board);
}

void RoomBoards::OnPlaced(SceneElement& element) {
    for (std::string_view kind : Kinds)
        GetInstance()->Show(NameOf(kind, element.guid));
}
