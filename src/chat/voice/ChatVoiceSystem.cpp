/*
 * Finds the way into a room's voices and back into them after a loss. A question to the server
 * gets a number, and only the answer to the latest one counts; Enter then reads the service, the
 * token and the range from it and hands over to PersonalChatVoice. channelName, lostChannel and
 * the open question together say where the user is or is heading, and ComeBack uses them each
 * frame to decide whether to ask again. The last part tells the room about the user's own
 * microphone.
 */
#include "chat/voice/ChatVoiceSystem.h"

#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/base/Numbers.h"
#include "net/http/SharedCall.h"
#include "proto/clients.pb.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"

PerWorld<ChatVoiceSystem::Access> ChatVoiceSystem::access;

// The latest question for a way in; answers to earlier ones come too late.
struct Question {
    int number = 0;
    std::string channel; // until it is answered
};
static PerWorld<Question> question;

static int Begin(const std::string& channel) {
    // A new question replaces any plan to come back, along with the callback that was waiting for
    // it.
    ChatVoiceSystem::access->lostChannel.clear();
    ChatVoiceSystem::access->joined = {};
    question->channel = channel;
    return ++question->number;
}
static bool End(int number) {
    // If room A is asked for as 1 and room B as 2, A's answer fails here and changes nothing,
    // while B's goes through.
    if (number != question->number)
        return false;
    question->channel.clear();
    return true;
}

// -- Into the voices of a room --------------------------------------------------------------------------------

// `way` is the server's answer.
static void Enter(const Json& way, const std::string& channel, bool isPushed,
                  const Callback<bool>& callback, MicrophoneIs microphone) {
    enum Service { Agora = 1, Zego };
    const bool isZego = way["room_im"].AsInt() == Zego;
    const Json& conf = way[isZego ? "zego_conf" : "agora_conf"];
    // Without the app data of the chosen service, or with a room_im other than 1 or 2, the token
    // stays empty and the room counts as one without voices.
    const bool isThere =
        isZego ? engine::ToLong(conf["zego_appid"].AsText()) != 0 &&
                     !conf["zego_appSign"].AsText().empty()
               : way["room_im"].AsInt() == Agora && !conf["agora_appid"].AsText().empty();
    auto& access = *ChatVoiceSystem::access;
    access.Token = isThere ? conf[isZego ? "zego_token" : "agora_token"].AsText() : "";
    if (access.Token.empty()) {
        Log::Info("语音加入失败"); // some rooms have no voices
        access.channelName.clear();
        // Nothing is left to come back to, so ComeBack doesn't ask again for this room.
        access.lostChannel.clear();
        return callback(false);
    }
    constexpr float usualRange = 45;
    const float range = engine::ToFloat(way["room_3d_range"].AsText(), usualRange);
    // A negative range falls back to 45, while 0 is kept.
    access.room_Zego3d_range = range >= 0 ? range : usualRange;
    // Set before ActiveVoice, because a refusal clears it; set afterwards, it could outlive a
    // refusal that comes at once.
    access.channelName = channel;
    auto joined = [=](bool isIn) {
        // After a refusal the channel is forgotten, or the next way into this room would be a silent one.
        auto& known = *ChatVoiceSystem::access;
        (isIn ? known.lostChannel : known.channelName).clear();
        callback(isIn);
    };
    PersonalChatVoice::Instance()->ActiveVoice(
        isZego ? ChatSdkPlatForm::ZEGO : ChatSdkPlatForm::Agora, way["voice_vip"].AsInt(), isPushed,
        Callback<bool>(joined),
        way["room_3d"].AsInt() == 1 ? ZegoChatType::rangeAudio : ZegoChatType::defaultAudio,
        microphone);
}

static void Ask(const std::string& sceneid, int source, bool isPushed,
                const Callback<bool>& callback, MicrophoneIs microphone) {
    auto room = RoomSync::GetInstance();
    auto& access = *ChatVoiceSystem::access;
    access.channelName.clear();
    access.source = source;
    // Drops a request that still waits for the user to enter a room; it would otherwise ask later
    // and replace this one.
    room->callbackRoomJion = {};
    int number = Begin(sceneid);
    SharedCall::Ask(PROTOCOLS::roomagora,
                    {{"room_id", sceneid}, {"room_id_origin", room->curroomid}, {"source", source}},
                    Callback<Json>([=](const Json& answer) {
                        if (End(number))
                            Enter(answer, sceneid, isPushed, callback, microphone);
                    }),
                    Callback<Json>([=, &access](const Json&) {
                        // Without an answer, `callback` isn't called yet. The channel goes to
                        // lostChannel and the callback to `joined`, and ComeBack repeats the
                        // question with them. ispush is stored here because ActiveVoice, which
                        // otherwise sets it, isn't reached.
                        if (!End(number))
                            return;
                        access.ispush = isPushed;
                        access.lostChannel = sceneid;
                        access.joined = callback;
                    }),
                    Asking::Quiet);
}

