// PetManager: the user's pet in their own home. It lives there by itself, and they can stroke it, pick it up and carry it
// about. In other rooms SimplePetMgr has it.
//
//   PetManager::GetInstance()->CreatePet({}, "2001");
#pragma once

#include "core/Singleton.h"
#include "core/util/Latest.h"
#include "player/HeldCamera.h"

class BaseMasterInterAction;
class PetActionData;
class PetActionTypeUIData;
class PetController;
enum class UseInteractionState;

class PetManager final : public Singleton<PetManager> {
    DESCRIBED(PetManager)

    void CreatePet(const Callback<Ref<Node>>& made, const std::string& petId);
    void ClearPet(); // it is put away, or the room is left
    void PutDown();  // at once: somebody else takes the avatar, or the body goes that carries it
    void FreeArms(); // for something else; on the head it stays
    Ref<Node> Pet() const;
    Ref<::PetController> PetController() const { return mPet; }
    void RotateMaster(float x); // a finger goes so many pixels to the right

protected:
    void Created() override;
    void PerFrame() override;
    void LateFrame() override;

private:
    void FreeCamera();
    void OnLoaded(const std::string& model, const Callback<Ref<Node>>& made);
    void SwitchPetInterActive(const Any& on);
    void SwitchPetActionType(const Any& tab);
    void OnInteraction(bool busy, UseInteractionState state);
    void PetActionStart(const Any& action);
    void ClearCurPetAction();

    Ref<::PetController> mPet;
    Ref<BaseMasterInterAction> PetAction, BeforeAction; // going on, and the one before
    std::string petId;
    Latest model_{this};
    bool isInteracting_ = false; // the pet's page is open
    HeldCamera camera_;          // while it is touched
};
