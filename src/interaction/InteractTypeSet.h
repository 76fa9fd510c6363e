// InteractTypeSet: two avatars that do something together. The one who asked is in front, the other behind;
// this client shows both, whichever of them is the user's own, or neither.
#pragma once

#include "interaction/DoubleAction.h"
#include "player/RoleBase.h"
#include "ui/stack/RoomButtons.h"

class Ai;
class Player;

class InteractTypeSet final : public Record {
    DESCRIBED(InteractTypeSet)
    using Gait = RoleBase::RoleAnimatorStateFiveLayer;

    InteractTypeSet(const Ref<RoleBase>& front, const Ref<RoleBase>& back)
        : front_(front), back_(back) {}

    void InitiativeSend(DoubleAction kind); // the user stands ready while the other is asked
    void Start(DoubleAction kind);          // the other has agreed
    void OnEnd();     // its clip has ended, or the other's, and the room hears of it
    void InviteEnd(); // everybody is as before; also when it never started

    static bool IsCarried(DoubleAction kind) { return kind >= DoubleAction::PrincessEmbrace; }
    // What the two play while the one in front leads: "invertFront_HoldHand_Run_Women".
    static std::pair<std::string, std::string> GetResponseAction(DoubleAction kind, Gait gait);

    bool IsOf(const Ref<RoleBase>& one) const { return front_ == one || back_ == one; }
    bool IsOwn() const; // the user is one of them
    Ref<RoleBase> OtherThan(const Ref<RoleBase>& one) const {
        return front_ == one ? back_ : front_;
    }
    bool HasStarted() const { return hasStarted_; }
    bool Carries(const Ref<RoleBase>& one) const {
        return hasStarted_ && IsCarried(currentDoubleEnum) && back_ == one;
    }
    // Who was carried, and can't step aside themselves.
    static void PutAside(Ai& ai, const RoleBase& carrier, DoubleAction kind);

    DoubleAction currentDoubleEnum = DoubleAction::Hug1;

private:
    bool IsInitiative() const; // the user is the one in front
    Ref<Player> User() const;

    void Place();
    void Play();
    void ShowBoth();
    void ListenForEnd(bool on);
    void OnEndOf(const Ref<RoleBase>& avatar); // two others
    void Carry();
    void SetFree(RoleBase& role);
    void GiveBack(Player& user);

    // -- Who leads moves both ----------------------------------------------------------------------------------
    void Lead(bool on);
    void SetMoveInput(float x, float y);
    void SetJump();
    void JumpEvent(const Ref<Player>& player);
    void ChangeAction(Gait gait);

    RoomButtons carried_;        // they go where the other one goes
    std::shared_ptr<void> seen_; // by the camera, both
    Ref<RoleBase> front_, back_;
    bool hasStarted_ = false;

    // Of who leads:
    Vector2 stick_;
    bool isJumping_ = false;
    Gait gait_ = Gait::none; // that shows
};