void ChatVoiceSystem::ChangeSDKFun(const std::string& sceneid, int source, bool PushPersonState,
                                   const Callback<bool>& callback) {
    if (!sceneid.empty())
        return Ask(sceneid, source, PushPersonState, callback, MicrophoneIs::Closed);
    // The scene is read only when this runs, since it isn't known yet now.
    RoomSync::GetInstance()->callbackRoomJion = [=](bool) {
        ChangeSDKFun(RoomSync::GetInstance()->sceneId, source, PushPersonState, callback);
    };
}

void ChatVoiceSystem::ChangeSDKFun(const Json& way, const std::string& channelid,
                                   bool PushPersonState, const Callback<bool>& callback) {
    // Raises the number and closes the question at once: earlier answers are now too late, and
    // none is awaited.
    End(Begin(channelid));
    Enter(way, channelid, PushPersonState, callback, MicrophoneIs::Closed);
}

void ChatVoiceSystem::ReconnectNet(const std::string& sceneid, int source, bool PushPersonState,
                                   const Callback<bool>& callback) {
    // Does nothing, and doesn't call `callback`, if this channel is already joined, being joined
    // or being asked for.
    if (sceneid != access->channelName && sceneid != question->channel)
        Ask(sceneid, source, PushPersonState, callback, MicrophoneIs::AsBefore);
}

void ChatVoiceSystem::Leave() {
    End(Begin("")); // drops a question under way, which would bring the user back
    access->channelName.clear();
}

bool ChatVoiceSystem::HasChannel() {
    return !access->channelName.empty() || !access->lostChannel.empty() ||
           !question->channel.empty();
}

// Emptying channelName matters: ReconnectNet would otherwise take the user for still being in and
// not ask.
void ChatVoiceSystem::OnLost() { access->lostChannel = std::exchange(access->channelName, {}); }

void ChatVoiceSystem::ComeBack() {
    constexpr double pause = 10; // seconds, for a relay that lets in and sends away
    // After a try at 100 the next one waits until 110. The first never waits, as cameBackAt starts
    // at -60. A known channel or an open question also holds it back.
    if (access->lostChannel.empty() || Clock::SinceStart() < access->cameBackAt + pause ||
        !access->channelName.empty() || !question->channel.empty())
        return;
    std::string channel = std::exchange(access->lostChannel, {});
    if (!RoomSync::GetInstance()->IsInRoom()) // who enters the room again asks anyway
        return;
    access->cameBackAt = Clock::SinceStart();
    Callback<bool> joined = access->joined; // a copy: the new question clears it
    // Begin clears lostChannel on the way, which is why it is written back below. If the service
    // then refuses, it is still there for the next try.
    ReconnectNet(channel, access->source, access->ispush, joined);
    access->lostChannel = channel; // until the user is in
}

// Back to the starting value of -60, which ends the pause.
void ChatVoiceSystem::OnArrival() { access->cameBackAt = Access().cameBackAt; }

// -- The user's own microphone --------------------------------------------------------------------------------

void ChatVoiceSystem::PushVoice(bool micStatus, float volume) {
    // An open microphone with an unchanged volume is skipped: 0.4 after 0.4 isn't sent, 0.5 is. A
    // closed one is passed on each time.
    if (!micStatus || !access->isToldOpen || volume != access->currentVolume)
        PushVoice_N(micStatus, volume);
}

void ChatVoiceSystem::PushVoice_N(bool micStatus, float volume) {
    auto voice = NetworkController::GetInstance()->UpdataVoice(micStatus, volume);
    access->currentVolume = volume;
    // PersonalChatVoice checks this each frame, and reports a closed microphone as long as the
    // room was last told that it is open.
    access->isToldOpen = micStatus;
    // The chat panel may not exist; the room has been told by then anyway.
    if (auto chat = CommonChatSystemController::GetInstance(); chat && chat->commonChatSystemView)
        chat->commonChatSystemView->people->AddUserChat(voice);
}
