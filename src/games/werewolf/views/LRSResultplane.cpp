#include "games/werewolf/views/LRSResultplane.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSResetCtr.h"
#include "games/werewolf/LRSResultCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRSVoiceCtr.h"
#include "games/werewolf/views/LRSResultUserItem.h"
#include "games/werewolf/views/LRSTopView.h"

DESCRIBE(LRSResultplane, Behaviour,
         FIELDS(resultnode, cellTemplate, hrtitle, lrtitle, nobody, hrgrid, lrgrid, daojishi,
                listenBtn, speakBtn),
         METHODS(BackClick, NextClick, ListenBtnClick, SpeakBtnClick))

void LRSResultplane::Created() {
    Watcher::On(LRSmessages::LRSshowgameresultplane, {this, &LRSResultplane::SetAcitve});
}
void LRSResultplane::Destroyed() {
    Watcher::Off(LRSmessages::LRSshowgameresultplane, {this, &LRSResultplane::SetAcitve});
}

static void ShowOpen(Node& button, bool isOpen) {
    button.Find("open")->SetActive(isOpen);
    button.Find("close")->SetActive(!isOpen);
}
static bool Turn(Node& button) {
    const bool isOpen = !button.Find("open")->IsSwitchedOn();
    ShowOpen(button, isOpen);
    return isOpen;
}

void LRSResultplane::SetAcitve(bool isshow, int state) {
    constexpr int Stays = 15; // seconds
    resultnode->SetActive(isshow);
    readygameTimer.Close();
    if (!isshow)
        return;
    ShowOpen(*listenBtn, true);
    ShowOpen(*speakBtn, false);
    hrtitle->SetActive(state == LRSResultCtr::GoodWin);
    lrtitle->SetActive(state == LRSResultCtr::WolvesWin);
    nobody->SetActive(state != LRSResultCtr::GoodWin && state != LRSResultCtr::WolvesWin);
    (state == LRSResultCtr::WolvesWin ? lrgrid : hrgrid)->Parent()->SetFirstSibling();
    AddEverybody();
    T = Stays;
    ShowTime();
    readygameTimer.Start(Stays, {this, &LRSResultplane::NextClick}, {this, [this] {
                                                                         --T;
                                                                         ShowTime();
                                                                     }});
}

void LRSResultplane::AddEverybody() {
    for (const auto& [userid, user] : LRSDataCtr::Instance()->userDic) {
        auto cell =
            cellTemplate->ThisNode().Copy(user->identity == eLRSIdentity::Wolf ? lrgrid : hrgrid);
        cell->SetActive(true);
        cell->Get<LRSResultUserItem>()->SetData(*user);
    }
}

void LRSResultplane::ShowTime() {
    daojishi->SetText(Translated("{0}后自动进入场景", {LRSTopView::Clock(T)}));
}

void LRSResultplane::Hide() {
    resultnode->SetActive(false);
    readygameTimer.Close();
}
void LRSResultplane::BackClick() {
    Hide();
    LRSResetCtr::Instance()->BackHome(true);
}
void LRSResultplane::NextClick() {
    Hide();
    LRSResetCtr::Instance()->ToNextGame();
}

void LRSResultplane::ListenBtnClick() { LRSVoiceCtr::Instance()->ShieldVoice(!Turn(*listenBtn)); }
void LRSResultplane::SpeakBtnClick() {
    LRSVoiceCtr::Instance()->OpenVoice(
        Turn(*speakBtn), {this, [this](bool isOpen) { ShowOpen(*speakBtn, isOpen); }});
}
