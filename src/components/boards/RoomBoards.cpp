#include "components/boards/RoomBoards.h"

#include "components/framework/SceneElement.h"
#include "core/events/Watcher.h"
#include "net/socket/Networker.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/SharedKeys.h"
#include "server/commands/Sharing.h"

DESCRIBE(RoomBoards, Singleton<RoomBoards>)

void RoomBoards::Created() {
    Singleton::Created();
    Watcher::On(RoomEvents::BoardShared, {this, &RoomBoards::OnOwn});
}
void RoomBoards::Destroyed() {
    Watcher::Off(RoomEvents::BoardShared, {this, &RoomBoards::OnOwn});
    Singleton::Destroyed();
}

namespace {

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
    return {};
}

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
    auto take = [&](const Map<std::string, std::string>& values) {
        for (const auto& [key, bytes] : values) {
            auto [guid, userId] = OriginOf(key, bytes);
            const Content* known = boards_.Get(guid);
            bool isOutdated = known && known->isOwn && userId == OwnId(); // the link broke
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
}

// -- What comes onto them --------------------------------------------------------------------------------------------

void RoomBoards::TellRoom(const Content& board) {
    Protos::SyncRequest request;
    std::string key = board.key + "_" + OriginOf(board.key, board.bytes).guid;
    request.RoomState.Make().Values[key] = board.bytes;
    Networker::GetInstance()->SendSurely({Network::Opcode::SyncRequest, request});
}

void RoomBoards::OnOwn(const std::string& key, const std::string& bytes) {
    if (Content* board = Keep(key, bytes)) {
        board->isOwn = true;
        board->since = Clock::SinceStart();
        TellRoom(*board);
    }
}

bool RoomBoards::ComesTooLate(const std::string& guid) const {
    constexpr double Longest = 2; // what is on its way may be something else
    const Content* board = boards_.Get(guid);
    return board && board->isOwn && Clock::SinceStart() - board->since < Longest &&
           !Networker::GetInstance()->IsAllSaid();
}

// It shows by itself. Older clients don't tell the room, which would keep the user's own for ever.
void RoomBoards::SyncPush(const Protos::SyncPush& push) {
    if (!push.UserState)
        return;
    for (const auto& [key, bytes] : push.UserState->Values) {
        if (ComesTooLate(OriginOf(key, bytes).guid))
            continue;
        Content* board = Keep(key, bytes);
        if (board && std::exchange(board->isOwn, false))
            TellRoom(*board);
    }
}

void RoomBoards::OnPlaced(SceneElement& element) { GetInstance()->Show(element.guid); }
