/*
 * Turns the room's events into what the hide-and-seek page shows: which buttons, tips, countdowns
 * and panels are visible at each point of a game. OnMoxGameState is the main switch and sets up or
 * clears the page for a state; the time, identity and player events adjust it in between. Taps go
 * the other way, to DMMGameMain or out as an event. Who is ready, what the user is and how many
 * still hide are read from the game model each time, not kept here. The page itself keeps just two
 * things that outlast a call: the delayed identity card and the held room buttons.
 */
#include "games/hiding/pages/DMMGameForm.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/Watcher.h"
#include "core/module/HEventMain.h"
#include "engine/ui/Label.h"
#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMGameModel.h"
#include "games/hiding/DMMPlayer.h"
#include "games/hiding/pages/BarPanView.h"
#include "games/hiding/pages/DMMGamePanels.h"
#include "games/module/MoxGameStateManager.h"
#include "games/module/SpriteCountTime.h"
#include "games/stage/pages/DanStagePanels.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/stack/AskedNow.h"
#include "util/UtilTool.h"

DESCRIBE(DMMGameForm, MoxForm,
         FIELDS(readybtn, toptip, shapeshiftbtn, attackbtn, counttimepan, readytext, toptiptext,
                counttext, identityCard, radiopan, settlement, playerbarview, countTimepan,
                watcherview),
         METHODS(OnClickReadyGame, OnShapeShift, OnAttack))
DESCRIBE(DMMGameView, FormView)
DESCRIBE(DMMGameController, PageController)

using DMMGame::IdentityData, Mox_HL::EventType, Mox_HL::GameState, Mox_HL::HEventMain;

// -- The page ----------------------------------------------------------------------------------------------------------

void DMMGameForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    // What depends on the game's state starts hidden, so nothing of an earlier showing stays until
    // the next event decides.
    for (const auto& part : {readybtn, toptip, shapeshiftbtn, attackbtn, counttimepan})
        part->SetActive(false);
    for (const Ref<MoxForm>& panel :
         std::initializer_list<Ref<MoxForm>>{identityCard, settlement, countTimepan, watcherview})
        panel->HideForm();
    playerbarview->OpenForm();
    radiopan->OpenForm();
}

void DMMGameForm::CloseForm() {
    MoxForm::CloseForm();
    for (const Ref<MoxForm>& panel : std::initializer_list<Ref<MoxForm>>{
             playerbarview, radiopan, countTimepan, watcherview, settlement})
        panel->HideForm();
    // OnOut may have held the stick and jump; without this they would stay held after the page is
    // gone.
    watches_.Free();
}

void DMMGameForm::Listen(bool on) {
    // One list serves to start and to stop hearing, by the flag, so an event added below is also
    // let go of.
    Hearing change(this, on);
    change(EventType::ChangeGameState, &DMMGameForm::OnMoxGameState);
    change(EventType::PlayerReady, &DMMGameForm::OnPlayerReady);
    change(EventType::GameCountTime, &DMMGameForm::OnGameCountTime);
    change(EventType::GetIdentity, &DMMGameForm::OnGetIdentity);
    change(EventType::ShowIdentity, &DMMGameForm::OnShowIdentity);
    change(EventType::GameWaitTime, &DMMGameForm::OnGameWaitTime);
    change(EventType::GamePlayingTime, &DMMGameForm::OnGamePlayingTime);
    change(EventType::PlayerOutStage, &DMMGameForm::OnOut);
}

void DMMGameForm::ShowTip(const std::string& text) {
    // An empty text hides the whole tip, which is how other methods clear it.
    toptip->SetActive(!text.empty());
    toptiptext->SetText(text);
}

// -- Before it begins --------------------------------------------------------------------------------------------------

void DMMGameForm::OnMoxGameState(const GameState& state, const Any&) {
    auto game = DMMGameMain::Instance();
    readybtn->SetActive(state == GameState::Idle || state == GameState::Ready);
    // OnGamePlaying alone turns these two on, so each other state takes them away here.
    if (state != GameState::Playing) {
        shapeshiftbtn->SetActive(false);
        attackbtn->SetActive(false);
    }
    switch (state) {
    // Coming into Idle reports the user as ready at once; the ready button then lets them take it
    // back.
    case GameState::Idle: return game->PlayerReady(true);
    case GameState::Ready: settlement->HideForm(); return ShowReady(); // once more
    case GameState::Playing: return OnGamePlaying();
    case GameState::Quit: return game->GameQuit();
    case GameState::Over:
        // Comes before the card is hidden: a card still waiting for its delay would otherwise open
        // over the settlement.
        identityShows_.Kill();
        ShowTip("");
        countTimepan->HideForm();
        // Asked before watcherview is hidden below, as it tells whether the user was watching
        // somebody else.
        if (watcherview->Visible()) // the camera goes back to the user
            HEventMain::Send(EventType::ChangeWatcher, Ref<Mox_HL::GamePlayer>(game->mplayer()));
        watcherview->HideForm();
        watches_.Free();
        // Forget comes before HideForm, because hiding a card that still holds an identity sends
        // GetIdentity, and OnGetIdentity could open the countdown again.
        identityCard->Forget();
        identityCard->HideForm();
        return settlement->OpenForm();
    default: return;
    }
}

