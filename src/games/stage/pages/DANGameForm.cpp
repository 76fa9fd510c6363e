/*
 * Shows and hides the parts of the page as events from the stage come in. Showing the page clears
 * it, the Playing state lays it out for the kind of stage, and time and score events then fill it.
 * When the user gets across or drops out, the sticks go and the word for it appears, mostly
 * followed by the view of the others. The end of the stage clears the page again and leads to the
 * settlement panel.
 */
#include "games/stage/pages/DANGameForm.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/module/SpriteCountTime.h"
#include "games/stage/DANGameConfig.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/DANGameStage.h"
#include "games/stage/pages/DanStagePanels.h"
#include "games/stage/pages/DanStageSettelment.h"
#include "player/guns/FPSInputView.h"

DESCRIBE(DANGameForm, MoxForm,
         FIELDS(viewinput, jumpBtn, counttimepan, gameprogress, Score, dots, dot, Ours, Theirs,
                MuTouRen, counttext, redscoretex, bluescoretex, stagename, countTimepan, raceview,
                watcherview, stageeventview, stagesettment, mMuTouRenSource, gun),
         METHODS(OnClickBack))

using DANGame::DANGameConfig, DANGame::DANGameMain, Mox_HL::EventType, Mox_HL::GameState,
    Mox_HL::GameType, Mox_HL::HEventMain;

// The page starts bare and at 0:0, so that nothing of an earlier stage is left to see.
// OnGamePlaying() later brings back what this stage needs.
void DANGameForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    SetWidthOrHeight(1, 1, 1);
    ShowSticks(true);
    for (const auto& part : {gameprogress, counttimepan, Score, Ours, Theirs, MuTouRen})
        part->SetActive(false);
    OnUpdataTeamScore(0, 0);
    // The panels are of different classes, so the list has to name their common base; a plain
    // braced list would find no single type.
    const std::initializer_list<Ref<MoxForm>> panels = {stagesettment, countTimepan, raceview,
                                                        watcherview, stageeventview};
    for (const auto& panel : panels)
        panel->HideForm();
}

void DANGameForm::CloseForm() {
    MoxForm::CloseForm();
    const std::initializer_list<Ref<MoxForm>> panels = {stagesettment, raceview, watcherview,
                                                        stageeventview};
    for (const auto& panel : panels)
        panel->HideForm();
}

void DANGameForm::Listen(bool on) {
    Hearing change(this, on);
    change(EventType::ChangeGameState, &DANGameForm::OnMoxGameState);
    change(EventType::GameCountTime, &DANGameForm::OnGameCountTime);
    change(EventType::GamePlayingTime, &DANGameForm::OnPlayingTime);
    change(EventType::UpdataTeamScore, &DANGameForm::OnUpdataTeamScore);
    change(EventType::StageCross, &DANGameForm::OnStageCross);
    change(EventType::StageOut, &DANGameForm::OnStageOut);
    change(EventType::StageOver, &DANGameForm::OnStageOver);
    change(EventType::MTR_NpcLookBackPush, &DANGameForm::MTR_MoveStateFun);
    change(EventType::MTR_PlaySound, &DANGameForm::MTR_PlaySoundFun);
}

void DANGameForm::ShowSticks(bool show) {
    viewinput->SetActive(show);
    jumpBtn->SetActive(show);
    // The gun's view goes whether the sticks come or go. OnGamePlaying() opens it again for a
    // shooting stage.
    gun->HideForm();
}

// -- A stage begins ----------------------------------------------------------------------------------------------------

void DANGameForm::OnMoxGameState(const GameState& state, const Any&) {
    // Playing lays out the whole page and needs nothing of what follows.
    if (state == GameState::Playing)
        return OnGamePlaying();
    if (state == GameState::Ready || state == GameState::Idle || state == GameState::Start)
        gameprogress->SetActive(false);
    if (state == GameState::Start)
        raceview->HideForm();
}

void DANGameForm::OnGameCountTime(const int& count) {
    // The count runs one behind what people read: 2, 1 and 0 appear as 3, 2 and 1, and -1 takes
    // the panel away. Other counts change nothing.
    if (count < -1 || count > 2)
        return;
    counttimepan->SetActive(count >= 0);
    counttext->SetText(ToText(count + 1));
}

