/*
 * Leads the user's avatar onto a chair and off it, and seats the avatars of the others. A chair
 * that feels the user becomes curchair and brings up the button; the clicks only send requests
 * through LRSSync, and the avatar sits down in ReadyOk and gets up in LevelOk. Between the two,
 * moving the stick raises the question whether to leave, until GameStart ends that. SetChairs has
 * to run for each scene first, since seats are found through chairDic_.
 */
#include "games/werewolf/LRSChairCtr.h"

#include "core/events/MessageTypes.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRS3DEffectCtr.h"
#include "games/werewolf/views/LRSView.h"
#include "games/werewolf/views/LRSlevelplane.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/others/FreePlace.h"
#include "scene/LightSceneController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(LRSChairCtr, CSingletion<LRSChairCtr>)

static auto Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }

LRSChairCtr::LRSChairCtr() {
    Watcher::On(LRSmessages::LRSRESETDATA, {this, &LRSChairCtr::Reset});
    Watcher::On(LRSmessages::LRSreadyok, {this, &LRSChairCtr::OnSeat});
    Watcher::On(MessageTypes::AiCreatSure, {this, &LRSChairCtr::OnAvatar});
    Bus()->AddListener(GameCustomEvent::LRSGameStartDoSomething, {this, &LRSChairCtr::GameStart});
    Bus()->AddListener(GameCustomEvent::LRSTriggerChair, {this, &LRSChairCtr::TriggerChair});
}

void LRSChairCtr::SetChairs() {
    // Drops the chairs of the scene before, and curchair with them, so that nothing points there
    // even if this scene has no chairs.
    chairDic_.clear();
    curchair = nullptr;
    auto chairs = Node::FindInWorld("chairs");
    if (!chairs)
        return Log::Error("the camp has no chairs");
    for (Node* node : chairs->Children()) {
        auto chair = node->GetOrAdd<LRSChair>();
        // The seat number is the key, so of two chairs with the same number the later one stays.
        chairDic_[chair->Index] = chair;
    }
}

Ref<LRSChair> LRSChairCtr::GetChairById(int sit) const {
    const auto* chair = chairDic_.Get(sit);
    return chair ? *chair : nullptr;
}

// The chair felt last counts. Leaving one doesn't clear it, as another may feel the avatar, too.
void LRSChairCtr::TriggerChair(const Any& chair) {
    curchair = chair.As<Ref<LRSChair>>();
    OfferSeat();
}

void LRSChairCtr::OfferSeat() {
    // Falls back on another chair that still feels the avatar. Say it enters 3, enters 4 and
    // leaves 4: curchair is 4 with iscomeing false, so the loop picks 3 and the button stays. If
    // no chair feels it, curchair is kept but the button is hidden.
    if (!curchair || !curchair->iscomeing)
        for (const auto& [sit, other] : chairDic_)
            if (other && other->iscomeing)
                curchair = other;
    Bus()->Broadcast(GameCustomEvent::LRSreadybtnshow, curchair && curchair->iscomeing);
}

// -- What the user asks for ------------------------------------------------------------------------------------------

void LRSChairCtr::ClickReady() {
    if (curchair)
        LRSSync::Instance()->PrepareRequest(curchair->Index, true);
}

void LRSChairCtr::ClickReadyByUi(int sit) {
    // Without a chair of this number curchair becomes null, and ClickReady then sends nothing.
    curchair = GetChairById(sit);
    Bus()->Broadcast(GameCustomEvent::LRSreadybtnshow, false);
    ClickReady();
}

void LRSChairCtr::ClickLeave(bool isleave) {
    // The user stays seated. CheckLeave stopped listening when it raised the question, so the
    // stick has to be watched again.
    if (!isleave)
        return WatchStick(true);
    if (auto user = LRSDataCtr::Instance()->selfUser)
        LRSSync::Instance()->PrepareRequest(user->sit, false);
}

// Puts back what the request took away: the button after a refused seat, the watch on the stick
// after a refused leave.
void LRSChairCtr::Refused(bool isReady) {
    if (isReady)
        OfferSeat();
    else if (!LRSEventCtr::Instance()->HasBegun()) // during a game the stick moves the ghost
        WatchStick(true);
}

