/*
 * Fetches, plays and replaces the short voice recording of a profile. Load downloads a voice and
 * gives it to a player, and Play starts that player as the only one heard. Send uploads a
 * recording, then enters its name in the profile, and updates both local copies that Own can read
 * before it tells the listeners.
 */
#include "social/voicecard/VoiceCard.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "core/util/LastChosen.h"
#include "engine/files/Files.h"
#include "engine/sound/SoundClip.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/web/WebForm.h"
#include "net/http/SharedCall.h"
#include "proto/records/JsonUserInfoData.h"
#include "social/centre/UIMyCenterCtr.h"
#include "ui/widgets/HeardAlone.h"

using engine::MusicPlayer;

void VoiceCard::Load(const Ref<MusicPlayer>& player, const std::string& voice,
                     const Callback<bool>& done) {
    Callback<bool> there(player, [=](bool isThere) {
        if (!isThere)
            return done(false);
        // A clip that the resource manager knows is used directly; otherwise the player reads the
        // file from the data folder.
        if (auto clip = ResourceManager::GetInstance()->GetAudioClip(voice)) {
            player->Set({clip});
            return done(true);
        }
        const std::string copy = GameDefine::SetDataPath() + "audio/" + voice;
        player->Load(copy, [=](const Result<void>& loaded) {
            // Replaced means that this load gave way to another, so the file is not to blame and
            // stays. Other errors delete it. In both cases `done` hears false.
            if (!loaded && loaded.error() != MusicPlayer::Replaced)
                (void)engine::Files::RemoveFile(copy); // broken, so the next tap loads it anew
            done(loaded.has_value());
        });
    });
    DownLoadController::GetInstance()->VoiceCardDown(voice, there, false, DownType::voice);
}

void VoiceCard::Play(const Ref<MusicPlayer>& player) {
    // Hands over this player's Stop, so that it can be silenced when another one begins.
    HeardAlone::Begin({player, &MusicPlayer::Stop});
    player->Stop();
    player->Play();
}

std::string VoiceCard::TimeText(float seconds) {
    // Rounded before it is split, so 59.6 becomes 60 and shows as 1:00, not 0:60. Seconds below
    // ten get a zero: 65.4 gives 1:05.
    int whole = int(std::lround(seconds));
    return Format("{0}:{1}", whole / 60, (whole % 60 < 10 ? "0" : "") + ToText(whole % 60));
}

// What was loaded for the user's own page; none before it was open.
static Shared<JsonUserInfoData> OwnPage() {
    auto centre = UIMyCenterCtr::GetInstance();
    return centre ? centre->_UserInfo : nullptr;
}

std::string VoiceCard::Own() {
    // The loaded page comes first; without it the account's own entry answers.
    auto known = OwnPage();
    return known ? std::string(known->voice)
                 : MainAccountData::Instance()->user_base["voice"].AsText();
}

static PerWorld<LastChosen> cards;

void VoiceCard::Send(const std::string& recording, const Callback<bool>& done) {
    Callback<Json> refused = [done](const Json&) { done(false); };
    // The number is drawn before the upload starts, so a recording made later can outrank one that
    // is still being sent.
    auto sent = [=, number = cards->Choose()](const Json& reply) {
        std::string voice = reply["upload_info"]["voice"].AsText();
        // A reply without a voice name counts as failed, and nothing is written to the profile.
        if (voice.empty())
            return done(SharedCall::LogMissing("upload_info.voice"));
        // A recording that was overtaken stops here, and its `done` isn't called.
        if (!cards->Takes(number))
            return;
        auto kept = [=](const Json&) {
            // Asked for again at this point, as the page may have been loaded during the upload.
            // Both copies must agree, or Own would depend on whether the page was opened.
            if (auto known = OwnPage())
                known->voice = voice;
            MainAccountData::Instance()->user_base.Set("voice", voice);
            Watcher::Dispatch(Changed, voice);
            done(true);
        };
        SharedCall::Ask(PROTOCOLS::userInfoSet, {{"voice", voice}}, Callback<Json>(kept), refused,
                        Asking::Quiet);
    };
    engine::WebForm form;
    form.Add("token", MainAccountData::Instance()->token)
        .AddFile("voice", recording, "voice.aac", "audio/x-aac");
    WebManager::GetInstance()->HttpPostRequest_SendByte(
        PROTOCOLS::uploadVoice, form, Callback<Json>(sent), refused, Asking::Quiet);
}
