/*
 * Offers the user the moves that the server allows and sends back the choice. UserOperationPush
 * stores an offer with its group id, StartOpera opens the panel, the countdown and the choice of
 * players that fit it, and a click or a refusal goes through Choose to the server.
 * UserOperationResponse then plays the result, or opens the offer again after an error. The steps
 * of the game show the others that somebody is being waited for, and close what is still open when
 * a turn ends.
 */
#include "games/werewolf/LRSOperationCtr.h"

#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSCfg.h"
#include "games/werewolf/LRSChoice.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRS3DEffectCtr.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "games/werewolf/views/LRSOperaplane.h"
#include "games/werewolf/views/LRSView.h"
#include "net/Begun.h"
#include "net/http/ErrorCallback.h"
#include "proto/result.pb.h"
#include "proto/werewolf.pb.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(LRSOperationCtr, CSingletion<LRSOperationCtr>)

using M = LRSmessages;
using enum eLRSOpera;
using enum eLRSIdentity;

LRSOperationCtr::LRSOperationCtr() {
    Watcher::On(M::LRSRESETDATA, {this, &LRSOperationCtr::Reset});
}

// The delayed results and the wait for an answer go as well; otherwise a result of the old game
// could pop up in the next one.
void LRSOperationCtr::Reset(bool) {
    countdown_.Close();
    results_.Close();
    unanswered_.Close();
    groupid = -1;
    Operations.clear();
    curnvLRSOpera = {};
}

static void Play(const char* cue) { LRSAudioCtr::GetInstance()->PlayAudio(cue, LRSAudioCtr::Fire); }
static bool Is(eLRSIdentity identity) { return LRSDataCtr::Instance()->IsSelf(identity); }
// Gives null while no page is open, so callers have to test it.
static Ref<LRSOperaplane> Panel() {
    auto view = LRSController::View();
    return view ? view->operaPlane : nullptr;
}

// -- What is offered -----------------------------------------------------------------------------------------------

void LRSOperationCtr::UserOperationPush(const Protos::UserOperationPush& push) {
    Log::Info(Format("用户操作推送...{0}", push.Oplist.size()));
    // After a lost link the same offer comes again, with the potion still in hand.
    if (std::exchange(groupid, int(push.GroupId)) != int(push.GroupId))
        curnvLRSOpera = {};
    // The offer is replaced as a whole. A move that is no longer in it finds no targets in Offer
    // or NvToOpera and does nothing.
    Operations.clear();
    for (const auto& one : push.Oplist)
        Operations[eLRSOpera(one.Code)] = {one.Targets.begin(), one.Targets.end()};
    StartOpera(int(push.T));
}

// Runs for a new offer, and again with the seconds that are left when the server refuses a choice.
// The badge is asked for before the role: a sheriff who is also witch, seer or hunter would
// otherwise get the panel of that role.
void LRSOperationCtr::StartOpera(int seconds) {
    ClosePanels(); // after a lost link the same offer may still be open
    if (Operations.contains(OperationPoliceTransfer)) {
        Offer(OperationPoliceTransfer, {this, &LRSOperationCtr::ClickTransferJZ});
        countdown_.Start(seconds, &LRSOperaplane::JZTransfer);
    } else if (Is(Witch_nvwu)) {
        if (auto panel = Panel())
            panel->ShowNvPlane(Operations, curnvLRSOpera);
        countdown_.Start(seconds, &LRSOperaplane::NvWuOpera);
        // The same offer came again with a potion picked but not used. ClosePanels has just
        // cleared its marks and targets, so the potion is picked anew.
        if (curnvLRSOpera != eLRSOpera())
            NvToOpera(curnvLRSOpera);
    } else if (Is(Prophet_yuyanjia)) {
        Offer(OperationVerify_yuyanjia, {this, &LRSOperationCtr::YuYanJiaUserOperaClick},
              "查验{0}");
        countdown_.Start(seconds, &LRSOperaplane::YuYanJiaOpera);
    } else if (Is(Hunter)) {
        Offer(OperationHunt, {this, &LRSOperationCtr::LieRenKillUser});
        countdown_.Start(seconds, &LRSOperaplane::LieRenOpera);
    }
}

void LRSOperationCtr::Offer(eLRSOpera opera, const Callback<std::string>& act, const char* says) {
    // The shot and the poison harm their target, the other moves do not; PlayerChoice is told the
    // opposite.
    const bool harms = opera == OperationHunt || opera == OperationPoison_nvduyao;
    // If the move is not part of the offer, no choice of players begins.
    if (const auto* targets = Operations.Get(opera))
        PlayerChoice::Instance()->Begin({*targets, act, groupid, says, !harms});
}

// -- The user's choice ---------------------------------------------------------------------------------------------