void DANGameForm::OnGamePlaying() {
    auto match = DANGameMain::Instance();
    const GameType kind = match->mstage->Kind();
    auto room = DANGameConfig::danroomconfig->find(match->mstage->Room().RoomId);
    if (room != DANGameConfig::danroomconfig->end())
        ShowTranslated(stagename, room->second->room_name);
    gameprogress->SetActive(true);
    Score->SetActive(true);
    // Copies are added until there is one dot for each stage. The loop relies on Copy() putting
    // the new dot below dots, which is what raises the count.
    while (dots->ChildCount() < int(match->gamemodel->roominfor.StageRoom.size()))
        dot->Copy(dots)->SetActive(true);
    for (int i = 0; i < dots->ChildCount(); ++i) {
        // The stage index counts from 1 and the dots from 0. At index 3 the dots 0 and 1 are done,
        // and dot 2 is the current one.
        dots->Child(i)->Find("Done")->SetActive(i + 1 < int(match->mstageindex()));
        dots->Child(i)->Find("Now")->SetActive(i + 1 == int(match->mstageindex()));
    }
    constexpr float Aside = -430; // the doll's head is in the middle, and its turn is the warning
    auto place = Score->Rectangle().AnchoredPosition();
    // Kinds other than MuTouRen get 0, which undoes the shift of an earlier stage. The height
    // stays as it was.
    Score->Rectangle().SetAnchoredPosition({kind == GameType::MuTouRen ? Aside : 0, place.y});
    const bool hasTeams = kind == GameType::TuYa || kind == GameType::Shoot;
    Ours->SetActive(hasTeams);
    Theirs->SetActive(hasTeams);
    if (!hasTeams)
        raceview->OpenForm();
    // Shooting swaps the jump button for the gun's own view.
    if (kind == GameType::Shoot) {
        jumpBtn->SetActive(false);
        gun->OpenForm();
    }
    countTimepan->OpenForm();
    stagesettment->HideForm();
}

// -- While it is played ------------------------------------------------------------------------------------------------

void DANGameForm::OnPlayingTime(const int& seconds) { countTimepan->UpdataTime(seconds); }

void DANGameForm::OnUpdataTeamScore(const int& red, const int& blue) {
    redscoretex->SetText(ToText(red));
    bluescoretex->SetText(ToText(blue));
}

void DANGameForm::MTR_MoveStateFun(const int& lookBack) {
    MuTouRen->SetActive(true);
    // 1 shows one side of the doll and any other number the other, so exactly one of the two is
    // on.
    MuTouRen->Find("redteam")->SetActive(lookBack == 1);
    MuTouRen->Find("blueteam")->SetActive(lookBack != 1);
}

// The sound may have to be fetched, so it plays when the download answers. If the download or the
// clip fails, that is logged and the source keeps the clip it had.
void DANGameForm::MTR_PlaySoundFun(const std::string& name) {
    auto play = [=, this](bool isThere) {
        auto clip = isThere ? ResourceManager::GetInstance()->GetAudioClip(name) : nullptr;
        if (!clip)
            return Log::Error("no sound " + name);
        mMuTouRenSource->SetClip(clip);
        mMuTouRenSource->Play();
    };
    DownLoadController::GetInstance()->AlAudioDown(name, {this, play}, true, DownType::Music);
}

// -- Its end for the user, and for all ---------------------------------------------------------------------------------

void DANGameForm::OnStageCross() {
    ShowSticks(false);
    // With the doll, whoever has reached her sees the others from there.
    const bool watches = DANGameMain::Instance()->mstage->Kind() != GameType::MuTouRen;
    // An empty callback still shows the word, but the view of the others does not open after it.
    stageeventview->ShowEent(DanStageEventView::Across,
                             watches ? Callback<>(this, &DANGameForm::Watch) : Callback<>());
}
void DANGameForm::OnStageOut() {
    ShowSticks(false);
    stageeventview->ShowEent(DanStageEventView::Out, {this, &DANGameForm::Watch});
}
void DANGameForm::Watch() {
    // The view is opened before it is filled, and both ways out of a stage, across or out, come
    // through here.
    watcherview->OpenForm();
    watcherview->InitWatcher();
}

// Reached from play as well as from watching, so it also hides panels that may never have been
// opened. The settlement is handed to the event view as its next step and not opened here.
void DANGameForm::OnStageOver() {
    ShowSticks(false);
    for (const auto& part : {gameprogress, Score, Ours, Theirs, MuTouRen, counttimepan})
        part->SetActive(false);
    countTimepan->HideForm();
    raceview->HideForm();
    watcherview->HideForm();
    stageeventview->ShowEent(DanStageEventView::Over,
                             {stagesettment, &DanStageSettelment::OpenForm});
}

void DANGameForm::OnClickBack() {
    // Once the match is gone there is nothing to quit, and the click does nothing.
    if (auto match = DANGameMain::Instance())
        match->AskToQuit();
}
