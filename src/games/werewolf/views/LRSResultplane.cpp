/*
 * Opens when LRSshowgameresultplane is dispatched, sets headline and verdict by the outcome, and
 * copies one cell for each user into the grid of the wolves or of the others. A countdown then
 * calls NextClick by itself. Both ways out go through Hide, which also stops that countdown.
 */
#include "games/werewolf/views/LRSResultplane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSResetCtr.h"
#include "games/werewolf/LRSResultCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSResultUserItem.h"
#include "games/werewolf/views/LRSTopView.h"

DESCRIBE(LRSResultplane, Behaviour,
         FIELDS(resultnode, cellTemplate, hrtitle, lrtitle, nobody, hrgrid, lrgrid, won, lost, why,
                daojishi),
         METHODS(BackClick, NextClick))

void LRSResultplane::Created() {
    Watcher::On(LRSmessages::LRSshowgameresultplane, {this, &LRSResultplane::SetAcitve});
}

void LRSResultplane::SetAcitve(bool isshow, int state) {
    constexpr int Stays = 15; // seconds
    resultnode->SetActive(isshow);
    // Stopped on opening and closing alike, so a countdown from before cannot go on into the new
    // one.
    readygameTimer.Close();
    if (!isshow)
        return;
    hrtitle->SetActive(state == LRSResultCtr::GoodWin);
    lrtitle->SetActive(state == LRSResultCtr::WolvesWin);
    nobody->SetActive(state != LRSResultCtr::GoodWin && state != LRSResultCtr::WolvesWin);
    const auto& own = LRSDataCtr::Instance()->selfUser; // none: only watched
    // Everybody but a wolf belongs to the good side. A watcher gets that side as well, but the two
    // lines below ask for own first and show them neither verdict.
    const int ownSide = own && own->identity == eLRSIdentity::Wolf ? LRSResultCtr::WolvesWin
                                                                   : LRSResultCtr::GoodWin;
    won->SetActive(own && state == ownSide);
    // Reads the switch of nobody, so that must be set before. If no side has won, nobody has lost
    // either.
    lost->SetActive(own && state != ownSide && !nobody->IsSwitchedOn());
    ShowTranslated(why, LRSResultCtr::Instance()->why);
    (state == LRSResultCtr::WolvesWin ? lrgrid : hrgrid)->Parent()->SetFirstSibling();
    AddEverybody();
    readygameTimer.CountDown(Stays, {this, &LRSResultplane::ShowTime},
                             {this, &LRSResultplane::NextClick});
}

void LRSResultplane::AddEverybody() {
    for (const auto& [userid, user] : LRSDataCtr::Instance()->userDic) {
        auto cell =
            cellTemplate->ThisNode().Copy(user->identity == eLRSIdentity::Wolf ? lrgrid : hrgrid);
        // A copy comes as its template stands, so it is switched on in any case.
        cell->SetActive(true);
        cell->Get<LRSResultUserItem>()->SetData(*user);
    }
}

void LRSResultplane::ShowTime(int left) {
    daojishi->SetText(Translated("{0}后自动进入场景", {LRSTopView::Clock(left)}));
}

void LRSResultplane::Hide() {
    resultnode->SetActive(false);
    readygameTimer.Close();
}
void LRSResultplane::BackClick() {
    // Before going home, as the countdown would otherwise still call NextClick.
    Hide();
    LRSResetCtr::Instance()->BackHome(true);
}
void LRSResultplane::NextClick() {
    Hide();
    LRSResetCtr::Instance()->ToNextGame();
}
