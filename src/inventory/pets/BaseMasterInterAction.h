// BaseMasterInterAction: something that the user does with their pet: they take it, have it, and put it down. They can't
// walk while they take it and put it down.
#pragma once

#include "engine/scene/Tween.h"
#include "inventory/pets/PetActionData.h"

class PetController;
class PetMasterAniController;
class Player;

ENUM(EnumPetMasterState, None, Starting, Doing, Ending)

class BaseMasterInterAction : public Object {
    DESCRIBED(BaseMasterInterAction)

    static Ref<BaseMasterInterAction> CreateAction(const Shared<PetActionData>& data,
                                                   const Ref<PetController>& pet);

    virtual void OnStart();
    virtual void OnEnd();               // puts the pet down, whatever it was at
    void Release();                     // lets go at once
    void OnUpdate();                    // in each frame, after the animation
    virtual void RotateMaster(float) {} // a finger goes so many pixels to the right

    EnumPetMasterState State() const { return mState; }
    const Shared<PetActionData>& Data() const { return mData; }

protected:
    virtual void OnStartFollow(); // the pet is where it shall be
    virtual void OnEndFollow() {}
    void PlayMaster(const std::string& state);
    void Later(float seconds, void (BaseMasterInterAction::*then)());
    Ref<Player> Master() const { return mMaster; }

    Shared<PetActionData> mData;
    Ref<PetController> mPet;
    Ref<PetMasterAniController> mPMAC;
    void IntoHands(); // from where it is
    enum class Walking { Waits, EndsIt };
    void TakeControl(Walking walking = Walking::Waits); // whoever takes the avatar next ends this

private:
    void Init(const Shared<PetActionData>& data, const Ref<PetController>& pet);
    void GiveControlBack();
    void TakePet();
    void StartAniEnd();
    void Lift();
    void PutOnBone();
    void PutOnGround();
    void Free(); // the pet, on its feet
    void HoldPet(float time);

    Ref<Player> mMaster;
    EnumPetMasterState mState = EnumPetMasterState::None;
    bool hasExtra = true;
    bool hasControl_ = false;

    Vector3 size_; // of the pet on its own feet
    bool mPetFollowHand = false;
    Vector3 from_;   // where it was taken
    float held_ = 0; // seconds since then
    Vector3 lifted_; // out of the hands
};
