#include "chat/messages/MsgPushCommad.h"

#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/messages/WorldText.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "hub/team/PlayMateManager.h"
#include "social/messages/ChatController.h"

DESCRIBE(MsgPushCommad, ICommads)

enum Channel { World, Team, Personal };

// Who writes into a text that it is somebody else's isn't believed. Notices of the server itself have no sender.
static bool IsByItsSender(const Protos::Msg& message) {
    const std::string sender = message.Sender ? std::string(message.Sender->UserId) : "";
    if (sender.empty())
        return true;
    if (message.MType == Personal)
        return Json::Parse(message.Content).value_or(Json())["data"]["master"]["user_id"] == sender;
    auto line = WorldText::Read(message.Content);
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
            chats->MsgPushCommad(content,
                                 push.Msg->Sender ? std::string(push.Msg->Sender->UserId) : "");
    }
}
