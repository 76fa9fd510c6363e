/*
 * Runs the panels in which the user acts: votes, night actions, the badge, and their own talk.
 * Most steps go the same way: a call with the time opens the panel and feeds the title bar, a
 * button hands the choice to a controller, and a message closes the panel. The sheriff's, the
 * witch's and the talk panel are opened by a call of their own, and the time then only updates the
 * title. The panels share titleBar, where each step is known by its plane.
 */
#include "games/werewolf/views/LRSOperaplane.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "engine/controls/Button.h"
#include "engine/controls/TimeRing.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSTalkCtr.h"
#include "games/werewolf/LRSVoteCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSTopView.h"
#include "games/werewolf/views/LRSVotePanel.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(LRSOperaplane, Behaviour,
         FIELDS(titleBar, jzvoteplane, fangzhuplane, policeplane, wolfkillplane, nvplane,
                yuyanjiaplane, talkplane, lierenplane, jztransferplane, giveBtn, nvfangqiBtn,
                yuyanjiafangqiBnt, talkoverbtn, lierengivebtn, jztransfergiveBtn, nvduyaoBtn,
                nvjieyaoBtn, poisonLeft, antidoteLeft, micpro, talkmicpro, talkusericon),
         METHODS(RunForPolice, DontRunForPolice, GiveUpVote, GiveUpExile, GiveUpKill, TakePoison,
                 TakeAntidote, DoNothing, GiveUpLook, GiveUpShot, KeepBadge, EndTalk))

void LRSOperaplane::Created() {
    // The controllers end a step by message, so a panel closes in the same way whether the user
    // acted or not.
    Hearing hears(this);
    hears(LRSmessages::LRSclosejingxaunjingzhang, &LRSOperaplane::CloseApplyPolice);
    hears(LRSmessages::LRSclosejzvoteplane, &LRSOperaplane::HideJZVotePlane);
    hears(LRSmessages::LRSclosefangzhuvoteplane, &LRSOperaplane::HideFangZhuPlane);
    hears(LRSmessages::LRSclosewolfkilloperaplane, &LRSOperaplane::HideWolfKillPlane);
    hears(LRSmessages::LRSclosenvoperaplane, &LRSOperaplane::HideNvPlane);
    hears(LRSmessages::LRScloseyuyanjiaoperaplane, &LRSOperaplane::HideYuYanJiaPlane);
    hears(LRSmessages::LRScloselierenplane, &LRSOperaplane::HideLieRenPlane);
    hears(LRSmessages::LRStransferjzplane, &LRSOperaplane::Hidejztransferplane);
    hears(LRSmessages::LRSclosetalkplane, &LRSOperaplane::HideTalkPlane);
    hears(LRSmessages::LRSyunyinvolume, &LRSOperaplane::SetYuYinVolume);
}

void LRSOperaplane::Show(const Ref<Node>& plane, const Ref<Node>& giveUp, const char* title,
                         int time) {
    // Show runs again with each new time. The button comes on only as the panel opens; otherwise
    // the next time would bring it back after the user had given up.
    if (!plane->IsSwitchedOn()) {
        plane->SetActive(true);
        giveUp->SetActive(true);
    }
    titleBar->ShowStep(plane, Translated(title), time);
}
void LRSOperaplane::Hide(const Ref<Node>& plane) {
    // With the plane off, the next Show counts as a new opening and offers the button again.
    // HideStep needs the same plane that ShowStep was given.
    plane->SetActive(false);
    titleBar->HideStep(plane);
}

// -- The sheriff -------------------------------------------------------------------------------------------------------

void LRSOperaplane::ApplyPolice() { policeplane->SetActive(true); }
void LRSOperaplane::PoliceTime(int time) {
    // Unlike Show, a time that arrives late must not open the panel again.
    if (policeplane->IsSwitchedOn()) // off once they have decided
        titleBar->ShowStep(policeplane, Translated("开始竞选警长"), time);
}
void LRSOperaplane::RunForPolice() {
    CloseApplyPolice();
    // The argument is true for staying out, so running passes false.
    LRSVoteCtr::Instance()->ApplyPoliceRequest(false);
}
void LRSOperaplane::DontRunForPolice() {
    CloseApplyPolice();
    LRSVoteCtr::Instance()->ApplyPoliceRequest(true);
}

void LRSOperaplane::JZTransfer(int time) {
    Show(jztransferplane, jztransfergiveBtn, "警徽转交", time);
}
void LRSOperaplane::HideJZTransferGiveBtn() { jztransfergiveBtn->SetActive(false); }
void LRSOperaplane::KeepBadge() {
    // Only the button goes at once, which stops a second tap; the panel waits for
    // LRStransferjzplane.
    HideJZTransferGiveBtn();
    LRSOperationCtr::Instance()->JZTransferGiveClick();
}

// -- Votes of the village ----------------------------------------------------------------------------------------------

void LRSOperaplane::JZVoteTime(int time) { jzvoteplane->ShowTime("谁来当警长?", time); }
void LRSOperaplane::HideJZVotePlane() { jzvoteplane->Hide(); }
void LRSOperaplane::GiveUpVote() {
    // The panel lets go before the controller is told, as in GiveUpExile.
    jzvoteplane->LetGo();
    LRSVoteCtr::Instance()->CencleJZVote();
}

void LRSOperaplane::FangZhuTime(int time) { fangzhuplane->ShowTime("放逐谁?", time); }
void LRSOperaplane::HideFangZhuPlane() { fangzhuplane->Hide(); }
void LRSOperaplane::GiveUpExile() {
    fangzhuplane->LetGo();
    LRSVoteCtr::Instance()->CancleFangZhuVote();
}

