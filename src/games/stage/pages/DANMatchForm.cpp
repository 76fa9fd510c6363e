/*
 * Opens the waiting page together with the DANMatchScene behind it, and clears that scene when the
 * page closes. The events it listens to end in Refresh, which works out title and heads anew from
 * the game model, so no count is kept here that could go stale.
 */
#include "games/stage/pages/DANMatchForm.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/pages/DANMatchScene.h"

DESCRIBE(DANMatchForm, MoxForm, FIELDS(Waiting, Places, Place, Title), METHODS(OnClickBack))

using DANGame::DANGameMain, Mox_HL::EventType;

void DANMatchForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    SetScreenLandscapeLeft();
    DANMatchScene::InitEntity();
    Waiting->SetActive(false);
}

void DANMatchForm::CloseForm() {
    MoxForm::CloseForm();
    if (auto sky = DANMatchScene::Instance())
        sky->Clear();
}

void DANMatchForm::Listen(bool on) {
    Hearing change(this, on);
    change(EventType::ComeInGame, &DANMatchForm::Refresh);
    change(EventType::PlayerReady, &DANMatchForm::OnPlayerReady);
    change(MessageTypes::AiCreatSure, &DANMatchForm::OnAvatar);
}

void DANMatchForm::Refresh() {
    auto match = DANGameMain::Instance();
    if (!match || !match->gamemodel)
        return;
    const auto players = match->gamemodel->useriddic.m_base_key();
    // CurPlayerCount is how many the match wants, the keys are who is there: with 8 wanted and 5
    // there, the title asks for 3 more.
    const int all = match->gamemodel->CurPlayerCount(), missing = all - int(players.size());
    Waiting->SetActive(true);
    Title->SetText(missing > 0 ? Translated("再来{0}人就降落", {ToText(missing)})
                               : Translated("马上降落"));
    // Places are added but not removed. Those beyond the last player get an empty id below, which
    // hides their head.
    while (Places->ChildCount() < std::max(all, int(players.size())))
        Place->Copy(Places)->SetActive(true);
    for (int i = 0; i < Places->ChildCount(); ++i)
        PlayerNames::ShowHead(*Places->Child(i), i < int(players.size()) ? players[i] : "");
}

void DANMatchForm::OnClickBack() {
    if (auto match = DANGameMain::Instance())
        match->GameQuit();
}