void LRSChairCtr::WatchStick(bool on) {
    // Taken off first in either case, so calling this twice with true doesn't leave CheckLeave
    // subscribed twice.
    Watcher::Off(MessageTypes::movehandle, {this, &LRSChairCtr::CheckLeave});
    if (on)
        Watcher::On(MessageTypes::movehandle, {this, &LRSChairCtr::CheckLeave});
}

void LRSChairCtr::CheckLeave(float x, float y) {
    // A stick at rest reports 0, 0, which is no wish to get up.
    if (x == 0 && y == 0)
        return;
    // Stops before asking, as the stick goes on reporting while it is held and each report would
    // raise the question again.
    WatchStick(false);
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    Bus()->Broadcast(GameCustomEvent::LRSLeavebtnshow);
}

void LRSChairCtr::GameStart() {
    WatchStick(false);
    if (LRSDataCtr::Instance()->selfUser)
        return;
    // Whoever only watches can't walk during the game, so they go back to where people come in: there they hide nobody.
    auto player = PlayerController::GetInstance();
    // The order matters: the second call looks for a free place starting from the position that
    // the first one has just set.
    player->SetRolePosition(LightSceneController::GetInstance()->GetBornPosition());
    player->SetRolePosition(FreePlace::At(player->GetRolePosition()));
    Watcher::Dispatch(MessageTypes::camerastartpos);
}

// -- Who sits down, and gets up --------------------------------------------------------------------------------------

void LRSChairCtr::ReadyOk(int sit) {
    auto chair = GetChairById(sit);
    if (!chair)
        return;
    chair->SitDown(OwnPlayer());
    // Hides the button of a chair that has felt the avatar meanwhile.
    Bus()->Broadcast(GameCustomEvent::LRSreadybtnshow, false);
    // From here on the stick means a wish to get up.
    WatchStick(true);
}

void LRSChairCtr::LevelOk() {
    WatchStick(false);
    // Closes the question whether to get up: the seat may be lost while it is open.
    if (auto view = LRSController::View())
        view->slevelplane->SetShow(false);
    curchair = nullptr;
    // Goes by who occupies the chair, not by the user's seat number, so it doesn't depend on
    // whether LRSDataCtr still lists the user.
    for (const auto& [sit, chair] : chairDic_)
        if (chair && chair->IsTakenBy(OwnPlayer()))
            chair->GetUp();
}

void LRSChairCtr::OtherSited(int sit) {
    // Somebody else got the seat at which the user stands, so it is no longer on offer.
    if (curchair && curchair->Index == sit)
        Bus()->Broadcast(GameCustomEvent::LRSreadybtnshow, false);
}

void LRSChairCtr::OnSeat(const Shared<LRSUser>& user, bool isTaken) {
    auto chair = user ? GetChairById(user->sit) : nullptr;
    // The user's own avatar is left out, as ReadyOk and LevelOk move it.
    if (!chair || user->isself)
        return;
    if (!isTaken)
        return chair->GetUp();
    // If the avatar isn't here yet, the chair stays empty until OnAvatar repeats this call.
    if (auto ai = AiController::GetInstance()->GetAi(user->userid))
        chair->SitDown(ai);
}

// The avatar may come after somebody has sat down, or gone out.
void LRSChairCtr::OnAvatar(const Ref<Ai>& ai) {
    auto user = LRSDataCtr::Instance()->GetData(ai->AiUserId);
    if (!user)
        return;
    OnSeat(user, true);
    if (!user->IsAtTable())
        LRS3DEffectCtr::Instance()->PlayDead(user->userid, true);
}

// -- The end ---------------------------------------------------------------------------------------------------------

void LRSChairCtr::Reset(bool isdestory) {
    LRSSync::Instance()->StopWaiting();
    WatchStick(false);
    curchair = nullptr;
    for (const auto& [sit, chair] : chairDic_)
        if (chair)
            chair->Reset();
    // Between two games in the same scene the chairs are kept; only when the scene goes is the map
    // emptied.
    if (isdestory)
        chairDic_.clear();
}