void DMMGameForm::OnClickReadyGame() {
    auto game = DMMGameMain::Instance();
    game->PlayerReady(!game->gamemodel->IsReady(OwnId()));
}

void DMMGameForm::ShowReady() {
    auto game = DMMGameMain::Instance();
    const auto state = game->GetStateManager()->StateAskedFor();
    // A seeker's tip counts those who hide, so it is refreshed here instead of the ready count.
    if (state == GameState::Playing && attackbtn->IsSwitchedOn())
        return ShowSearch(); // somebody has left
    // Relies on the order of GameState: from Start on, nobody's readiness is shown.
    if (state >= GameState::Start)
        return;
    ShowTranslated(readytext, game->gamemodel->IsReady(OwnId()) ? "取消准备" : "准备");
    // With two of five players ready the tip ends in "2/5".
    ShowTip(Translated("当前已准备玩家:") +
            Format("{0}/{1}", game->ReadyCount(), game->gamemodel->CurPlayerCount()));
}

void DMMGameForm::OnGameCountTime(const int& count) {
    constexpr int Large = 3;
    // The big number and the tip take turns: 5 shows the tip, 3 down to 0 show the number, and a
    // negative count shows neither.
    counttimepan->SetActive(count >= 0 && count <= Large);
    if (count > Large)
        ShowTip(Translated("开始倒计时:") + UtilTool::GetTimeTex(count));
    else
        ShowTip("");
    counttext->SetText(ToText(count));
}

// -- What one is -------------------------------------------------------------------------------------------------------

void DMMGameForm::OnShowIdentity(const Shared<IdentityData>& card) {
    auto show = [=, this] {
        AskedNow::ToAct(); // also when this page is covered
        identityCard->OpenForm();
        identityCard->ShowInfor(card);
    };
    // The handle is kept so that the end of the game can kill a card not yet shown. The lambda
    // holds the card itself, so it is still there after the delay.
    identityShows_ = engine::CallLater(this, 1, {this, show});
}

void DMMGameForm::OnGetIdentity(const Shared<IdentityData>&) {
    // The card sends this as it is hidden. It showed the time left, so the countdown takes over,
    // unless runtime() is zero.
    if (countTimepan->runtime())
        countTimepan->OpenForm();
}

void DMMGameForm::OnGameWaitTime(const int& seconds) {
    // Both get the time, whichever of them is visible, so the other is right when it takes over.
    countTimepan->UpdataTime(seconds);
    identityCard->ShowLeft(seconds);
    if (seconds > 0)
        return;
    // The card goes first: hiding it may open the countdown through GetIdentity, and the next line
    // then closes that too.
    identityCard->HideForm();
    countTimepan->HideForm();
}

void DMMGameForm::OnGamePlayingTime(const int& seconds) {
    if (!countTimepan->Visible())
        countTimepan->OpenForm();
    countTimepan->UpdataTime(seconds);
}

void DMMGameForm::OnGamePlaying() {
    auto user = DMMGameMain::Instance()->gamemodel->getmainplayerdata();
    const bool seeks = user->Identity == DMMGame::Seeker;
    counttimepan->SetActive(false); // the server may have counted ahead of a slow link
    if (seeks) {
        identityCard->HideForm(); // it covers the button to strike with
        countTimepan->HideForm();
    }
    // Just one of the two buttons shows. Elsewhere attackbtn being on is taken as the sign that
    // the user seeks, so keep these in step.
    shapeshiftbtn->SetActive(!seeks);
    attackbtn->SetActive(seeks);
    if (!seeks)
        return ShowTip(Translated("伪装身份"));
    Toast(user->indentitycard->gamestarttip); // hiders have read theirs on their card
    ShowSearch();
}

void DMMGameForm::ShowSearch() {
    ShowTip(Format("{0}: {1}", Translated("搜捕伪装者"),
                   DMMGameMain::Instance()->gamemodel->HiddenCount(OwnId())));
}

// -- Hiding and seeking ------------------------------------------------------------------------------------------------

void DMMGameForm::OnShapeShift() {
    // DMMRadioPan::AddBar hears this; the text and the seconds are given in exactly the types it
    // takes.
    Watcher::Dispatch("AddDMMRadio", std::string("biubiubiu"), 1.f);
    DMMGameMain::Instance()->PlayerShapeShift();
}
void DMMGameForm::OnAttack() { HEventMain::EventTrigger(EventType::DMMAttack); }

void DMMGameForm::OnOut(const int&, const std::string& userId) {
    if (userId != OwnId()) {
        // Somebody else was found: only a seeker has a count on show that changes.
        if (attackbtn->IsSwitchedOn())
            ShowSearch();
        return;
    }
    shapeshiftbtn->SetActive(false);
    identityCard->Forget(); // what they were to do is over, read or not
    identityCard->HideForm();
    countTimepan->HideForm();
    ShowTip(Translated("你被找到了"));
    watcherview->OpenForm();
    watcherview->InitWatcher();
    // Held until the game is over or the page closes, both of which free it.
    watches_.Hold(RoomButtons::Stick | RoomButtons::Jump);
}
