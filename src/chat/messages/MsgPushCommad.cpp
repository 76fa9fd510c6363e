#include "chat/messages/MsgPushCommad.h"

#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "social/messages/ChatController.h"

DESCRIBE(MsgPushCommad, ICommads)

void MsgPushCommad::Handle(const Protos::MsgPush& push) {
    enum Channel { World, Team, Personal };
    if (!push.Msg)
        return;
    if (push.Msg->MType == Personal)
        return ChatController::GetInstance()->MsgPushCommad(push.Msg->Content);
    if (push.Msg->MType == World)
        if (auto panel = CommonChatSystemController::GetInstance()->commonChatSystemView)
            panel->PushWorldMsg(push.Msg->Content);
}
