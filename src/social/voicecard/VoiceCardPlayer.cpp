/*
 * Runs a button that loads one person's voice card and plays it. Show drops the player of the card
 * before and starts a quiet load for the new file. A tap plays what has loaded; during a load it
 * sets loading_ to ToPlay, and OnLoaded then plays the card as soon as the answer comes. PerFrame
 * reads the player's state to move the bars and count down the time.
 */
#include "social/voicecard/VoiceCardPlayer.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/Label.h"
#include "engine/voice/MusicPlayer.h"
#include "social/voicecard/VoiceCard.h"
#include "social/voicecard/VoiceCardSheet.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PageAbove.h"

DESCRIBE(VoiceCardPlayer, Behaviour, FIELDS(Length, Bars), METHODS(OnTap, Play))

void VoiceCardPlayer::Created() {
    Watcher::On(VoiceCard::Changed, {this, &VoiceCardPlayer::OnChanged});
    PageAbove::Watch(ThisNode(), {this, &VoiceCardPlayer::Stop});
}
void VoiceCardPlayer::Disabled() { Stop(); }
void VoiceCardPlayer::Destroyed() {
    if (player_)
        Destroy(player_);
}

// The event names the file but not its owner. It is the user's own card, so buttons for other
// people ignore it.
void VoiceCardPlayer::OnChanged(const std::string& voice) {
    if (userId_ == OwnId())
        Show(userId_, voice);
}

void VoiceCardPlayer::Show(const std::string& userId, const std::string& voice) {
    // Offering the same card again leaves the loaded player, and what it plays, alone.
    if (userId == userId_ && voice == voice_)
        return;
    Stop();
    userId_ = userId;
    voice_ = voice;
    loading_ = Loading::No;
    ThisNode().SetActive(!voice.empty() || userId == OwnId());
    ShowTranslated(Length, voice.empty() ? "打个招呼" : "");
    Destroy(std::exchange(player_, nullptr)); // the old player may still load
    // A button that never shows isn't told of its end, and would leave a player behind.
    if (voice.empty())
        return;
    player_ = Create<engine::MusicPlayer>();
    Load(Loading::Quietly);
}

void VoiceCardPlayer::Load(Loading how) {
    loading_ = how;
    // Remembers the player it was started for, so an answer for a card that Show has since
    // replaced is dropped.
    auto loaded = [this, player = player_](bool isThere) {
        if (player == player_)
            OnLoaded(isThere);
    };
    VoiceCard::Load(player_, voice_, Callback<bool>(this, loaded));
}

void VoiceCardPlayer::OnLoaded(bool isThere) {
    const auto end = isThere ? Loading::Done : Loading::No;
    // Takes the wish and stores the outcome in one step. After a failure it is No again, so the
    // next tap loads once more; a quiet failure shows no message.
    const bool isWanted = std::exchange(loading_, end) == Loading::ToPlay;
    if (isThere)
        Length->SetText(VoiceCard::TimeText(float(player_->Length()) / 1000));
    if (isWanted && isThere)
        VoiceCard::Play(player_);
    else if (isWanted)
        Toast("播放失败");
}

void VoiceCardPlayer::OnTap() {
    if (userId_ == OwnId())
        VoiceCardSheet::Open(voice_, &ThisNode());
    else
        Play();
}

void VoiceCardPlayer::Play() {
    if (voice_.empty())
        return;
    if (IsPlaying())
        return Stop();
    if (loading_ == Loading::Done)
        return VoiceCard::Play(player_);
    if (loading_ == Loading::No) // the first try failed
        Load(Loading::ToPlay);
    else
        loading_ = Loading::ToPlay;
}

void VoiceCardPlayer::Stop() {
    // Withdraws the wish but lets the load go on.
    if (loading_ == Loading::ToPlay)
        loading_ = Loading::Quietly;
    if (player_)
        player_->Stop();
}

bool VoiceCardPlayer::IsPlaying() const { return player_ && player_->IsPlaying(); }

// The bars dance, and the time that is left runs out.
void VoiceCardPlayer::PerFrame() {
    bool isPlaying = IsPlaying();
    // The bars still hold the last frame's state. So the first frame after the end passes the
    // check below too and puts the full length back.
    bool wasPlaying = Bars->IsSwitchedOn();
    Bars->SetActive(isPlaying);
    if (loading_ != Loading::Done || !(isPlaying || wasPlaying))
        return;
    long left = player_->Length() - (isPlaying ? player_->Position() : 0);
    Length->SetText(VoiceCard::TimeText(float(left) / 1000));
    for (int i = 0; i < Bars->ChildCount(); ++i) {
        // Heights run from 12 to 36. Each bar is faster than the one before: bar 0 turns at 9
        // radians a second, bar 1 at 11.
        float wave = std::sin(float(Clock::SinceStart()) * (9 + 2 * float(i)) + float(i) * 2);
        Bars->Child(i)->Get<engine::LayoutSize>()->SetPreferred({8, 24 + 12 * wave});
    }
}
