/*
 * Joins and leaves the scene's voice channel and carries loudness between the voice SDK, the page
 * and the room. OpenVoice and ShieldVoice note a wish, and Apply carries it out: at once while
 * joined, otherwise when the join answers. The user's own loudness is dispatched here and pushed
 * to the room as text; the others' text comes in through Register and leaves as the same message.
 */
#include "games/werewolf/staging/LRSVoiceCtr.h"

#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/werewolf/LRSmessages.h"
#include "proto/room.pb.h"
#include "room/RoomSync.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

DESCRIBE(LRSVoiceCtr, CSingletion<LRSVoiceCtr>)

static constexpr std::string_view LRSVioce = "lrsvoice"; // "1002:0.5"

void LRSVoiceCtr::Register() {
    SharedKeys::HearText(LRSVioce, [](const std::string& text, const SharedBy& by) {
        // The last colon parts id and loudness: "a:7:0.5" gives "a:7" and 0.5. The clamp keeps a
        // figure like 1.7 from leaving 0 to 1.
        auto colon = text.rfind(':'); // robots' ids have one, too
        if (!by.IsOver() && colon != std::string::npos)
            Watcher::Dispatch(LRSmessages::LRSyunyinvolume, text.substr(0, colon),
                              std::clamp(engine::ToFloat(text.substr(colon + 1)), 0.f, 1.f));
    });
}

// -- In and out ------------------------------------------------------------------------------------------------------

// The room's page joins them, too, on entering and after a lost link, and then nobody here hears how loud the user talks.
void LRSVoiceCtr::JoinVoice() {
    Log::Info("加入房间语音");
    const auto& sceneId = RoomSync::GetInstance()->sceneId;
    if (!sceneId.IsSet())
        return Log::Error("sceneid:不存在!!!");
    const auto& access = *ChatVoiceSystem::access;
    if (isinvoice && access.channelName == sceneId && !access.ispush)
        return;
    // A second join finds isinvoice set already, so the listener is not added twice.
    if (!std::exchange(isinvoice, true))
        Watcher::On(MessageTypes::voicevolumechange, {this, &LRSVoiceCtr::Voicevolume});
    // Until the new join answers, wishes are kept and not applied.
    isjoinvoiceok = false;
    constexpr int FromRoom = 2;
    ChatVoiceSystem::ChangeSDKFun(sceneId, FromRoom, false, {this, &LRSVoiceCtr::joinVoiceOk});
}

void LRSVoiceCtr::joinVoiceOk(bool statue) {
    Log::Info(std::string("狼人杀语音加入:") + (statue ? "True" : "False"));
    isjoinvoiceok = statue;
    Apply();
}

void LRSVoiceCtr::ExitVoice() {
    isinvoice = isjoinvoiceok = false;
    // Wishes not yet carried out go, too, or the next join would apply them.
    isOpen_ = isShielded_ = {};
    Watcher::Off(MessageTypes::voicevolumechange, {this, &LRSVoiceCtr::Voicevolume});
    PersonalChatVoice::Instance()->LeaveChannel(false);
}

// -- Talking and hearing ---------------------------------------------------------------------------------------------

void LRSVoiceCtr::OpenVoice(bool isopen, const Callback<bool>& shows) {
    isOpen_ = isopen;
    showsOpen_ = shows;
    if (isjoinvoiceok)
        Apply();
}
void LRSVoiceCtr::ShieldVoice(bool isshield) {
    isShielded_ = isshield;
    if (isjoinvoiceok)
        Apply();
}

void LRSVoiceCtr::Apply() {
    // The exchange empties the wish, so a later join does not repeat it; with no wish the SDK's
    // state stays untouched.
    if (auto isOpen = std::exchange(isOpen_, {}))
        PersonalChatVoice::Instance()->ChangeMuteStaus(*isOpen, showsOpen_);
    if (auto isShielded = std::exchange(isShielded_, {}))
        PersonalChatVoice::Instance()->MuteAllOtherUserStream(*isShielded, {});
}

void LRSVoiceCtr::Voicevolume(float volume) {
    Watcher::Dispatch(LRSmessages::LRSyunyinvolume, OwnId(), volume);
    Protos::State state;
    state.Values[std::string(LRSVioce)] = OwnId() + ":" + ToText(volume);
    NetworkController::GetInstance()->SyncPushRequest(state);
}
