// PetController: the user's pet at home. It does what its tree says, content/behaviours/pet.yaml, unless they have it in
// their hands.
#pragma once

namespace engine {
class Animator;
class BehaviourTree;
} // namespace engine

class PetController final : public Behaviour {
    DESCRIBED(PetController)

    void SetMaster(const Ref<Node>& avatar); // whom it follows
    void PlayAni(const std::string& name);
    void ResetAni(); // stands, and walks again
    void SetFollow(bool follow);
    void SetInMasterControl(bool on); // it waits for what comes
    int GetAniType() const;           // as pets in rooms tell it

    Ref<engine::BehaviourTree> tree;
    Ref<engine::Animator> ani;
    Ref<Node> Head;

protected:
    void Created() override;

private:
    void TellState();
    Ref<Node> master_;
};
