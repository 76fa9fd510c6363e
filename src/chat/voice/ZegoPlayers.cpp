/*
 * Plays music and sound effects for a channel and gives the voice its reverb. There is one music
 * player, made at its first use, and one set of effects, made once engine_ is there; both last
 * until DropPlayers. Music is loaded first and then started, and it reaches the others only while
 * EnableAux has mixed it into the voice. Progress, ends and effect changes are reported to
 * PersonalChatVoice, whichever method began them.
 */
#include "chat/voice/ZegoPlayers.h"

#include "chat/voice/PersonalChatVoice.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/voice/SoundEffects.h"
#include "engine/voice/VoiceEngine.h"

using engine::MusicPlayer;
using engine::SoundEffects;

DESCRIBE(ZegoPlayers, ChatSdkBase)

void ZegoPlayers::LeaveChannel() {
    // Before the base leaves, since taking the music out of the voice needs engine_.
    DropPlayers();
    ChatSdkBase::LeaveChannel();
}
void ZegoPlayers::Ending() {
    DropPlayers();
    ChatSdkBase::Ending();
}
void ZegoPlayers::DropPlayers() {
    // Has to come before the player is destroyed, as its source is needed to unmix it.
    EnableAux(false);
    if (m_zegoMediaPlayer)
        DestroyNow(m_zegoMediaPlayer);
    if (m_zegoAudioEffectPlayer)
        DestroyNow(m_zegoAudioEffectPlayer);
}

// -- Music ----------------------------------------------------------------------------------------------------

static constexpr int UsualVolume = 45;

MusicPlayer& ZegoPlayers::zegoMediaPlayer() {
    if (m_zegoMediaPlayer)
        return *m_zegoMediaPlayer;
    m_zegoMediaPlayer = Create<MusicPlayer>();
    // This calls zegoMediaPlayer() again, which ends at once only because the member is already
    // set. Setting the volume before that would never return.
    MediaPlayerSetVolume(UsualVolume);
    m_zegoMediaPlayer->progressed.Add({this, [](long position) {
                                           PersonalChatVoice::Instance()->playMusicPrograssAct(
                                               std::uint64_t(position));
                                       }});
    m_zegoMediaPlayer->ended.Add({this, [this] {
                                      auto owner = PersonalChatVoice::Instance();
                                      Log::Info("播放结束");
                                      (isTestRecord ? owner->TestRecordMusicOver
                                                    : owner->MusicPlayOver)(MusicPlayState::End);
                                  }});
    return *m_zegoMediaPlayer;
}

void ZegoPlayers::LoadResource(const std::string& path, const Callback<int>& done) {
    // The flag changes only after a successful load, so a failed one leaves it as it was for the
    // music before. The caller hears 0 for loaded and 1 for anything else.
    zegoMediaPlayer().Load(path, {this, [=, this](const Result<void>& loaded) {
                                      if (loaded)
                                          isTestRecord = path == recorded_;
                                      else // it failed, or another one was asked for meanwhile
                                          Log::Warning(loaded.error());
                                      done(loaded ? 0 : 1);
                                  }});
}

// Plays what was loaded. Sets speed and volume anew: the booth changes both, and all music of a room has this player.
void ZegoPlayers::MusicStart(const Callback<bool>& act, const std::string&, bool isAux) {
    MediaPlayerSetPlaySpeed(1);
    MediaPlayerSetVolume(UsualVolume);
    // The path is ignored here, so LoadResource has to have succeeded before. The answer is true
    // whether or not something was loaded.
    zegoMediaPlayer().Play();
    // Without isAux the mixing stays as it was; it isn't switched off.
    if (isAux)
        EnableAux(true);
    act(true);
}
void ZegoPlayers::MusicStop(bool isAux) {
    // Doesn't make a player just to stop it, unlike pausing and resuming, which go through
    // zegoMediaPlayer().
    if (m_zegoMediaPlayer)
        m_zegoMediaPlayer->Stop();
    if (isAux)
        EnableAux(false);
}
void ZegoPlayers::MusicPause(const Callback<bool>& act) {
    zegoMediaPlayer().Pause();
    act(true);
}
void ZegoPlayers::MusicResume(const Callback<bool>& act) {
    zegoMediaPlayer().Play();
    act(true);
}

void ZegoPlayers::MediaPosition(std::uint64_t position, const Callback<bool>& act) {
    // Compared as unsigned before the cast to long, so a huge position can't turn into a small or
    // negative one. The end itself is allowed: with a length of 180000, 180000 is set and 180001
    // is answered with false.
    bool isThere = position <= std::uint64_t(zegoMediaPlayer().Length());
    if (isThere)
        m_zegoMediaPlayer->SetPosition(long(position));
    act(isThere);
}
void ZegoPlayers::MediaPlayerSetVolume(int volume) {
    // In percent and up to twice the loudness: 45 gives 0.45, 250 gives 2 and -5 gives 0.
    zegoMediaPlayer().SetVolume(float(std::clamp(volume, 0, 200)) / 100);
}
void ZegoPlayers::MediaPlayerSetPlaySpeed(float speed) { zegoMediaPlayer().SetSpeed(speed); }

