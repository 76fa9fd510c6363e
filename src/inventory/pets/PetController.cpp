/*
 * Passes orders for the pet to its behaviour tree and its animator. The setters write flags into
 * the tree, and TellState turns two of them into the one curState there, while clips are blended
 * in directly. Created must have run before the setters, which use the tree unchecked.
 */
#include "inventory/pets/PetController.h"

#include "engine/animation/Animator.h"
#include "engine/behaviour/BehaviourTree.h"
#include "inventory/pets/PetTasks.h"
#include "inventory/pets/PetUnderName.h"
#include "inventory/pets/SimplePetSp.h"

DESCRIBE(PetController, Behaviour)

void PetController::Created() {
    ThisNode().Add<PetUnderName>();
    tree = Get<engine::BehaviourTree>();
    ani = ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    Head = ThisNode().FindDeep("Bip001 HeadNub");
    ResetAni();
}

void PetController::SetMaster(const Ref<Node>& avatar) {
    Get<PetUnderName>()->SetOwner(avatar);
    // The tree hears only of a new avatar, while the owner of the name is set in each call.
    if (avatar != master_)
        tree->Set("Master", master_ = avatar);
}

void PetController::PlayAni(const std::string& name) {
    if (ani && !name.empty())
        ani->CrossFade(name, 0.2f);
}

void PetController::ResetAni() {
    tree->Set("canRuning", true);
    if (ani)
        ani->CrossFade("Blend Tree", 0.05f, 0, 0.9f);
}

void PetController::SetFollow(bool follow) {
    tree->Set("InFollowing", follow);
    TellState();
}
void PetController::SetInMasterControl(bool on) {
    tree->Set("InMasterControl", on);
    TellState();
}

void PetController::TellState() {
    // Following wins: with both flags on the state is Follow, and only with both off is the pet
    // free.
    PetState state = tree->Get<bool>("InFollowing")       ? PetState::Follow
                     : tree->Get<bool>("InMasterControl") ? PetState::Idle
                                                          : PetState::Freedom;
    tree->Set("curState", int(state));
}

int PetController::GetAniType() const {
    using SimplePet::PetGait;
    if (!ani)
        return int(PetGait::Stay);
    std::string_view state = ani->Now().state;
    // Standing and walking share this state, so moveSpeed tells them apart. Clips such as
    // Caress_Cat count as Stay.
    bool walks = state == "Blend Tree" && ani->GetFloat("moveSpeed") > 0;
    return int(state == "Jump" ? PetGait::Jump : walks ? PetGait::Run : PetGait::Stay);
}
