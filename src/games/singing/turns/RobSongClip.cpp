#include "games/singing/turns/RobSongClip.h"

#include "chat/voice/PersonalChatVoice.h"
#include "engine/scene/Tween.h"
#include "games/singing/ReadKRCFile.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(RobSongClip, Behaviour)

static ZeGoSDKConfig* Library() {
    auto voice = PersonalChatVoice::Instance();
    const bool isUsed = voice->CurrenSdkPlatform == ChatSdkPlatForm::ZEGO && voice->zeGoSDKConfig;
    return isUsed ? &*voice->zeGoSDKConfig : nullptr;
}

void RobSongClip::Created() { words_ = Get<ReadKRCFile>(); }

// -- Getting it --------------------------------------------------------------------------------------------------------

template <class... A, class F>
Callback<A...> RobSongClip::ForThisSong(F then) {
    return {this, [this, then, number = number_](const A&... what) {
                if (number == number_)
                    then(what...);
            }};
}

void RobSongClip::Fetch(const std::string& songId, const Callback<>& ready) {
    Stop();
    ++number_;
    songId_ = songId;
    ready_ = ready;
    info_ = nullptr;
    lyrics_ = nullptr;
    isComing_ = true;
    Ask();
}

void RobSongClip::Ask() {
    constexpr float pause = 0.5f;
    auto* library = Library();
    if (!library || !library->IsJoinVoice) // the voices of the room are on their way
        return void(engine::CallLater(this, pause, ForThisSong<>([this] { Ask(); })));
    auto got = [this](const Shared<PointSingInfo>& info, const std::string& resourceId,
                      bool isThere) {
        if (isThere)
            GetWords(info, resourceId);
        else
            Fail("点歌返回错误");
    };
    auto ask = [=, this](bool, const List<Shared<SingGroupStruct>>&) {
        if (auto* client = Library())
            client->RequestAccompanimentClip(
                songId_, SongQuality::Normal,
                ForThisSong<Shared<PointSingInfo>, std::string, bool>(got), true);
        else // the voices have ended meanwhile
            Ask();
    };
    library->CreatMusic(ForThisSong<bool, List<Shared<SingGroupStruct>>>(ask));
}

void RobSongClip::GetWords(const Shared<PointSingInfo>& info, const std::string& resourceId) {
    auto got = [=, this](bool isThere, const Shared<SongKrcData>& lyrics) {
        if (!isThere)
            return Fail("歌词加载失败");
        info_ = info;
        resource_ = resourceId;
        lyrics_ = lyrics;
        ready_();
        Arrive();
    };
    if (auto* library = Library())
        library->GetKRCLyric(info->krc_token, ForThisSong<bool, Shared<SongKrcData>>(got));
    else
        Ask();
}

void RobSongClip::Fail(const char* why) {
    Log::Warning(Format("{0}: {1}", why, songId_));
    Toast(why);
    Arrive();
}

void RobSongClip::Arrive() {
    isComing_ = false;
    std::exchange(awaited_, {})();
}

void RobSongClip::Await(const Callback<>& then) {
    if (isComing_)
        awaited_ = then;
    else
        then();
}

// -- Playing it --------------------------------------------------------------------------------------------------------

void RobSongClip::Play(With with, const Callback<bool>& begun) {
    auto* library = Library();
    if (!library || !lyrics_)
        return begun(false);
    auto loaded = [=, this, turn = ++turn_](bool isThere) {
        if (turn != turn_)
            return;
        if (!isThere) {
            Fail("音乐加载失败");
            return begun(false);
        }
        const bool isScored = with == With::AccompanimentOnly;
        plays_ = true;
        words_->GetKrcData(lyrics_, resource_, info_->segment_begin, info_->segment_end, true,
                           isScored);
        auto voice = PersonalChatVoice::Instance();
        voice->SetAudioTrackIndex(true, isScored ? 0 : 1); // clips have the music first
        voice->MusicStart({}, "", true);
        begun(true);
    };
    library->LoadCopyrightedMusicResourceWithPosition(resource_, 0, ForThisSong<bool>(loaded));
}

void RobSongClip::Stop() {
    ++turn_;
    awaited_ = {};
    if (!std::exchange(plays_, false))
        return;
    PersonalChatVoice::Instance()->MusicStop(true);
    words_->Clear(true);
}

int RobSongClip::LastScore() const {
    auto* library = Library();
    return library && plays_ ? library->GetPreviousScore() : 0;
}