void ZegoPlayers::EnableAux(bool on) {
    // Needs both the player and the engine. That lets DropPlayers call it at any time, even if no
    // music was ever played.
    if (!m_zegoMediaPlayer || !engine_)
        return;
    if (on)
        engine_->Voice()->Mix(m_zegoMediaPlayer->Source());
    else
        engine_->Voice()->Unmix(m_zegoMediaPlayer->Source());
}

void ZegoPlayers::SetAudioTrackIndex(int has_original, unsigned index) {
    // Anything but 1 leaves the track alone, whatever the index is.
    if (has_original == 1)
        zegoMediaPlayer().SetTrack(int(index));
}

// -- Effects --------------------------------------------------------------------------------------------------

void ZegoPlayers::CreateAudioEffectPlayer() {
    // Made only with engine_, as the effects are built on its voice. Callers therefore have to
    // check the member afterwards.
    if (engine_ && !m_zegoAudioEffectPlayer) {
        m_zegoAudioEffectPlayer = Create<SoundEffects>(engine_->Voice());
        m_zegoAudioEffectPlayer->changed.Add(
            {this, [](int id, SoundEffects::Change change) {
                 // Every change other than Started is reported as End.
                 bool hasStarted = change == SoundEffects::Change::Started;
                 PersonalChatVoice::Instance()->AudioEffectCallback(
                     unsigned(id), hasStarted ? MusicPlayState::Start : MusicPlayState::End);
             }});
    }
}

void ZegoPlayers::LoadResource(unsigned id, const std::string& path,
                               const Callback<bool>& callback) {
    CreateAudioEffectPlayer();
    // These cases are answered at once; otherwise the answer comes from Load.
    if (!m_zegoAudioEffectPlayer || path.empty())
        return callback(false);
    m_zegoAudioEffectPlayer->Load(int(id), path, callback);
}
void ZegoPlayers::UNLoadResource(unsigned id, const Callback<bool>& callback) {
    if (m_zegoAudioEffectPlayer)
        m_zegoAudioEffectPlayer->Unload(int(id));
    // Tells only whether engine_ is there, so it is true even for a number that was never loaded.
    callback(bool(engine_));
}
void ZegoPlayers::StartAudioEffect(unsigned id, const std::string& path, unsigned playCount,
                                   bool isPublishOut, const Callback<bool>& callback) {
    CreateAudioEffectPlayer();
    if (!m_zegoAudioEffectPlayer)
        return callback(false);
    // playCount is taken as the whole number of plays, so 3 is heard three times. Pitch, pan and
    // volume keep their defaults.
    m_zegoAudioEffectPlayer->Start(int(id), path,
                                   {.count = int(playCount), .isShared = isPublishOut}, callback);
}
void ZegoPlayers::StopAudioEffect(unsigned id) {
    if (m_zegoAudioEffectPlayer)
        m_zegoAudioEffectPlayer->Stop(int(id));
}
void ZegoPlayers::SetAudioEffectVolume(unsigned id, int volume, const Callback<bool>& callback) {
    if (m_zegoAudioEffectPlayer)
        m_zegoAudioEffectPlayer->SetVolume(int(id), float(volume) / 100);
    callback(bool(engine_));
}

// -- The voice ------------------------------------------------------------------------------------------------

void ZegoPlayers::SetReverbPreset(ReverbPreset preset) {
    // Indexed by ReverbPreset, so the order has to follow that enum. Each entry is a whole sound:
    // what it doesn't name has its default and isn't kept from the preset before. The first one is
    // all defaults.
    static constexpr engine::VoiceSound rooms[] = {
        {},
        {.reverberance = 20, .roomSize = 20, .damping = 80},
        {.reverberance = 35, .roomSize = 60, .damping = 50},
        {.reverberance = 50, .roomSize = 85, .damping = 30},
        {.reverberance = 40, .roomSize = 90, .damping = 60, .preDelay = 180},
        {.reverberance = 12, .roomSize = 10, .damping = 90},
        {.reverberance = 55, .roomSize = 45, .damping = 10},
        {.reverberance = 45, .roomSize = 55, .damping = 40, .preDelay = 30},
        {.band = 8, .bandGain = 4, .reverberance = 20, .roomSize = 35, .damping = 50},
        {.band = 6, .bandGain = 5, .reverberance = 25, .roomSize = 50, .damping = 20},
        {.reverberance = 45, .roomSize = 75, .damping = 40, .preDelay = 60},
        {.band = 5, .bandGain = 15, .reverberance = 10, .roomSize = 5, .toneLow = 0, .toneHigh = 0},
    };
    // The table has twelve entries, 0 to 11. The cast makes a negative preset very large, so it is
    // refused like 12, and the voice keeps its sound.
    if (engine_ && std::size_t(preset) < std::size(rooms))
        engine_->Voice()->changer.Set(rooms[preset]);
}
