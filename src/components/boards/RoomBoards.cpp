#include "components/boards/RoomBoards.h"

#include "components/framework/SceneElement.h"
#include "components/screens/ScreenReceiveData.h"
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
    Watcher::On(ScreenReceiveData::OthersChose, {this, &RoomBoards::OnOthers});
    Watcher::On("TakeRideReconnect", {this, &RoomBoards::OnLinkLost});
}
void RoomBoards::Destroyed() {
    Watcher::Off(RoomEvents::BoardShared, {this, &RoomBoards::OnOwn});
    Watcher::Off(ScreenReceiveData::OthersChose, {this, &RoomBoards::OnOthers});
    Watcher::Off("TakeRideReconnect", {this, &RoomBoards::OnLinkLost});
    Singleton::Destroyed();
}

namespace {

constexpr std::string_view Film = "PushRoomVideo";

struct Origin {
    std::string guid, userId;
};
template <class Message>
Origin OriginOf(const std::string& bytes) {
    auto message = Message::Parse(bytes).value_or(Message());
    return {message.Guid, message.Userid};
}
// Without a guid for what is on no board.
Origin OriginOf(std::string_view key, const std::string& bytes) {
    if (key.starts_with("WriteCharClient"))
        return OriginOf<Protos::WriteCharClient>(bytes);
    if (key.starts_with("DrawPointClient"))
        return OriginOf<Protos::DrawPointClient>(bytes);
    if (key.starts_with(Film))
        return {Protos::PushRoomVideo::Parse(bytes).value_or(Protos::PushRoomVideo()).Guid, ""};
    return {};
}

// For Networker.
std::string StateOf(const std::string& guid) { return "board " + guid; }
bool IsSaid(const std::string& guid) { return Networker::GetInstance()->IsSaid(StateOf(guid)); }

} // namespace

RoomBoards::Content* RoomBoards::Keep(const std::string& key, const std::string& bytes) {
    constexpr std::size_t MostBoards = 1000;
    std::string guid = OriginOf(key, bytes).guid;
    if (guid.empty() || (boards_.size() >= MostBoards && !boards_.contains(guid)))
        return nullptr;
    Content& board = boards_[guid];
    if (board.bytes == bytes)
        return nullptr;
    board.key = key.substr(0, key.find('_'));
    board.bytes = bytes;
    return &board;
}
void RoomBoards::Show(const std::string& guid) const {
    if (const Content* board = SceneElement::Find(guid) ? boards_.Get(guid) : nullptr)
        SharedKeys::Tell(board->key, board->bytes, {"", true});
}

// The room knows the last state of each board; of older clients only the people tell, each of one board.
void RoomBoards::RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool) {
    std::map<std::string, std::pair<std::string, std::string>> latest;
    std::set<std::string> inRoom;
    auto take = [&](const Map<std::string, std::string>& values) {
        for (const auto& [key, bytes] : values) {
            auto [guid, userId] = OriginOf(key, bytes);
            inRoom.insert(guid);
            const Content* known = boards_.Get(guid);
            bool isOutdated = known && known->isOwn && (known->isNewest || userId == OwnId());
            if (!guid.empty() && !isOutdated)
                latest[guid] = {key, bytes};
        }
    };
    for (const auto& user : room->Users)
        if (user.UserState)
            take(user.UserState->Values);
    if (room->State)
        take(room->State->Values);
    for (const auto& [guid, content] : latest)
        if (Keep(content.first, content.second))
            Show(guid);
    for (const auto& [guid, board] : boards_)
        if (board.isOwn && !inRoom.contains(guid) && IsSaid(guid))
            TellAgain(board);
}

// The room was empty for a while, and has begun anew. Films name no user: they would start again for those who are there.
void RoomBoards::TellAgain(const Content& board) {
    if (OriginOf(board.key, board.bytes).userId == OwnId())
        Sharing::PushText(board.key, board.bytes);
    TellRoom(board);
}

// It goes out again after the question for the room: the answer doesn't have it yet.
void RoomBoards::OnLinkLost() {
    for (auto& [guid, board] : boards_)
        board.isNewest = board.isOwn && !IsSaid(guid);
}

// -- What comes onto them --------------------------------------------------------------------------------------------

void RoomBoards::TellRoom(const Content& board) {
    Protos::SyncRequest request;
    const std::string guid = OriginOf(board.key, board.bytes).guid;
    request.RoomState.Make().Values[board.key + "_" + guid] = board.bytes;
    Networker::GetInstance()->SendSurely({Network::Opcode::SyncRequest, request}, StateOf(guid));
}

void RoomBoards::OnOwn(const std::string& key, const std::string& bytes) {
    if (Content* board = Keep(key, bytes)) {
        board->isOwn = true;
        board->isNewest = true;
        TellRoom(*board);
    }
}

bool RoomBoards::ComesTooLate(const std::string& guid) const {
    const Content* board = boards_.Get(guid);
    return board && board->isOwn && !IsSaid(guid);
}

// Not everybody may choose films: OthersChose tells of those that play.
void RoomBoards::SyncPush(const Protos::SyncPush& push) {
    if (push.UserState)
        for (const auto& [key, bytes] : push.UserState->Values)
            if (!key.starts_with(Film) && !ComesTooLate(OriginOf(key, bytes).guid))
                OnOthers(key, bytes);
}

// Older clients don't tell the room, which would keep the user's own for ever.
void RoomBoards::OnOthers(const std::string& key, const std::string& bytes) {
    Content* board = Keep(key, bytes);
    if (board && std::exchange(board->isOwn, false))
        TellRoom(*board);
}

void RoomBoards::OnPlaced(SceneElement& element) { GetInstance()->Show(element.guid); }
