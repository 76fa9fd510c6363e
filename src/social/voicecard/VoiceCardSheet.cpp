/*
 * Lets users hear their voice card, record another and upload it, all in one sheet. state_ says
 * which of these is going on, and Go changes it together with the widgets. Microphone samples go
 * to samples_, for the wave, the length and instant playback, and to recording_, for the file that
 * is sent. End closes both and starts the upload. player_ is renewed before it gets other content,
 * and a late load is recognised by its old player.
 */
#include "social/voicecard/VoiceCardSheet.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/TimeRing.h"
#include "engine/device/Device.h"
#include "engine/layout/LayoutSize.h"
#include "engine/sound/Microphone.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/voice/MusicPlayer.h"
#include "engine/voice/VoiceRecording.h"
#include "social/voicecard/VoiceCard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/HeardAlone.h"
#include "util/ConstantUtils.h"

DESCRIBE(VoiceCardSheet, Behaviour,
         FIELDS(Wave, Bar, Record, Done, Time, Say, Ring, Microphone, Square, Resend, Listen),
         METHODS(OnRecord, OnListen, OnAgain, Send, Close))

using MultipleLanguage::MultipleLanguageManager;

constexpr int Bars = 28;

// Defined here, where VoiceRecording is a complete type: the header merely declares it, and the
// unique_ptr needs its destructor.
VoiceCardSheet::VoiceCardSheet() = default;
VoiceCardSheet::~VoiceCardSheet() = default;

static PerWorld<Ref<VoiceCardSheet>> opened;

// While one sheet is open, another call does nothing. voice_ is set after loading, so FirstRun,
// which reads it, has to run later than this.
void VoiceCardSheet::Open(const std::string& voice, const Ref<Node>& page) {
    if (*opened)
        return;
    auto root = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
    *opened = ConstantUtils::LoadResouces<VoiceCardSheet>("UI/VoiceCard/VoiceCardSheet", root);
    if (!*opened)
        return;
    (*opened)->voice_ = voice;
    (*opened)->page_ = page;
    MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(&(*opened)->ThisNode());
}

// A recording that is long enough is finished and sent even though the sheet goes. A shorter one
// is dropped, and Destroyed stops the microphone.
void VoiceCardSheet::Close() {
    if (state_ == State::Recording && Seconds() >= VoiceCard::Shortest)
        End();
    Destroy(&ThisNode());
}

void VoiceCardSheet::Created() {
    Watcher::On(VoiceCard::Changed, {this, &VoiceCardSheet::OnChanged});
}

void VoiceCardSheet::FirstRun() {
    TakeNewPlayer();
    // Starts at 1 because Bar itself is the first: with 27 copies there are the 28 that ShowWave
    // reaches by index. Go calls ShowWave, so they must be there before it.
    for (int i = 1; i < Bars; ++i)
        Bar->Copy(Wave);
    Go(State::Empty);
    if (!voice_.empty())
        ShowKept();
}

// What the one before it still loads is dropped.
void VoiceCardSheet::TakeNewPlayer() {
    Destroy(std::exchange(player_, Create<engine::MusicPlayer>()));
    loading_ = Loading::No;
}

void VoiceCardSheet::ShowKept() {
    Load(Loading::Quietly);
    Go(State::Kept);
}

void VoiceCardSheet::Load(Loading how) {
    loading_ = how;
    // The player is compared before loading_ is touched, since loading_ may by then belong to the
    // load of a newer player.
    auto loaded = [this, player = player_](bool isThere) {
        if (player != player_)
            return;
        // Back to No even after success. OnListen needs no Done, as it asks the player for its
        // length first.
        if (std::exchange(loading_, Loading::No) != Loading::ToPlay)
            return;
        if (isThere)
            VoiceCard::Play(player_);
        else
            Toast("播放失败");
    };
    VoiceCard::Load(player_, voice_, Callback<bool>(this, loaded));
}

