/*
 * Holds one clip at a time, from the request to the end of its music. Fetch asks for it, Arrive
 * ends the waiting on success and on failure alike, and Play needs the lyrics that a successful
 * fetch leaves behind. song_ and turn_ separate the current request and the current playback from
 * older ones whose answers are still under way.
 */
#include "games/singing/turns/RobSongClip.h"

#include "chat/voice/PersonalChatVoice.h"
#include "games/singing/FetchSong.h"
#include "games/singing/ReadKRCFile.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(RobSongClip, Behaviour)

void RobSongClip::Created() { words_ = Get<ReadKRCFile>(); }

// -- Getting it --------------------------------------------------------------------------------------------------------

void RobSongClip::Fetch(const std::string& songId, const Callback<>& ready) {
    // Ends the old music and drops its waiting callback before the fields change to the new song.
    Stop();
    song_.Next();
    songId_ = songId;
    ready_ = ready;
    info_ = nullptr;
    lyrics_ = nullptr;
    isComing_ = true;
    auto got = [this](const Shared<PointSingInfo>& info, const std::string& resourceId,
                      const Shared<SongKrcData>& lyrics) {
        if (!info || !lyrics)
            return Fail(info ? "歌词加载失败" : "点歌返回错误");
        info_ = info;
        resource_ = resourceId;
        lyrics_ = lyrics;
        // Called on success only, and before Arrive, so the ready callback has run when playing
        // starts for whoever waits in Await.
        ready_();
        Arrive();
    };
    FetchSong(song_, songId_, SongPart::Clip, got);
}

void RobSongClip::Fail(const char* why) {
    Log::Warning(Format("{0}: {1}", why, songId_));
    Toast(why);
    Arrive();
}

void RobSongClip::Arrive() {
    // Cleared before the callback runs, so that an Await made inside it goes ahead at once.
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
    // After a failed fetch lyrics_ is null. Whoever waited with Await and then plays still gets an
    // answer, begun(false).
    auto* library = PersonalChatVoice::Instance()->Zego();
    if (!library || !lyrics_)
        return begun(false);
    turn_.Next();
    auto loaded = [=, this](bool isThere) {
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
    library->LoadCopyrightedMusicResourceWithPosition(resource_, 0, turn_.IfWanted(loaded));
}

void RobSongClip::Stop() {
    turn_.Next();
    awaited_ = {};
    // plays_ is set only when the music has loaded. A Stop during loading therefore just moves
    // turn_ on, and a second Stop does nothing more.
    if (!std::exchange(plays_, false))
        return;
    PersonalChatVoice::Instance()->MusicStop(true);
    words_->Clear(true);
}

// Gives 0 once the clip has stopped, so the score has to be read before Stop.
int RobSongClip::LastScore() const {
    auto* library = PersonalChatVoice::Instance()->Zego();
    return library && plays_ ? library->GetPreviousScore() : 0;
}
