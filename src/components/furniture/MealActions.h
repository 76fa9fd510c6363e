// MealActions: a place at a table where people drink or eat what stands there. Meanwhile they hold it.
#pragma once

#include "components/furniture/InteractionFurnitureBase.h"

class MealAction : public InteractionFurnitureBase {
    DESCRIBED(MealAction)

    void AnimatorEnter() override; // at once; afterwards one stands where one was

protected:
    void OnEnd() override;
    void Take(PlayerSet& avatar, Vector3 angles = {}); // as the hand holds it

private:
    Ref<Node> Game; // what stands on the table
    Ref<Node> held_;
};

class DrinkAction final : public MealAction {
    DESCRIBED(DrinkAction)

protected:
    std::string Clip() const override { return "sitDrink"; }
    void OnBegin(PlayerSet& avatar) override { Take(avatar); }
};

// The food comes into the hand with the clip's first bite.
class EatAction final : public MealAction {
    DESCRIBED(EatAction)

protected:
    std::string Clip() const override { return "standrice"; }
    void OnBegin(PlayerSet& avatar) override;
};
