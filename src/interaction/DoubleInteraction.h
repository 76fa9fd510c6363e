// DoubleInteraction: what two people in a room do together, such as a hug. One asks, the other agrees or doesn't,
// both clients show it, and either can let go; strangers see it too.
//
//   DoubleInteraction::GetInstance()->SendAction(DoubleAction::ClapHand, ai);
#pragma once

#include "core/Singleton.h"
#include "interaction/InteractTypeSet.h"
#include "room/RoomService.h"

namespace Protos {
struct SendPlayerInter;
}

class DoubleInteraction final : public Singleton<DoubleInteraction>, public RoomService {
    DESCRIBED(DoubleInteraction)

    static void Share(); // hears what others say of it

    void SendAction(DoubleAction action, const Ref<Ai>& ai); // asks them
    void CancelDoubleAction();                               // lets go
    void End(const Ref<Ai>& ai);          // whatever that avatar is doing with somebody
    bool IsWith(const Ref<Ai>& ai) const; // the user hugs them, say
    void OnGone(const Ref<Ai>& ai);
    // The user's avatar stands again, and the other hears `type`: 2 takes an invitation back.
    void InitiatInviterefuse(int ActionType, const Ref<Ai>& ai, int type);
    void RoomLevel() override { ExitScene(); }
    void ExitScene();

    // -- For the pairs -----------------------------------------------------------------------------------------
    static constexpr const char* Nobody = "567"; // told when it's over with whoever it was
    void CrearInteractDoubleAction(const Shared<InteractTypeSet>& pair) {
        std::erase(intsactiList, pair);
    }
    void After(float seconds, const Callback<>& then) { StartRoutine(Wait(seconds, then)); }

protected:
    void Created() override;
    void PerFrame() override;

private:
    // What the two say to each other.
    enum Step { Invite, Accept, Close, Refuse, Acknowledge, Cancel };

    static Routine Wait(float seconds, Callback<> then);
    void ReceiverInvite(const Protos::SendPlayerInter& message, bool isstart);
    void OnInvited(const Protos::SendPlayerInter& message, const Ref<Ai>& ai);
    void ExecuteResponedAction(const Protos::SendPlayerInter& message, const Ref<Ai>& ai,
                               bool state);
    void StartBystanders(const Protos::SendPlayerInter& message);
    void AiCreatSure(const Ref<Ai>& ai);
    void OnLinkLost(const std::string& userId, int isLost);
    void OnOwnLinkLost();
    void OnBlocked(const std::string& userId);

    // A new pair.
    Shared<InteractTypeSet> GetInteractTypeSet(const Ref<RoleBase>& front,
                                               const Ref<RoleBase>& back);
    Shared<InteractTypeSet> GetStopRole() const;                      // the user's own
    Shared<InteractTypeSet> GetStopAi(const Ref<RoleBase>& ai) const; // any with that avatar

    std::vector<Shared<InteractTypeSet>> intsactiList;
    // Began before the user came, and their avatars are still to come.
    std::vector<Protos::SendPlayerInter> AiWait;
};