// If the answer is lost, the room's record is asked for: nothing else would tell the seer the card.
void LRSOperationCtr::Choose(eLRSOpera opera, const std::string& userid) {
    constexpr float Patience = 5; // seconds
    LRSSync::Instance()->OperationRequest(groupid, opera, userid);
    PlayerChoice::Instance()->End();
    curnvLRSOpera = {};
    // A refusal has no result to wait for, so only a choice with a target starts the timer. Any
    // answer closes it in UserOperationResponse.
    if (!userid.empty())
        unanswered_.Start(
            Patience, {NetworkController::GetInstance(), &NetworkController::RoomRestoreRequest});
}

// An empty id stands for nobody. It needs no list of targets, and an answer with an empty target
// shows no result.
void LRSOperationCtr::Decline(eLRSOpera opera) { Choose(opera, ""); }

// Picking a potion sends nothing yet; the request goes out when a player is chosen. Until then the
// witch may change to the other potion, which replaces targets and marks. Doing nothing is sent at
// once.
void LRSOperationCtr::NvToOpera(eLRSOpera opera) {
    if (opera == OperationCancel) {
        Watcher::Dispatch(M::LRSclosenvoperaplane);
        return Decline(OperationCancel);
    }
    // A potion that is not offered leaves the one in hand as it was.
    const auto* targets = Operations.Get(opera);
    if (!targets)
        return;
    curnvLRSOpera = opera;
    bool isPoison = opera == OperationPoison_nvduyao;
    Offer(opera, {this, &LRSOperationCtr::NvWuOperaClick}, isPoison ? "毒{0}" : "救{0}");
    LRSChoice::ClearMarks();
    for (const std::string& userid : *targets)
        LRSChoice::Mark(userid, isPoison ? SelectGouGouType::duyao : SelectGouGouType::jieyao);
    // Has to stay last: the click may lead straight to NvWuOperaClick, which needs the potion in
    // curnvLRSOpera and the choice already begun.
    if (targets->size() == 1) // a single target is chosen at once
        if (auto user = LRSDataCtr::Instance()->GetData(targets->front()))
            LRSController::GetInstance()->BtnClick(user);
}

void LRSOperationCtr::NvWuOperaClick(const std::string& userid) {
    Watcher::Dispatch(M::LRSclosenvoperaplane); // she may use one potion a night
    // The potion is passed by value, so Choose can empty curnvLRSOpera without changing what is
    // sent.
    Choose(curnvLRSOpera, userid);
}

// The seer, the hunter and the sheriff share this order: mark the player, take away the button for
// refusing, then send. With the button gone, no refusal can follow the choice from there.
void LRSOperationCtr::YuYanJiaUserOperaClick(const std::string& userid) {
    LRSChoice::Mark(userid, SelectGouGouType::duihao);
    if (auto panel = Panel())
        panel->HideYuyanjiaFangQiBtn();
    Choose(OperationVerify_yuyanjia, userid);
}

void LRSOperationCtr::LieRenKillUser(const std::string& userid) {
    LRSChoice::Mark(userid, SelectGouGouType::duihao);
    if (auto panel = Panel())
        panel->LieRenHideGiveBtn();
    Choose(OperationHunt, userid);
}

void LRSOperationCtr::ClickTransferJZ(const std::string& userid) {
    LRSChoice::Mark(userid, SelectGouGouType::duihao);
    if (auto panel = Panel())
        panel->HideJZTransferGiveBtn();
    Choose(OperationPoliceTransfer, userid);
}

// -- What came of it -----------------------------------------------------------------------------------------------

void LRSOperationCtr::Tell(const std::string& userid, OperaResultPlaneType result) {
    // Two seconds leave room for the animation that starts with the answer. The id is copied, as
    // the response will be gone by then.
    results_.After(2, [=] { Watcher::Dispatch(M::LRSshowresulttipplane, true, userid, result); });
}

void LRSOperationCtr::UserOperationResponse(const Protos::UserOperationResponse& response) {
    // An error is an answer too, so the room's record need not be asked for.
    unanswered_.Close();
    if (response.Result && response.Result->Code != 0) {
        ErrorCallback::Error(*response.Result);
        // With 8 seconds left the offer opens again for 8 seconds. After CloseTurn groupid is -1
        // and it stays shut. Choose has emptied the witch's hand, so she picks her potion again.
        if (int seconds = countdown_.Left(); groupid != -1 && seconds > 0)
            StartOpera(seconds);
        return;
    }
    const std::string& target = response.Target;
    // The user had declined, and there is nothing to play.
    if (target.empty())
        return;
    auto people = LRSDataCtr::Instance();
    auto staging = LRS3DEffectCtr::Instance();
    switch (eLRSOpera(response.Operation)) {
    case OperationPoison_nvduyao:
        // A potion counts as used only now that the server has accepted it, not at the click.
        people->UseredPosion();
        staging->NvPlayAni(true);
        staging->NvDuTargetAni(target);
        return Tell(target, OperaResultPlaneType::nvwudu);
    case OperationRevival_nvjieyao:
        people->UseredRevival();
        staging->NvPlayAni(false);
        staging->NvEasterAni(target);
        return Tell(target, OperaResultPlaneType::nvwujie);
    case OperationVerify_yuyanjia:
        people->Verifed(target, response.VerifiedResult);
        Watcher::Dispatch(M::LRSyuyanjiaresult, response.VerifiedResult, people->SeatOf(target));
        staging->PlayYuYanJia(target);
        staging->YuYanJiaPlayAni();
        return Tell(target, response.VerifiedResult ? OperaResultPlaneType::yuyanjiahaoren
                                                    : OperaResultPlaneType::yuyanjialangren);
    // The hunter sees the victim go out with this answer. LieRenDonePush reports the same victim
    // again, which GoOut allows.
    case OperationHunt: people->SetHunted(target); return LRSEventCtr::Instance()->GoOut(target);
    case OperationPoliceTransfer: return GiveBadge(OwnId(), target);
    default: return;
    }
}

