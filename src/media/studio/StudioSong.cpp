/*
 * Plays the music of a performance from two sources: a song from the voice service's library, and
 * the show's own pieces on a looping SoundSource. Entering the voice channel opens the library;
 * after that LoadSong, GetSong and MusicMessage fill tracks_, while SetPieces fills parts_. Start
 * plays whatever is there by then. BeginTake and EndTake enclose a take: they switch the
 * microphone's samples on and off and start and stop the music.
 */
#include "media/studio/StudioSong.h"

#include "assets/cache/ResourceManager.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/sound/SoundSource.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "games/singing/ReadKRCFile.h"
#include "media/studio/StudioTake.h"
#include "media/studio/TakeSound.h"
#include "media/studio/UIPTKCtr.h"
#include "ui/dialogs/UniversalHnit.h"

#include <cmath>

DESCRIBE(StudioSong, Behaviour, FIELDS(Music, musicName, readKRCFile),
         METHODS(MusicViewOpen, SetMicrophone))

constexpr int Volume = 45; // of 100: low enough to hear oneself

static const Ref<ZeGoSDKConfig>& Service() { return PersonalChatVoice::Instance()->zeGoSDKConfig; }

void StudioSong::Created() {
    source_ = ThisNode().GetOrAdd<engine::SoundSource>();
    source_->volume = Volume / 100.0f;
    source_->loops = true;
    Watcher::On(UIPTKCtr::PTKMusicChange, {this, &StudioSong::MusicChange});
    PersonalChatVoice::Instance()->MusicPlayOver.Add({this, &StudioSong::OnState});
    EnterVoiceSDK(false);
}
void StudioSong::Destroyed() {
    PersonalChatVoice::Instance()->MusicPlayOver.Remove({this, &StudioSong::OnState});
    // Only BeginTake adds this listener, but the node may go in the middle of a take, when EndTake
    // hasn't run.
    Service()->onMixedAudioData.Remove({this, &StudioSong::OnHeard});
    channel_.Leave();
}

void StudioSong::EnterVoiceSDK(bool isload) {
    Log::Info("登录sdk");
    channel_.Enter({this, &StudioSong::OnVoice}, isload);
}

void StudioSong::OnVoice(const bool& joined) {
    // The user hears of a failure only if they asked for the list. Entering from Created fails
    // silently, and the exchange clears the wish, so it isn't reported twice.
    auto fail = [this] {
        if (std::exchange(opensList_, false))
            Toast("歌曲加载失败");
    };
    if (!joined)
        return fail();
    Service()->CreatMusic({this, [=, this](bool isThere, const List<Shared<SingGroupStruct>>&) {
                               if (!isThere) {
                                   Log::Error("点歌失败");
                                   return fail();
                               }
                               // Has to be set before LoadSong, which does nothing without it. A
                               // song set before the library was there is fetched now.
                               hasLibrary_ = true;
                               LoadSong();
                               // The list mustn't cover a take that has begun meanwhile.
                               if (std::exchange(opensList_, false) && Music->IsInteractable())
                                   MusicViewOpen();
                           }});
}

// -- Choosing it ---------------------------------------------------------------------------------------------------

void StudioSong::MusicViewOpen() {
    if (!hasLibrary_) { // the library didn't come: asks again
        opensList_ = true;
        return EnterVoiceSDK(true);
    }
    SendMessage(GameCustomEvent::OPEN_PTK_MUSIC, std::vector<int>{1, 2, 4});
}
void StudioSong::SetCanChange(bool can) { Music->SetInteractable(can); }

void StudioSong::MusicChange(const Shared<SongDetailsStruct>& song) {
    // A chosen song takes the place of the show's own pieces; otherwise Start would play both at
    // once.
    SetPieces({});
    SetSong(song->song_id);
}

void StudioSong::SetSong(const std::string& songId) {
    currentMusicId = songId;
    // Drops the answers for the previous song before its tracks are cleared, so that a late one
    // can't fill them again.
    song_.Next();
    tracks_.clear();
    readKRCFile->Clear(true);
    if (songId.empty())
        ShowName(Translated("选择歌曲"));
    LoadSong();
}

void StudioSong::ShowName(const std::string& name) { musicName->SetText(engine::PeersText(name)); }

void StudioSong::LoadSong() {
    if (currentMusicId.empty() || !hasLibrary_)
        return;
    // Opens the library once more, which may have gone with a lost link.
    Service()->CreatMusic(
        {this, [this](bool, const List<Shared<SingGroupStruct>>&) { GetSong(); }});
}

void StudioSong::GetSong() {
    loading_.Set(true);
    auto came = [this](const Shared<PointSingInfo>& info, const std::string& resourceId,
                       const bool& isThere) {
        loading_.Set(false);
        if (isThere)
            MusicMessage(info, resourceId);
        // Looks at the tracks rather than at isThere, because a song may also arrive without any
        // sound that ResourceManager can find.
        if (!tracks_.empty())
            return;
        Toast("歌曲加载失败");
        ShowName(Translated("选择歌曲")); // in place of the show's own song
    };
    Service()->RequestAccompaniment(currentMusicId, SongQuality::Normal, song_.IfWanted(came),
                                    true);
}

