// UniversalTriggerHandle: an invisible box in the room that tells when the user walks into it, and out again.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "games/framework/StepTimer.h"

class UniversalTriggerHandle final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(UniversalTriggerHandle)

    // The child of that name, as it was made first or anew. Its size is the world's, whatever the parent's scale.
    struct Box {
        Vector3 place, angles, size; // from the parent
    };
    static Ref<UniversalTriggerHandle> Make(const char* name, const Ref<Node>& parent,
                                            const Box& box);
    void SetData(const Callback<>& enter, const Callback<>& exit = {});
    void FeelWhoIsBrought(); // by the hand, or on somebody's back
    bool HoldsUser() const;
    void AddWalls(); // round it: who is inside stays there
    void TakeWalls();

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

private:
    void LookForUser();
    void LookAgain();

    Ref<Node> walls_;
    Callback<> callbackEnter, callbackExit;
    Vector3 size_;
    StepTimer look_; // whether the user is still there, while nothing can feel them
    StepTimer brought_;
};
