#include "chat/Classes.h"

#include "chat/RoomBlackList.h"
#include "chat/heads/VoiceMessage.h"
#include "chat/heads/VoiceUISet.h"
#include "chat/messages/ChatLines.h"
#include "chat/messages/MsgPushCommad.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "chat/panel/TextChatItem.h"

void RegisterChatClasses() {
    engine::RegisterTypes<RoomBlackList, VoiceUISet, VoiceMessage, MsgPushCommad>();
    engine::RegisterTypes<TextSizeChange, TextChatItem2, TextChatItem3>();
    engine::RegisterTypes<CommonChatSystemController, CommonChatSystemProxy,
                          CommonChatSystemDataModel, CommonChatSystemView, TextChatScrollList,
                          TextChatItem, CommonOnlineScrollList, CommonOnlineItem>();
    CommonChatSystemView::Share();
    RoomService::Register([]() -> Ref<RoomService> {
        auto chat = CommonChatSystemController::GetInstance();
        return chat ? chat->commonChatSystemView : nullptr;
    });
}
