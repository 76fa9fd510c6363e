// RoomBoards: what stands on the boards of the room: texts, drawings, coloured pictures, which films its screens play, which
// effects somebody has switched on, which boats and wheels they have sent off, and where they left what they rode. Whoever
// comes later sees it, also when its author has left or has done another board since. For that, whoever puts something on a
// board also puts it into the state of the room.
#pragma once

#include "core/Singleton.h"
#include "room/RoomService.h"

class SceneElement;

class RoomBoards final : public Singleton<RoomBoards>, public RoomService {
    DESCRIBED(RoomBoards)

    // Whether what somebody else puts on that board now counts no more. Two people may write at the same time: what comes
    // in while the user's own is still on its way was at the server before it.
    bool ComesTooLate(std::string_view key, const std::string& guid) const;
    static void OnPlaced(SceneElement& element); // a board may come to stand after its text

    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;
    void SyncPush(const Protos::SyncPush& push) override;
    void RoomLevel() override { boards_.clear(); }

protected:
    void Created() override;

private:
    struct Content {
        std::string key, bytes; // as they are shared; see SharedKeys
        bool isOwn = false;     // the user told the room
        bool isNewest = false;  // not sent yet: it may reach the room after the question for it
    };
    Content* Keep(const std::string& key, const std::string& bytes); // none: nothing new
    void Show(const std::string& name) const;
    void OnOwn(const std::string& key, const std::string& bytes);    // the user's
    void OnOthers(const std::string& key, const std::string& bytes); // which shows by itself
    static void TellRoom(const Content& board);
    static void TellAgain(const Content& board);
    void OnLinkLost();

    Map<std::string, Content> boards_; // by their names in the state of the room
};