// Maybe by a recording that was on its way when this sheet opened. A user who records another one goes on.
void VoiceCardSheet::OnChanged(const std::string& voice) {
    voice_ = voice;
    // Without a player FirstRun is still to come, and it will read the new voice_ itself. During
    // Recording and Said just the name is kept.
    if (!player_ || (state_ != State::Empty && state_ != State::Kept))
        return;
    TakeNewPlayer();
    ShowKept();
}

void VoiceCardSheet::Destroyed() {
    // The microphone calls a method of this sheet, so it must stop before the sheet is gone.
    if (state_ == State::Recording)
        engine::Microphone::StopListening({this, &VoiceCardSheet::OnMicrophone});
    if (player_)
        Destroy(player_);
}

void VoiceCardSheet::Go(State state) {
    state_ = state;
    bool isDone = state == State::Said || state == State::Kept;
    Record->SetActive(!isDone);
    Done->SetActive(isDone);
    Wave->SetActive(state != State::Kept);
    Microphone->SetActive(state == State::Empty);
    Square->SetActive(state == State::Recording);
    // Shows together with the upload that End starts right after; Send hides it again once that
    // has worked.
    Resend->ThisNode().SetActive(state == State::Said);
    ShowTranslated(Say, state == State::Recording ? "点一下结束，10到30秒"
                        : isDone                  ? "打开你主页的人都能听到"
                                                  : "点一下开始，10到30秒");
    ShowWave();
}

// -- Saying it -----------------------------------------------------------------------------------------------------

float VoiceCardSheet::Seconds() const { return float(samples_.size()) / engine::VoiceCodec::Rate; }

void VoiceCardSheet::OnRecord() {
    if (state_ == State::Recording)
        return End();
    const std::string microphone = "android.permission.RECORD_AUDIO";
    // The answer to the question may come much later, so Begin looks at the state again.
    if (engine::Device::HasPermission(microphone))
        Begin(true);
    else
        engine::Device::AskPermission(microphone, {this, &VoiceCardSheet::Begin});
}

void VoiceCardSheet::Begin(const bool& mayRecord) {
    if (state_ == State::Recording) // tapped twice while the phone still asks for the microphone
        return;
    // Asked before anything is given up: without a microphone the sheet keeps its player, samples
    // and state.
    if (!mayRecord || !engine::Microphone::Listen({this, &VoiceCardSheet::OnMicrophone}))
        return Toast("麦克风不可用");
    TakeNewPlayer();
    HeardAlone::End();
    samples_.clear();
    recording_ = std::make_unique<engine::VoiceRecording>();
    Go(State::Recording);
}

void VoiceCardSheet::OnMicrophone(const std::vector<float>& samples) {
    // The room that is left up to 30 seconds. If the rate were 16000, that would be 480000 samples
    // in all: with 479000 there and 1600 coming, 1000 are taken and the recording ends.
    auto most = std::size_t(VoiceCard::Longest * engine::VoiceCodec::Rate) - samples_.size();
    std::vector<float> more(samples.begin(),
                            samples.begin() + long(std::min(most, samples.size())));
    samples_.insert(samples_.end(), more.begin(), more.end());
    // The file gets the same shortened samples, so it is as long as Seconds() says.
    recording_->Add(more);
    ShowWave();
    if (more.size() == most)
        End();
}

void VoiceCardSheet::End() {
    engine::Microphone::StopListening({this, &VoiceCardSheet::OnMicrophone});
    // Finished even when it proves too short below; recording_ is null from here on.
    file_ = std::exchange(recording_, nullptr)->Finish();
    if (Seconds() < VoiceCard::Shortest) {
        samples_.clear();
        Toast("录音时间不足");
        return Go(State::Empty);
    }
    // Built from the raw samples, so users can listen at once, without waiting for the upload.
    auto said = Create<engine::SoundClip>("voice card", samples_, 1, engine::VoiceCodec::Rate);
    player_->Set({said});
    Destroy(said); // the player keeps its data
    Go(State::Said);
    Send();
}

