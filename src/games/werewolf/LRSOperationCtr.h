// LRSOperationCtr: what single people may do: the witch's potions, the seer's look, the hunter's shot, and the sheriff's
// badge on its way to the next one.
#pragma once

#include "core/Singleton.h"
#include "games/werewolf/LRSCountdown.h"

class LRSEvent;
namespace Protos {
struct UserOperationPush;
struct UserOperationResponse;
} // namespace Protos

class LRSOperationCtr final : public CSingletion<LRSOperationCtr> {
    DESCRIBED(LRSOperationCtr)
    LRSOperationCtr();

    using Offers = Map<eLRSOpera, List<std::string>>; // what is offered, and at whom

    // -- What the server says ------------------------------------------------------------------------------------------
    void UserOperationPush(const Protos::UserOperationPush& push);
    void UserOperationResponse(const Protos::UserOperationResponse& response);
    void GodEventStartPush(const Shared<LRSEvent>& event);
    void GodEventDonePush(const Shared<LRSEvent>& event);
    void LieRenStartPush(const Shared<LRSEvent>& event);
    void LieRenDonePush(const Shared<LRSEvent>& event);
    void EventPoliceTransferStart(const Shared<LRSEvent>& event);
    void EventPoliceTransferDone(const Shared<LRSEvent>& event);

    // -- What the user does --------------------------------------------------------------------------------------------
    void NvToOpera(eLRSOpera opera); // takes a potion, or does nothing tonight
    void YuYanJiaGiveClick() { Decline(eLRSOpera::OperationCancel); }
    void LieRenGiveClick() { Decline(eLRSOpera::OperationCancel); }
    void JZTransferGiveClick() { Decline(eLRSOpera::OperationPoliceTransfer); } // to nobody

    void EndTurn(); // whatever is open: it ended while the link was lost
    void Reset(bool isdestory);

private:
    void NvWuOperaClick(const std::string& userid);
    void YuYanJiaUserOperaClick(const std::string& userid);
    void LieRenKillUser(const std::string& userid);
    void ClickTransferJZ(const std::string& userid);

    void StartOpera(int seconds);
    void Offer(eLRSOpera opera, const Callback<std::string>& act,
               const char* says = "选择{0}"); // see PlayerChoice
    void Choose(eLRSOpera opera, const std::string& userid);
    void Decline(eLRSOpera opera);
    void Tell(const std::string& userid, OperaResultPlaneType result); // in a moment
    void ClosePanels();
    void CloseTurn();
    void GiveBadge(const std::string& from, const std::string& to);

    int groupid = -1; // nothing is offered
    Offers Operations;
    eLRSOpera curnvLRSOpera{}; // the potion in the witch's hand
    LRSCountdown countdown_;
    StepTimers results_;
    StepTimer unanswered_;
};
