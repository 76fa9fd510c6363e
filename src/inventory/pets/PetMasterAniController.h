// PetMasterAniController: pulls the user's hands a little to where their finger leads them, while they hold a pet.
#pragma once

namespace engine {
class Animator;
}

class PetMasterAniController final : public Behaviour { // on the node of the avatar's animator
    DESCRIBED(PetMasterAniController)

    void SetActive(bool on);           // from where the hands are
    void MoveHandTargets(Vector3 way); // in the world
    Vector3 GetHandCenter();

protected:
    void Created() override;

private:
    void Pull(int layer);

    Ref<engine::Animator> ani;
    bool isActive = false;
    Vector3 offset_; // of both targets, from where the animation has the hands
};