// -- By night ----------------------------------------------------------------------------------------------------------

void LRSOperaplane::WolfKillOpera(int time) { Show(wolfkillplane, giveBtn, "选择淘汰目标", time); }
void LRSOperaplane::HideWolfGiveBtn() { giveBtn->SetActive(false); }
void LRSOperaplane::GiveUpKill() {
    // The button goes before the request, so giving up cannot be sent twice. The panel stays until
    // LRSclosewolfkilloperaplane.
    HideWolfGiveBtn();
    LRSVoteCtr::Instance()->CancleKillUser();
}

void LRSOperaplane::YuYanJiaOpera(int time) {
    Show(yuyanjiaplane, yuyanjiafangqiBnt, "预言家行动", time);
}
void LRSOperaplane::HideYuyanjiaFangQiBtn() { yuyanjiafangqiBnt->SetActive(false); }
void LRSOperaplane::GiveUpLook() {
    // As with the wolves, the panel remains after giving up and is closed by its message.
    HideYuyanjiaFangQiBtn();
    LRSOperationCtr::Instance()->YuYanJiaGiveClick();
}

void LRSOperaplane::LieRenOpera(int time) { Show(lierenplane, lierengivebtn, "猎人开枪", time); }
void LRSOperaplane::LieRenHideGiveBtn() { lierengivebtn->SetActive(false); }
void LRSOperaplane::GiveUpShot() {
    LieRenHideGiveBtn();
    LRSOperationCtr::Instance()->LieRenGiveClick();
}

// -- The witch ---------------------------------------------------------------------------------------------------------

constexpr eLRSOpera Poison = eLRSOpera::OperationPoison_nvduyao,
                    Antidote = eLRSOpera::OperationRevival_nvjieyao;

void LRSOperaplane::ShowNvPlane(const LRSOperationCtr::Offers& Operations, eLRSOpera inHand) {
    auto isOffered = [&](eLRSOpera potion) {
        // A potion is on offer only with at least one target: a missing entry and an empty list
        // both disable its button. contains comes first because at needs the entry to exist.
        return Operations.contains(potion) && !Operations.at(potion).empty();
    };
    titleBar->HideDuiJuPlane(); // the open story would cover the potions
    nvplane->SetActive(true);
    // Set on each call, not only on opening as in Show, since new offers give her a new choice.
    nvfangqiBtn->SetActive(true);
    nvduyaoBtn->SetInteractable(isOffered(Poison));
    nvjieyaoBtn->SetInteractable(isOffered(Antidote));
    ShowPotions(inHand);
}
void LRSOperaplane::NvWuOpera(int time) {
    if (nvplane->IsSwitchedOn()) // off once she has decided to do nothing
        titleBar->ShowStep(nvplane, Translated("女巫行动"), time);
}

void LRSOperaplane::HideNvPlane() {
    // Hide knows nothing of the button, and this panel does not open through Show, so it is
    // switched off here.
    Hide(nvplane);
    nvfangqiBtn->SetActive(false);
}

void LRSOperaplane::ShowPotions(eLRSOpera inHand) {
    auto witch = LRSDataCtr::Instance()->selfUser;
    // The potion in hand is shown as spent already: with both left and Poison in hand the labels
    // read X0 and X1. Without a user both read X0.
    poisonLeft->SetText(witch && witch->Poison == 1 && inHand != Poison ? "X1" : "X0");
    antidoteLeft->SetText(witch && witch->Revival == 1 && inHand != Antidote ? "X1" : "X0");
}
void LRSOperaplane::TakePoison() { TakePotion(Poison); }
void LRSOperaplane::TakeAntidote() { TakePotion(Antidote); }
void LRSOperaplane::TakePotion(eLRSOpera potion) {
    // Changes the labels only, not the user's data, so picking the other potion next shows the
    // first as X1 again.
    ShowPotions(potion);
    LRSOperationCtr::Instance()->NvToOpera(potion);
}
void LRSOperaplane::DoNothing() {
    LRSOperationCtr::Instance()->NvToOpera(eLRSOpera::OperationCancel); // which closes this panel
}

// -- The user's own turn -----------------------------------------------------------------------------------------------

static void ShowOwnSeatTalks(bool talks) {
    // Without a user of their own in the game there is no seat to mark, and nothing is sent.
    if (auto user = LRSDataCtr::Instance()->selfUser)
        Watcher::Dispatch(LRSmessages::LRSfayantip, talks, user->sit);
}

void LRSOperaplane::ShowTalk(const std::string& usrl) {
    talkoverbtn->SetActive(true); // also when the message of the last turn's end was lost
    // A repeated call ends here, so the head is not loaded again and the seat not marked twice.
    if (talkplane->IsSwitchedOn())
        return;
    talkplane->SetActive(true);
    PictureLoader::ShowHead(talkusericon, usrl);
    ShowOwnSeatTalks(true);
}
void LRSOperaplane::TalkTime(int time) {
    titleBar->ShowStep(talkplane, Translated("你发言中"), time);
}
void LRSOperaplane::HideTalkPlane() {
    Hide(talkplane);
    // Takes back the mark that ShowTalk set on the seat.
    ShowOwnSeatTalks(false);
}
void LRSOperaplane::EndTalk() {
    // Ends the offer to stop at once; the panel and the seat's mark last until LRSclosetalkplane.
    talkoverbtn->SetActive(false);
    LRSTalkCtr::Instance()->OverTalk();
}

void LRSOperaplane::SetYuYinVolume(const std::string&, float volume) {
    // The message comes for other speakers, too, and the id is ignored, so both bars follow
    // whoever was heard last.
    micpro->SetValue(volume);
    talkmicpro->SetValue(volume);
}
