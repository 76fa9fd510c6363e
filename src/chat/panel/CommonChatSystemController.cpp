/*
 * Opens a room's chat panel, replaces it and lets other code reach it. The opening message brings
 * the page, the settings and the room; its handler closes the former panel, prepares the voice,
 * pushes the new view and only then fills it. Calls that reach into the panel do nothing while
 * there is none.
 */
#include "chat/panel/CommonChatSystemController.h"

#include "chat/panel/ChatMicrophone.h"
#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/panel/CommonOnlineScrollList.h"
#include "chat/voice/PersonalChatVoice.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(CommonChatSystemController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void CommonChatSystemController::Init() {
    BaseController::Init();
    // Until this is set, Microphone gives null and MakeRoomFor does nothing.
    instance = this;
    BindMsg(GameCustomEvent::CommonChatSystemView,
            {this, &CommonChatSystemController::OnOpenZLDynamicVIEW});
    BindMsg(GameCustomEvent::OlnyShowTalk, {this, &CommonChatSystemController::OlnyShowTalk});
}

void CommonChatSystemController::OnOpenZLDynamicVIEW(const Any& opening) {
    const auto [page, settings, room] = opening.As<Opening>();
    if (commonChatSystemView)
        UIManager::Inst()->CloseView(commonChatSystemView);
    auto voice = PersonalChatVoice::Instance();
    voice->UpVoicetimeReset();
    // True for a place without a room or with a room that has no id. It is set before the view is
    // pushed, and decides below whether the list of people goes without a voice kind.
    voice->IsUpperWheat = !room || room->room_id.empty();

    auto view = UIManager::Inst()->PushView(EnumUIView::CommonChatSystemView);
    // Without a view of this type the panel counts as absent, and the settings and the page stay
    // untouched.
    commonChatSystemView = view.As<CommonChatSystemView>();
    if (!commonChatSystemView)
        return;
    commonChatSystemView->ReceiveRoomData(settings);
    if (voice->IsUpperWheat) {
        voice->ChangeMuteStaus(false, {});
        commonChatSystemView->people->SetListKind(VoiceHouseTyple::None);
    }
    if (page)
        page->AddChildView(view);
}

Ref<ChatMicrophone> CommonChatSystemController::Microphone() {
    return instance && instance->commonChatSystemView ? instance->commonChatSystemView->microphone
                                                      : nullptr;
}

void CommonChatSystemController::JoinVoice() {
    constexpr int FromRoom = 2;
    // Looks the microphone up when the answer comes, since the panel may have been closed or
    // replaced meanwhile.
    auto joined = [](bool) { // also when the room has no voices
        if (auto microphone = Microphone())
            microphone->VoiceJionSure();
    };
    auto room = RoomSync::GetInstance();
    ChatVoiceSystem::ChangeSDKFun(room->IsInRoom() ? std::string(room->sceneId) : "", FromRoom,
                                  true, Callback<bool>(joined));
}

void CommonChatSystemController::OlnyShowTalk() {
    if (commonChatSystemView)
        commonChatSystemView->OlnyShowTalk();
}
void CommonChatSystemController::ComeToFront() {
    if (commonChatSystemView)
        commonChatSystemView->ParentHolder()->SetLastSibling();
}
void CommonChatSystemController::MakeRoomFor(EnumUIView controls) {
    if (instance && instance->commonChatSystemView)
        instance->commonChatSystemView->MakeRoomFor(controls);
}
