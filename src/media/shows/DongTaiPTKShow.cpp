// What is played in the hall: the show of a post, with its music.
#include "animaker/view/KeyAudioClip.h"
#include "animaker/view/MusicMix.h"
#include "assets/cache/ResourceManager.h"
#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "engine/sound/SoundSource.h"
#include "engine/web/WebRequest.h"
#include "media/shows/DongTaiPTK.h"
#include "social/feed/CircleData.h"
#include "ui/dialogs/UniversalHnit.h"

void DongTaiPTK::EnterFun(const std::string& show, const std::string& author) {
    isStop = true;
    startKey = currentTime = 0;
    ran_ = 0;
    PTKView::EnterFun(show, author);
}

bool DongTaiPTK::LoadStr(const Json& show, const Clips& clips) {
    startKey = std::max(0, engine::ToInt(show["frame"].AsText()));
    return PTKView::LoadStr(show, clips);
}

void DongTaiPTK::OnLost(const std::string& why) {
    PTKView::OnLost(why);
    Toast("作品加载失败");
}

void DongTaiPTK::LoadFinishFun() {
    GetMaxTime();
    isStop = false;
    if (!audioSource->IsPlaying())
        ran_ = 0; // a show without music begins at its start
    if (auto post = Post();
        post && post->album_wav.empty() && !(extras.pieces.empty() && song.empty()))
        StartRoutine(ReadPieces());
}

void DongTaiPTK::GetMaxTime() {
    MaxKeyTime = 0;
    for (const auto& avatar : aniCtrs)
        MaxKeyTime = std::max(MaxKeyTime, avatar->maxkey);
}

// The music sets the time, so that whoever comes late joins in where it is.
void DongTaiPTK::PerFrame() {
    if (!hall_) // the hall isn't there yet, or has ended before the page
        return StopAllRoutines();
    constexpr double Rate = 60, Apart = 3; // ticks that nobody hears
    ran_ += Clock::FrameTime() * Rate;
    if (double heard = audioSource->Time() * Rate;
        audioSource->IsPlaying() && std::abs(heard - ran_) > Apart)
        ran_ = heard;
    if (isStop || aniCtrs.empty())
        return;
    currentTime = (startKey + int(ran_)) % (MaxKeyTime + 1);
    KeyMove(currentTime);
}

void DongTaiPTK::KeyMove(int time) {
    for (const auto& avatar : aniCtrs)
        avatar->KeyMove(time);
}

// -- Music -----------------------------------------------------------------------------------------------------------

void DongTaiPTK::ReadMusicClip(const std::string& name) {
    StopMusic();
    if (name.empty())
        return;
    const std::string address =
        std::string(MainAccountData::Instance()->cdn_url) + "/album/" + name;
    auto heard = [=, this](const Shared<engine::WebRequest>& answer) {
        if (auto clip = KeyAudioClip::Read(name, *answer))
            PlayMusic(clip);
    };
    engine::WebRequest::Get(address)->Send(music_.IfWanted(heard));
}

// The library gives songs only to who is in a channel.
void DongTaiPTK::ReadSong(const Callback<Ref<engine::SoundClip>>& done) {
    auto came = [=](const Shared<PointSingInfo>&, const std::string& resource,
                    const bool& isThere) {
        // The first of its tracks is the song with its singer.
        const std::string track = engine::Split(engine::Split(resource, "#")[0], ",")[0];
        done(isThere ? ResourceManager::GetInstance()->GetAudioClip(track) : nullptr);
    };
    auto ask = [=, this, wanted = song](const bool& isIn) {
        if (!isIn)
            return done({});
        const auto& library = PersonalChatVoice::Instance()->zeGoSDKConfig;
        library->CreatMusic({this, [=, this](bool, const List<Shared<SingGroupStruct>>&) {
                                 library->RequestAccompaniment(wanted, SongQuality::Normal,
                                                               {this, came}, true);
                             }});
    };
    channel_.Enter({this, ask}, false);
}

// Shows of the animation maker may have pieces of music in place of one sound.
Routine DongTaiPTK::ReadPieces() {
    const auto isWanted = music_.StillWanted();
    Ref<engine::SoundClip> whole;
    if (!song.empty()) {
        constexpr double Patience = 20;
        auto answer = std::make_shared<std::optional<Ref<engine::SoundClip>>>();
        ReadSong({this, [=](const Ref<engine::SoundClip>& clip) { *answer = clip; }});
        const double end = Clock::Now() + Patience;
        co_await engine::Until([=] { return *answer || Clock::Now() > end; });
        if (!isWanted())
            co_return;
        whole = answer->value_or(nullptr);
        if (!whole)
            Log::Error("this song doesn't come: " + song);
    }
    auto pieces = std::make_shared<std::optional<std::vector<MusicMix::Part>>>();
    MusicMix::Bring(extras.pieces, {[=](const auto& parts) { *pieces = parts; }});
    co_await engine::Until([=] { return pieces->has_value(); });
    if (!isWanted())
        co_return;
    auto parts = **pieces;
    if (whole)
        parts.push_back({.sound = whole->Data(), .seconds = whole->Length()});
    if (!parts.empty())
        PlayMusic(MusicMix::Round(parts, MaxKeyTime));
}

void DongTaiPTK::PlayMusic(const Ref<engine::SoundClip>& music) {
    audioSource->SetOwnClip(music);
    audioSource->loops = true;
    audioSource->Play();
}

void DongTaiPTK::StopMusic() {
    music_.Next(); // what is still on its way comes too late
    audioSource->Stop();
    audioSource->SetClip({});
}
