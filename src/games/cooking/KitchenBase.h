// KitchenBase: the parts of a kitchen where one works with one's hands. So far they only find what a finger is on.
#pragma once

#include "components/framework/BoxTriggerExtendLiberary.h"

class FoodHanldeRay final : public Behaviour {
    DESCRIBED(FoodHanldeRay)

    // The callback gets the thing of these layers below the finger, if there is one.
    static void HandleEndRay(int layer, const Callback<Ref<Node>>& callback);
};

class KitchenBase : public Behaviour { // an appliance
    DESCRIBED(KitchenBase)

    virtual bool IsHavedFull() const { return false; }
    virtual bool IsDOProcess() const { return false; }
    virtual bool IsEnableRecycle() const { return false; }
};

class CookieFoodData final : public Record {
    DESCRIBED(CookieFoodData)
};

class FoodItemData final : public Behaviour {
    DESCRIBED(FoodItemData)

    bool IsEnableUsed() const; // while it is on, and its data is known
    void UpdataInfo();         // brings the data that it lacks
    void Enter() {}

    Shared<CookieFoodData> cookieFoodData;
};

class FoodController final : public Behaviour {
    DESCRIBED(FoodController)
};

namespace AnimatorEditor {

class CookingData final : public Record {
    DESCRIBED(CookingData)

    Shared<BoxTriggerExtendLiberary> boxTriggerExtend = Create<BoxTriggerExtendLiberary>();
};

} // namespace AnimatorEditor
