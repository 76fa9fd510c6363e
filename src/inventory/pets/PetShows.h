// PetShow: what a pet does for a while when it has nothing else to do. It ends at once when the tree leaves it, and all but
// licking when the user takes the pet.
#pragma once

#include "inventory/pets/PetTasks.h"

class PetShow : public PetTask {
    DESCRIBED(PetShow)
    void OnStart() override;
    Status OnUpdate() override;
    void OnEnd() override;

    engine::Variable<bool> InMasterControl, CanMove;
    engine::Variable<float> MoveTime;

protected:
    struct Show {
        const char* state;
        float seconds;
        bool canWait = false; // the user has to
    };
    virtual Show What() const = 0;

private:
    float t = 0; // left of it
};

class PetLick final : public PetShow {
    DESCRIBED(PetLick)
    Show What() const override { return {"Lick", 7.766667f, true}; }
};
class PetSleep final : public PetShow {
    DESCRIBED(PetSleep)
    Show What() const override { return {"Sleep", 6.1f}; }
};
class PetRole final : public PetShow {
    DESCRIBED(PetRole)
    Show What() const override { return {"Roll", 9.9f}; }
};
class PetCatchFly final : public PetShow {
    DESCRIBED(PetCatchFly)
    Show What() const override { return {"Catch", 6.0333333f}; }
};
