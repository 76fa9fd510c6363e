/*
 * Keeps the booth's panel in step with the song that plays. BoothSongs tells when a song begins or
 * ends, reports of the position move the record and the clock, and the record in turn tells where
 * a finger has brought it. Pausing, volume and speed go straight to PersonalChatVoice, while
 * skipping goes through BoothSongs. A length of 0 in m_SongTime_int stands for no song.
 */
#include "games/singing/booth/DJFuncMono.h"

#include "chat/voice/PersonalChatVoice.h"
#include "components/music/AudioPatCommonMono.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/singing/BoothSongs.h"
#include "games/singing/DJFuncController.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/SingleDataController.h"
#include "games/singing/SingleDataView.h"
#include "games/singing/booth/DJDisk.h"
#include "games/singing/booth/DJPads.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/InFront.h"

DESCRIBE(DJFuncMono, Behaviour,
         FIELDS(Over, SongInof_Txt, Singer, Tempo, singTime_Txt, PlayIcon, Play, Next, volumeSlider,
                seekSlider, DragRect, TiaoYin_Canvas, BgParent_rect, Fx_Canvas),
         METHODS(OnBlockClick, selectSong, playButton, Nextsong, SetVolume, SetSpeed))

void DJFuncMono::Created() {
    Instance = this;
    auto songs = BoothSongs::Get();
    if (!songs) // the page stands alone, without its controllers
        return;
    songs->began.Add({this, &DJFuncMono::ChangeSong});
    songs->ended.Add({this, &DJFuncMono::MusicEnd});
    DragRect->turned.Add({this, &DJFuncMono::ShowTime});
    // The record resumes the music when it is let go, even if the song was paused before the drag,
    // so the button has to change with it.
    DragRect->released.Add({this, [this] { ShowPaused(false); }});
    // The panel may be made in the middle of a song, whose beginning it has then missed.
    if (songs->Playing())
        ChangeSong(songs->Songs().front());
    else
        ShowNothing();
}

// Only one can follow the music itself: if the panel of words is there, this follows that.
void DJFuncMono::Follow() {
    auto panel = SingDataMono::Instance;
    auto& progress = panel ? panel->readKRCFile->KRCPrograss
                           : PersonalChatVoice::Instance()->playMusicPrograssAct;
    // Follow runs with each song and again from selectSong; removing first keeps the handler from
    // being added twice to the same source.
    progress.Remove({this, &DJFuncMono::AddKRcPrograss});
    progress.Add({this, &DJFuncMono::AddKRcPrograss});
}

// -- Opening and closing ---------------------------------------------------------------------------------------------

bool DJFuncMono::IsOpen() {
    auto view = DJFuncController::Instance->dJFuncView;
    return view && view->IsShow();
}

void DJFuncMono::Open(Part part) {
    taps_.Take();         // on a keyboard
    LieInFront(Over, 10); // over the chat, and the room's stick
    TiaoYin_Canvas->ThisNode().SetActive(part == Part::Pads);
    Fx_Canvas->SetActive(part == Part::Effects);
    if (part == Part::Pads) {
        DJFuncController::Instance->LoadMusicEffectData(); // if they didn't come before
        // This shows what has loaded so far. If the sounds come later, soundsCame makes DJPads run
        // it again.
        TiaoYin_Canvas->ShowPreset();
    }
    Slide(true);
}
void DJFuncMono::OnBlockClick() {
    if (taps_.Take())
        Slide(false);
}

void DJFuncMono::Slide(bool isOpening) {
    auto& place = BgParent_rect->Rectangle();
    // The panel moves by its own height: one of 600 goes from -600 to 0 as it opens, and from 0 to
    // -600 as it closes.
    const float from = isOpening ? -place.Height() : 0, to = isOpening ? 0 : -place.Height();
    // Opening or closing in the middle of a slide would otherwise leave two tweens pulling at the
    // same position.
    engine::KillTweens(BgParent_rect);
    auto way = engine::StartTween(BgParent_rect, 0.4f, [&place, from, to](float t) {
        place.SetAnchoredPosition({place.AnchoredPosition().x, engine::Mix(from, to, t)});
    });
    way.SetEase(engine::Ease::OutCubic);
    // The view is hidden only at the end, or the panel would vanish before it has slid out.
    if (!isOpening)
        way.OnComplete({this, [] {
                            if (auto view = DJFuncController::Instance->dJFuncView)
                                view->Hide();
                        }});
}

// -- The song --------------------------------------------------------------------------------------------------------

std::string DJFuncMono::STimer(std::uint64_t milliseconds) {
    auto two = [](std::uint64_t number) { return (number < 10 ? "0" : "") + ToText(number); };
    // Parts of a second are cut off: 65999 ms gives 65, shown as 01:05. There are no hours, so
    // 3600000 ms gives 60:00.
    const std::uint64_t seconds = milliseconds / 1000;
    return two(seconds / 60) + ":" + two(seconds % 60);
}

