// SimplePetSpMine: the user's own pet in a room: it stays near them, plays, runs after them, and jumps over what is in its
// way. It is put away when they swim or drive.
#pragma once

#include "inventory/pets/SimplePetSp.h"

namespace engine {
class CharacterController;
}

namespace SimplePet {

class SimplePetSpMine final : public SimplePetSp {
    DESCRIBED(SimplePetSpMine)

    void SetData(const std::string& userId, const Shared<CFG_Vantor_pets>& row) override;
    void Des() override;
    void JumpStart() override;
    void JumpFall() override;
    void JumpEnd() override;

protected:
    void PerFrame() override;

private:
    enum class State { Stay = 0, Follow = 1, Play = 2, StepBack = 6, Jump = 7, Rise = 8, Fall = 9 };

    void Listen(bool on);
    void ShowPre(bool isElsewhere); // in the water, or in a vehicle
    void ChangeType(State state);
    void PlayType(float time);
    bool IsOwnerAshore() const;
    static bool IsCarried(); // its owner
    bool IsLeftBelow() const;
    void StayNear(float time, float distance);
    void Run(float time, float distance);
    void WaitAshore(float time);
    void StepBack(float time);
    void CheckStuck(float time);
    void ToOwner();
    void Face(Vector3 way);
    void Move(Vector3 way, float time); // units a second; and it falls
    float Hurdle() const;               // the height of what is ahead

    Ref<Node> tran_follow;
    Ref<engine::CharacterController> mover_;
    State type = State::Stay;
    float waitTime = 0, kaSiTime = 0;
    Vector3 daotuiV;  // where it was when it last got on
    float falls_ = 0; // units a second
    float rises_ = 0; // while it jumps
    Vector3 ahead_;   // and where to
};

} // namespace SimplePet