void LRSOperationCtr::GiveBadge(const std::string& from, const std::string& to) {
    auto people = LRSDataCtr::Instance();
    // The badge is taken before it is given, so if both ids are the same the player keeps it. An
    // empty id skips its half: from a player to nobody only takes the badge away.
    for (const auto& [userid, hasBadge] : {std::pair(from, false), std::pair(to, true)}) {
        if (userid.empty()) // the badge was torn, or nobody had it
            continue;
        people->SetPolice(userid, hasBadge);
        Watcher::Dispatch(M::LRSshowjingzhangidentityicon, people->SeatOf(userid), hasBadge);
    }
}

// -- Steps of the game ---------------------------------------------------------------------------------------------

void LRSOperationCtr::CloseTurn() {
    // Keeps a late error from opening the offer again. StartOpera calls ClosePanels alone, because
    // its offer must keep the group id.
    groupid = -1;
    ClosePanels();
}

void LRSOperationCtr::ClosePanels() {
    countdown_.Close();
    for (const auto& close :
         {M::LRSclosewaittime, M::LRSclosenvoperaplane, M::LRScloseyuyanjiaoperaplane,
          M::LRScloselierenplane, M::LRStransferjzplane})
        Watcher::Dispatch(close);
    PlayerChoice::Instance()->End();
    LRSChoice::ClearMarks();
}

// Only sounds start here, and only for the seer and the witch. Their panels open with
// UserOperationPush.
void LRSOperationCtr::GodEventStartPush(const Shared<LRSEvent>&) {
    if (Is(Prophet_yuyanjia)) {
        Play(LRSAudioName::wolf_bkg);
        Play(LRSAudioName::yyj_bkg);
    } else if (Is(Witch_nvwu)) {
        Play(LRSAudioName::witch_open);
        Play(LRSAudioName::nw_bkg);
    }
}

void LRSOperationCtr::GodEventDonePush(const Shared<LRSEvent>&) { EndTurn(); }

void LRSOperationCtr::EndTurn() {
    CloseTurn();
    // Stops all three without asking for the role, as the user may have heard any of them or none.
    for (auto cue : {LRSAudioName::wolf_bkg, LRSAudioName::yyj_bkg, LRSAudioName::nw_bkg})
        LRSAudioCtr::GetInstance()->StopAudio(cue);
}

void LRSOperationCtr::LieRenStartPush(const Shared<LRSEvent>& event) {
    Play(LRSAudioName::hunter_gun);
    // The hunter gets a countdown of his own from StartOpera. The others see a waiting time that
    // counts from the server's time of the step, so it is shorter for those who come late.
    if (!Is(Hunter))
        countdown_.Wait(Begun::At(event->createtime).Left(LRSCfg::DurationHunt),
                        LRSTipShowText::LieRenKill);
}

void LRSOperationCtr::LieRenDonePush(const Shared<LRSEvent>& event) {
    CloseTurn();
    std::string target = event->FirstTarget();
    // No target means that the hunter did not shoot, so nobody goes out.
    if (!target.empty())
        LRSEventCtr::Instance()->GoOut(target);
    // The hunter has had his result through UserOperationResponse; the text is for the others.
    if (event->users.Contains(OwnId()))
        return;
    if (target.empty())
        Toast("猎人未开枪");
    else
        Watcher::Dispatch(M::LRSshowresulttipplane, true, target, OperaResultPlaneType::lieren);
}

void LRSOperationCtr::EventPoliceTransferStart(const Shared<LRSEvent>& event) {
    auto self = LRSDataCtr::Instance()->selfUser;
    // The sheriff has the offer and its countdown; all others wait, also when there is no own user
    // at the table.
    if (!self || !self->ispolice)
        countdown_.Wait(Begun::At(event->createtime).Left(LRSCfg::DurationPoliceTransfer),
                        LRSTipShowText::JZTransfer);
}

void LRSOperationCtr::EventPoliceTransferDone(const Shared<LRSEvent>& event) {
    CloseTurn();
    // Without a giver no badge moves, but the panel below opens all the same. For the old sheriff
    // this repeats what the response did, with the same outcome.
    if (!event->users.empty())
        GiveBadge(event->FirstUser(), event->FirstTarget());
    Watcher::Dispatch(M::LRSshowresulttipplane, true, event->FirstTarget(),
                      OperaResultPlaneType::police);
}