void StudioSong::MusicMessage(const Shared<PointSingInfo>& info, const std::string& resourceId) {
    tracks_.clear();
    // The ids of the tracks stand before the "#", parted by commas: "a,b#c" gives a and b. A track
    // that isn't found is left out, so there may be only one.
    for (const std::string& track : engine::Split(engine::Split(resourceId, "#")[0], ","))
        if (auto clip = ResourceManager::GetInstance()->GetAudioClip(track))
            tracks_.push_back(clip);
    if (tracks_.empty())
        return;
    ShowName(info->song_name);
    // plays_ is read when the words arrive, not when they are asked for, so words that come after
    // the music has started are told that it is playing.
    auto words = [this](bool isThere, const Shared<SongKrcData>& lyrics) {
        if (isThere)
            readKRCFile->GetKrcData(lyrics, "", false, plays_);
    };
    Service()->GetKRCLyric(info->krc_token, song_.IfWanted(words));
    Service()->LoadCopyrightedMusicResourceWithPosition(resourceId, 0, {});
}

// -- The show's own music ------------------------------------------------------------------------------------------

void StudioSong::SetPieces(const Pieces& pieces) {
    // pieces_ is kept as given, for OwnPieces. parts_ stays empty until the sounds are brought, so
    // until then CanPlay depends on the song alone. An empty list also drops an earlier request.
    pieces_ = pieces;
    parts_.clear();
    bringing_.Set(!pieces.empty());
    asked_.Next();
    auto came = [this](const std::vector<MusicMix::Part>& parts) {
        bringing_.Set(false);
        parts_ = parts;
    };
    MusicMix::Bring(pieces, asked_.IfWanted(came));
}

// -- Playing it ----------------------------------------------------------------------------------------------------

void StudioSong::Start(bool withSinger, double from, int lastTick) {
    if (!parts_.empty()) {
        const auto round = MusicMix::Round(parts_, lastTick); // other moves change the length
        round_ = round->Length();
        source_->SetOwnClip(round);
        // The pieces repeat, so the start is folded into one round: from second 50 with a round of
        // 20, they begin at second 10. The song below ignores `from` and starts at its beginning.
        source_->SetTime(float(std::fmod(from, round_)));
        source_->Play();
    }
    if (tracks_.empty())
        return;
    // The last number follows the order of tracks_: 0 is with the singer, 1 without.
    Service()->SetAudioTrackIndex(1, withSinger ? 0 : 1);
    PersonalChatVoice::Instance()->MusicStart({}, "", false);
    Service()->MediaPlayerSetVolume(Volume);
    plays_ = true;
    readKRCFile->ShowCanvasKRC(readKRCFile->KrcAllLenth() > 0);
}
void StudioSong::Play(int lastTick) { Start(true, 0, lastTick); }

void StudioSong::Stop() {
    // May be called when nothing plays, as StudioTake does before each take. Words that arrive
    // from now on are told that the music has stopped.
    plays_ = false;
    source_->Stop();
    if (!tracks_.empty())
        PersonalChatVoice::Instance()->MusicStop(false);
    readKRCFile->Clear(false);
}

void StudioSong::OnState(const MusicPlayState& state) {
    // Only the song comes to an end by itself; the pieces loop until Stop.
    if (state == MusicPlayState::End)
        ended();
}

// -- Singing -------------------------------------------------------------------------------------------------------

void StudioSong::SetMicrophone(const bool& isOn) { wantsVoice_ = isOn; }

void StudioSong::OpenMicrophone(const Callback<bool>& then) {
    // Without the wish to sing, the permission isn't asked for either. A refusal also reaches
    // `then` as false, so the caller can go on without a voice.
    if (!wantsVoice_)
        return then(false);
    auto open = [=](const bool& isAllowed) {
        if (isAllowed)
            Service()->MuteButtonTapped(true, then);
        else
            then(false);
    };
    engine::Device::AskPermission("android.permission.RECORD_AUDIO", {this, open});
}

std::unique_ptr<TakeSound> StudioSong::BeginTake(bool sings, double from, int lastTick) {
    Service()->SetAECMode(ZeGoSDKConfig::Aggressive);
    Service()->EnableInEarMonitoring(false);
    // Listens before the observer starts, so that the first samples aren't missed.
    Service()->onMixedAudioData.Add({this, &StudioSong::OnHeard});
    Service()->StartAudioDataObserver(TakeSound::Channels);
    // Must come before Rounds, because Start works out round_ for the current last tick.
    Start(!sings, from, lastTick);
    auto music = MusicMix::Rounds(parts_, round_, from, StudioTake::Longest);
    if (!tracks_.empty()) {
        // The condition serves as the index: 1, without the singer, if the user sings and there
        // are two tracks; otherwise 0. A song with a single track thus keeps its singer.
        const auto& track = tracks_[sings && tracks_.size() > 1];
        music.push_back({.sound = track->Data(), .seconds = track->Length()});
    }
    return std::make_unique<TakeSound>(music, Volume / 100.0f);
}

void StudioSong::EndTake() {
    // The take's sound belongs to the caller and can still be read after this. The microphone is
    // closed below even if it was never opened.
    Stop();
    Service()->onMixedAudioData.Remove({this, &StudioSong::OnHeard});
    Service()->StopAudioDataObserver();
    Service()->MuteButtonTapped(false, {});
}
