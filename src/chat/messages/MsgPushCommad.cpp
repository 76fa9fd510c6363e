/*
 * Takes one pushed message, checks that a world or team line names the sender it came with, and
 * hands the content to whoever shows that channel. A world line goes to three places: the chat
 * panel if there is one, the team manager and the banner. A team line goes to the team manager,
 * and a private one to the chat controller together with its sender's id, since it skips the check
 * here.
 */
#include "chat/messages/MsgPushCommad.h"

#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/messages/WorldText.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "hub/team/PlayMateManager.h"
#include "social/messages/ChatController.h"

DESCRIBE(MsgPushCommad, ICommads)

enum Channel { World, Team, Personal };

// "" for the server's own.
static std::string SenderOf(const Protos::Msg& message) {
    // An id of "0" and a message without a sender both become "", which the check below lets pass.
    constexpr const char* nobody = "0";
    const std::string id = message.Sender ? std::string(message.Sender->UserId) : "";
    return id == nobody ? "" : id;
}

// Who writes into a line that it is somebody else's isn't believed.
static bool IsByItsSender(const Protos::Msg& message) {
    const std::string sender = SenderOf(message);
    if (sender.empty() || message.MType == Personal) // private ones are checked where they are read
        return true;
    auto line = WorldText::Read(message.Content);
    // A line that WorldText can't read fails here as well, so a malformed one with a sender is
    // dropped.
    return line && line->userId == sender;
}

void MsgPushCommad::Handle(const Protos::MsgPush& push) {
    if (!push.Msg)
        return;
    const std::string content = push.Msg->Content;
    if (!IsByItsSender(*push.Msg))
        return Log::Warning("somebody speaks for somebody else");
    if (push.Msg->MType == World) {
        if (auto panel = CommonChatSystemController::GetInstance()->commonChatSystemView)
            panel->PushWorldMsg(content);
        PlayMateManager::GetInstance()->WorldChat(content);
        BannerAdvertisingBoard::ChatMsg(content);
    } else if (push.Msg->MType == Team) {
        PlayMateManager::GetInstance()->TeamChat(content);
    } else if (push.Msg->MType == Personal) {
        if (auto chats = ChatController::GetInstance())
            chats->MsgPushCommad(content, SenderOf(*push.Msg));
    }
}
