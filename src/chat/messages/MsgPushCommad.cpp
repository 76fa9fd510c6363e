#include "chat/messages/MsgPushCommad.h"

#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "hub/team/PlayMateManager.h"
#include "social/messages/ChatController.h"

DESCRIBE(MsgPushCommad, ICommads)

void MsgPushCommad::Handle(const Protos::MsgPush& push) {
    enum Channel { World, Team, Personal };
    if (!push.Msg)
        return;
    const std::string content = push.Msg->Content;
    if (push.Msg->MType == World) {
        if (auto panel = CommonChatSystemController::GetInstance()->commonChatSystemView)
            panel->PushWorldMsg(content);
        PlayMateManager::GetInstance()->WorldChat(content);
        BannerAdvertisingBoard::ChatMsg(content);
    } else if (push.Msg->MType == Team) {
        PlayMateManager::GetInstance()->TeamChat(content);
    } else if (push.Msg->MType == Personal) {
        ChatController::GetInstance()->MsgPushCommad(content);
    }
}
