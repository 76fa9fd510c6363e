// The user's own song, from the library to its end: the other half of SongQueue.
#include "chat/panel/ChatMicrophone.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/voice/MusicPlayer.h"
#include "games/singing/FetchSong.h"
#include "games/singing/SongQueue.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"

static ZeGoSDKConfig* Library() { return PersonalChatVoice::Instance()->Zego(); }

// Starts the user's turn; the steps then run through FetchSong, Load, the question and Play, as
// callbacks that count only while the turn lasts. Does nothing if the first song isn't the user's
// or one is already being sung.
void SongQueue::Sing() {
    constexpr float patience = 15; // the library may never answer
    if (!list_.IsMyTurn())
        return;
    if (page_ == ChatMusicPage::DJB &&
        SingsElsewhere()) { // the user still sings elsewhere, which goes on
        Toast("你正在唱歌，DJ台的这首跳过了");
        // Begin hasn't run, so DropFirst takes off the front song and Silence returns at once. If
        // the next one is the user's too, PassOn comes back to Sing, which skips that as well.
        return Advance();
    }
    EndOthers();
    list_.Begin();
    turn_.Next();
    hasTurn_ = true;
    if (SingDataMono::Instance)
        SingDataMono::Instance->ClosePicker();
    // Covers fetching and loading together: 10 seconds of fetching leave 5 for loading.
    engine::CallLater(this, patience, turn_.IfWanted([this] { Fail("音乐加载失败"); }));
    auto got = [this](const Shared<PointSingInfo>& info, const std::string& resourceId,
                      const Shared<SongKrcData>& words) {
        if (info && words)
            Load(info, resourceId, words);
        else
            Fail(info ? "歌词加载失败" : "音乐加载失败");
    };
    FetchSong(turn_, list_.Sung()->SongID, SongPart::Whole, got);
}

void SongQueue::Load(const Shared<PointSingInfo>& info, const std::string& resourceId,
                     const Shared<SongKrcData>& words) {
    auto loaded = [=, this](bool isThere) {
        if (!isThere)
            return Fail("音乐加载失败");
        turn_.Next(); // ends the time limit for loading
        Callback<bool> answered = turn_.IfWanted([=, this](bool wants) {
            if (wants)
                Play(info, resourceId, words);
            else
                Advance();
        });
        // Songs that already stood in the list when the user came need a confirmation here; for
        // the others the subclass decides through Ask.
        list_.IsFound() ? AskIfChosen(answered) : Ask(answered);
    };
    Library()->LoadCopyrightedMusicResourceWithPosition(resourceId, 0, turn_.IfWanted(loaded));
}

// Other clients can write the user's name into the list, so nobody's microphone opens without asking.
void SongQueue::AskIfChosen(const Callback<bool>& answered) {
    constexpr float patience = 14; // seconds, as the others wait
    question_ = {this, [=, this](const bool& wants) {
                     question_ = {};
                     answered(wants);
                 }};
    HintBillboard::Show("轮到你唱了", engine::PeersText(list_.Sung()->SongName), question_, true,
                        0.2f, Colour::White, Colour::Clear, "开始", "取消");
    // Answering empties question_, so this timer then does nothing. Without the check, a song
    // accepted after 5 seconds would be dropped at 14, since the turn is still the same.
    auto giveUp = [this, asked = question_] {
        if (question_ != asked)
            return;
        HintBillboard::TakeBack(asked);
        asked(false);
    };
    engine::CallLater(this, patience, turn_.IfWanted(giveUp));
}

void SongQueue::Play(const Shared<PointSingInfo>& info, const std::string& resourceId,
                     const Shared<SongKrcData>& words) {
    if (!Library())
        return Fail("音乐加载失败");
    auto voice = PersonalChatVoice::Instance();
    playing_ = info;
    player_ = &Library()->zegoMediaPlayer();
    voice->MusicPlayOver.Add({this, &SongQueue::OnMusic});
    // Read before the microphone opens, so that Silence closes it only for a user who wasn't
    // talking before.
    talkedBefore_ = voice->GetVoiceState();
    voice->SayItAgain(); // "nobody hears you" may be said once more
    if (auto microphone = CommonChatSystemController::Microphone())
        microphone->OpenVoice2();
    voice->MusicStart({}, "", true);
    Begins(words, resourceId);
    Watch();
}

// When the voices' link breaks, the music player goes without a message: this notices it.
void SongQueue::Watch() {
    auto look = [this] {
        if (player_)
            Watch();
        else
            Fail("音乐加载失败");
    };
    engine::CallLater(this, 1, turn_.IfWanted(look));
}

void SongQueue::OnMusic(const MusicPlayState& state) {
    if (state == MusicPlayState::End)
        Advance();
}

// Nobody can sing in the background, so the others needn't wait.
void SongQueue::OnApp(const GameStateEnum& state, const bool&) {
    if (state == GameStateEnum::pause)
        GiveUpAll();
}
void SongQueue::HearApp(bool hears) {
    auto& heard = PersonalChatVoice::Instance()->GameStateCallBack;
    // Removed first, so that joining again leaves one registration, not two.
    heard.Remove({this, &SongQueue::OnApp});
    if (hears)
        heard.Add({this, &SongQueue::OnApp});
}

// Needs a running turn: the log reads Sung(), which Advance then empties.
void SongQueue::Fail(const char* why) {
    Log::Warning(Format("{0}: {1}", why, list_.Sung()->SongID));
    Toast(why);
    Advance();
}

// Undoes a turn as far as it got. hasTurn_ makes a second call, or one while somebody else sings,
// do nothing.
void SongQueue::Silence() {
    if (!std::exchange(hasTurn_, false))
        return;
    // Voids the pending timers and callbacks of this turn, so that none can act on the next song.
    turn_.Next();
    if (auto question = std::exchange(question_, {}))
        HintBillboard::TakeBack(question);
    // Must come before playing_ is emptied: SpotSongs::Ends reads Playing() to learn whether the
    // song had begun.
    Ends();
    if (!std::exchange(playing_, nullptr))
        return;
    auto voice = PersonalChatVoice::Instance();
    voice->MusicPlayOver.Remove({this, &SongQueue::OnMusic});
    // player_ is already null if the player went by itself, and then there is nothing to stop.
    if (std::exchange(player_, nullptr))
        voice->MusicStop(true);
    if (auto microphone = CommonChatSystemController::Microphone(); microphone && !talkedBefore_)
        microphone->CloseVoice2();
}
