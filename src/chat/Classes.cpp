/*
 * Registers the chat's types with the engine and offers two sources for RoomService. The sources
 * are functions, not stored objects, so each call looks up the proxy or the panel as it is at that
 * moment. The includes bring in the full types, which the conversions to Ref<RoomService> depend
 * on.
 */
#include "chat/Classes.h"

#include "chat/heads/DDTMessage.h"
#include "chat/heads/VoiceMessage.h"
#include "chat/heads/VoiceUISet.h"
#include "chat/managers/HorizonMangeScroll.h"
#include "chat/managers/ManagerNameList.h"
#include "chat/messages/BannerAdvertisingBoard.h"
#include "chat/messages/ChatLines.h"
#include "chat/messages/MsgPushCommad.h"
#include "chat/panel/ChatCardItems.h"
#include "chat/panel/ChatColours.h"
#include "chat/panel/ChatFriends.h"
#include "chat/panel/ChatLoudspeaker.h"
#include "chat/panel/ChatMicrophone.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatMono.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "chat/panel/DanmuColorLockItem.h"
#include "chat/panel/ExpressionGridRect.h"
#include "chat/panel/TextChatItem.h"
#include "chat/presets/PresetEffect2.h"
#include "chat/presets/PresetPages.h"
#include "chat/presets/PresetScollView.h"
#include "chat/presets/VoicePresetEffect.h"

void RegisterChatClasses() {
    // A type added here needs its header among the includes above; the split into several calls
    // just groups the names.
    engine::RegisterTypes<VoiceUISet, VoiceMessage, DDTMessage, MsgPushCommad>();
    engine::RegisterTypes<TextSizeChange, TextChatItem2, TextChatItem3, BannerAdvertisingBoard>();
    engine::RegisterTypes<CommonChatSystemController, CommonChatSystemProxy,
                          CommonChatSystemDataModel, CommonChatSystemView, TextChatScrollList,
                          TextChatItem, CommonOnlineScrollList, CommonOnlineItem, CommonChatMono,
                          DanmuColorLockItem, ChatInviteItem, ChatGiftItem>();
    engine::RegisterTypes<ChatPeople, ChatMicrophone, ChatFriends, ChatColours, ChatLoudspeaker>();
    engine::RegisterTypes<ManagerNameList, VerctorMangerScroll, VerctorMangerItem,
                          HorizonMangeScroll>();
    engine::RegisterTypes<ExpressionGridItem, ExpressionGridRect, ExpressionGridTexts>();
    engine::RegisterTypes<PresetEffect2, PresetPages, PresetScollView, VoicePresetEffect>();
    CommonChatSystemView::Share();
    // The return type is spelled out because Get() hands back the proxy, and the source has to
    // yield the service it is used as.
    RoomService::Register([]() -> Ref<RoomService> { return CommonChatSystemProxy::Get(); });
    RoomService::Register([]() -> Ref<RoomService> {
        // Goes from the controller to its view and on to the people in it. Either of the first two
        // may be null, and then the source yields null: a controller without a view gives no
        // panel, and so no service.
        auto chat = CommonChatSystemController::GetInstance();
        auto panel = chat ? chat->commonChatSystemView : nullptr;
        return panel ? panel->people : nullptr;
    });
}