// file_ stays after a failure, so the Resend button can send the same recording again.
void VoiceCardSheet::Send() {
    Resend->SetBusy(true);
    // Holds a reference and isn't bound to the sheet: the user hears of the result even after
    // closing it.
    auto sent = [sheet = Ref(this)](bool worked) {
        Toast(worked ? "上传成功" : "上传失败");
        if (!sheet)
            return;
        sheet->Resend->SetBusy(false);
        sheet->Resend->ThisNode().SetActive(!worked);
    };
    VoiceCard::Send(file_, sent);
}

// What is said after the phone was put away isn't recorded.
void VoiceCardSheet::AppPaused(bool isPaused) {
    // A recording under ten seconds is dropped by End, as with a tap.
    if (isPaused && state_ == State::Recording)
        End();
}

// -- What was said -------------------------------------------------------------------------------------------------

void VoiceCardSheet::OnListen() {
    if (player_->IsPlaying())
        return player_->Stop();
    // A length above 0 means there is something to play, either just recorded or loaded.
    if (player_->Length() > 0)
        return VoiceCard::Play(player_);
    if (loading_ == Loading::No) // the first try failed
        Load(Loading::ToPlay);
    else
        loading_ = Loading::ToPlay;
}

void VoiceCardSheet::OnAgain() {
    // Silences the old player and makes its late answer void. The server isn't told anything here.
    TakeNewPlayer();
    samples_.clear();
    Go(State::Empty);
}

// -- What shows ----------------------------------------------------------------------------------------------------

void VoiceCardSheet::PerFrame() {
    // The sheet hangs under the popup layer, not under the page, so it has to check for itself
    // that the page still shows.
    if (*opened && (!page_ || !page_->IsActive()))
        return Close();
    // While recording, ShowWave keeps the time up to date instead.
    if (state_ != State::Said && state_ != State::Kept)
        return;
    bool isPlaying = player_->IsPlaying();
    ShowTranslated(Listen, isPlaying ? "停止" : "听一听");
    if (player_->Length() > 0)
        ShowTime(float(isPlaying ? player_->Position() : player_->Length()) / 1000);
}

void VoiceCardSheet::ShowTime(float seconds) {
    const bool isCounting = state_ == State::Recording; // 9.9 seconds don't show as 10
    Time->SetText(VoiceCard::TimeText(isCounting ? std::floor(seconds) : seconds));
    Ring->SetValue(seconds / VoiceCard::Longest);
}

// Each bar is as high as the loudest moment of its part.
void VoiceCardSheet::ShowWave() {
    ShowTime(Seconds());
    // The samples for one bar, about 1.07 seconds of sound (30 / 28).
    auto part = std::size_t(VoiceCard::Longest * engine::VoiceCodec::Rate / Bars);
    for (std::size_t i = 0; i < Bars; ++i) {
        // Past the end of the recording, end is not above begin: the loop is skipped, and the bar
        // gets its least height, 24, and the fill "rest".
        std::size_t begin = i * part, end = std::min(begin + part, samples_.size());
        float loudest = 0;
        // Looks at one sample in 16, since the whole wave is measured anew for every packet from
        // the microphone.
        for (std::size_t at = begin; at < end; at += 16)
            loudest = std::max(loudest, std::abs(samples_[at]));
        auto bar = Wave->Child(int(i));
        // The root lifts quiet speech: a loudness of 0.25 gives 24 + 110 * 0.5 = 79, and 1 gives
        // 134.
        bar->Get<engine::LayoutSize>()->SetPreferred(
            {12, 24 + 110 * std::sqrt(std::min(loudest, 1.f))});
        bar->Get<engine::Picture>()->SetFill(begin < end ? "second" : "rest");
    }
}