void DJFuncMono::ChangeSong(const SongQueue::Song& song) {
    AudioPatCommonMono::GetInstance()->EnterPlay();
    Follow();
    m_SongTime_int = song.Duration;
    SongInof_Txt->SetText(engine::PeersText(song.SongName));
    Singer->SetText(engine::PeersText(song.SingerName));
    // The tempo of the song before goes at once; the new one shows only when the answer below has
    // come.
    bpm_num = 0;
    ShowTempo();
    ShowPaused(false);
    OfferButtons(true);
    DragRect->UpdataPrograss(0);
    ShowTime(0);
    // The sliders keep their places from song to song, so their values are applied to the new one.
    PersonalChatVoice::Instance()->SetPlaySpeed(seekSlider->Value());
    PersonalChatVoice::Instance()->MediaPlayerSetVolume(volumeSlider->Value());
    // The answer may come after a skip. The callback therefore keeps its own copy of the id and
    // compares it with the song that is then at the front.
    PersonalChatVoice::Instance()->zeGoSDKConfig->GetSongSubJoin(
        song.SongID,
        {this,
         [this, id = std::string(song.SongID)](bool isThere, const Shared<SubJoinBPM>& tempo) {
             auto songs = BoothSongs::Get();
             if (!isThere || !tempo || !songs->Playing() || songs->Songs().front().SongID != id)
                 return; // of an earlier song
             bpm_num = tempo->bpm;
             ShowTempo();
         }});
}

void DJFuncMono::MusicEnd() {
    AudioPatCommonMono::GetInstance()->ExitStop();
    ShowNothing();
}
void DJFuncMono::ShowNothing() {
    // With a length of 0, AddKRcPrograss drops positions that still come in from the song that
    // ended.
    m_SongTime_int = bpm_num = 0;
    ShowTranslated(SongInof_Txt, "选一首歌吧");
    Singer->SetText("");
    ShowTempo();
    ShowPaused(true);
    OfferButtons(false);
    DragRect->UpdataPrograss(0);
    ShowTime(0);
}

// Its tempo follows its speed.
void DJFuncMono::ShowTempo() {
    // The fraction is cut off: 121 beats at a speed of 1.25 make 151.25, shown as BPM 151.
    Tempo->SetText(bpm_num > 0 ? "BPM " + ToText(int(seekSlider->Value() * float(bpm_num))) : "");
}
void DJFuncMono::ShowTime(float progress) {
    // Half of a song of 200000 ms reads 01:40 / 03:20.
    singTime_Txt->SetText(STimer(std::uint64_t(progress * float(m_SongTime_int))) + " / " +
                          STimer(std::uint64_t(m_SongTime_int)));
}
void DJFuncMono::ShowPaused(bool isPaused) {
    // This changes only the flag and the icon. Whoever calls it has to see to the music.
    isplayButton = isPaused;
    PlayIcon->SetIcon(isPaused ? "play" : "pause");
}

void DJFuncMono::OfferButtons(bool plays) {
    Play->SetInteractable(plays);
    Next->SetInteractable(plays);
}

void DJFuncMono::AddKRcPrograss(const std::uint64_t& position) {
    // Without a length there is nothing to divide by. While the record is held, its own turned
    // event moves the clock, and a report from the music would pull the record away from the
    // finger.
    if (m_SongTime_int <= 0 || DragRect->IsHeld())
        return;
    const float progress = float(position) / float(m_SongTime_int);
    DragRect->UpdataPrograss(progress);
    ShowTime(progress);
}

// -- Its buttons -----------------------------------------------------------------------------------------------------

void DJFuncMono::selectSong() {
    auto songs = SingleDataController::Instance;
    if (!songs->singleDataView)
        SendMessage(GameCustomEvent::SingleDataView_Open);
    // The page is asked for by a message, and it may still be missing afterwards, hence the second
    // test.
    if (!songs->singleDataView)
        return;
    Follow(); // from now on by way of the words, which that page has
    songs->singleDataView->OnclickSingCanvas(true, ChatMusicPage::DJB);
    SingDataMono::Instance->OpenPicker();
    songs->singleDataView->SetLastSiling();
}

void DJFuncMono::playButton() {
    if (!BoothSongs::Get()->Playing())
        return;
    // The flag flips here, so the test below reads the new state: true now means that the music
    // has to pause.
    ShowPaused(!isplayButton);
    if (isplayButton)
        PersonalChatVoice::Instance()->MusicPuase({});
    else
        PersonalChatVoice::Instance()->MusicResume({});
}

void DJFuncMono::Nextsong() {
    if (auto songs = BoothSongs::Get(); songs->Playing())
        songs->SkipOwn();
}

void DJFuncMono::SetVolume(const float& volume) {
    PersonalChatVoice::Instance()->MediaPlayerSetVolume(volume);
}
void DJFuncMono::SetSpeed(const float& speed) {
    // ShowTempo reads the slider itself, so the text matches the speed only while the two agree.
    ShowTempo();
    PersonalChatVoice::Instance()->SetPlaySpeed(speed);
}
