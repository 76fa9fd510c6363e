// SimplePetSp: a pet in a room. Those of others go where their owners' clients have them, softly, a moment later;
// SimplePetSpMine runs after the user.
#pragma once

#include "inventory/pets/SimplePetMgr.h"
#include "inventory/pets/SimplePetTuning.h"

struct CFG_Vantor_pets;
namespace engine {
class Animator;
}
class Ai;

namespace SimplePet {

// What it does, for its animator's "anitype".
enum class PetGait { Stay, Run, Play, Jump };

class SimplePetSp : public Behaviour {
    DESCRIBED(SimplePetSp)

    virtual void SetData(const std::string& userId, const Shared<CFG_Vantor_pets>& row);
    void SetOtherData(const PetPose& told);
    virtual void Des(); // it goes

    const std::string& GetUid() const { return uid; }
    int GetAniType() const { return int(anitype); }

    // Of its jump's animation, which says when it flies.
    virtual void JumpStart() {}
    virtual void JumpFall() {}
    virtual void JumpEnd() {}

protected:
    void PerFrame() override;
    void LateFrame() override;
    void PlayAniSetInt(PetGait gait);
    void AniSpeedChange(float speed);
    void ShowEffect(); // of its coming; once
    void Glide(float time);

    SimplePetTuning tuning;
    Ref<engine::Animator> ani;

private:
    std::string uid;
    PetGait anitype = PetGait::Stay;
    bool hasCreateEffect = false;

    struct Pose {
        Vector3 position;
        Quaternion rotation;
    };
    std::optional<Pose> InHands(const Ai& owner) const; // seen from them
    void GoAlong(const Ai& owner, float time);
    void ShowLike(const Ai& owner);
    bool IsInArms(const Ai& owner) const;

    Pose from_, to_;
    std::optional<Pose> held_, holds_; // where its owner has it, and where it is on the way there
    bool isNews_ = false;
    float elapsed_ = 0;
    float silence_ = 0; // seconds since its owner's client told anything
    bool isTold_ = false;
    float shown_ = 1;
};

// On the node of a pet's animator, which tells it of its jump.
class SimplePetAni final : public Behaviour {
    DESCRIBED(SimplePetAni)
    void SetSp(const Ref<SimplePetSp>& pet) { sp = pet; }

private:
    void JumpStart() { sp ? sp->JumpStart() : void(); }
    void JumpFall() { sp ? sp->JumpFall() : void(); }
    void JumpEnd() { sp ? sp->JumpEnd() : void(); }
    Ref<SimplePetSp> sp;
};

} // namespace SimplePet
