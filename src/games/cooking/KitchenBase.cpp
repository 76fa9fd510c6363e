/*
 * Finds the collider under the finger and hands its node to the caller. It also fills in a food
 * item's data on demand, and without that data the item can't be used.
 */
#include "games/cooking/KitchenBase.h"

#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Physics.h"

DESCRIBE(FoodHanldeRay, Behaviour)
DESCRIBE(KitchenBase, Behaviour)
DESCRIBE(CookieFoodData, Record)
DESCRIBE(FoodItemData, Behaviour, FIELDS(cookieFoodData))
DESCRIBE(FoodController, Behaviour)

namespace AnimatorEditor {
DESCRIBE(CookingData, Record, FIELDS(boxTriggerExtend))
}

void FoodHanldeRay::HandleEndRay(int layer, const Callback<Ref<Node>>& callback) {
    auto camera = engine::Camera::Main();
    // Without a main camera there is no ray, and without a pointer down there is no finger, so the
    // callback isn't called.
    if (!camera || engine::Pointers::Down().empty())
        return;
    auto hit = engine::Physics::CastRay(camera->ScreenToRay(engine::Pointers::Position()),
                                        engine::Physics::Endless, layer);
    if (hit)
        callback(&hit->collider->ThisNode());
}

bool FoodItemData::IsEnableUsed() const { return IsEnabled() && cookieFoodData; }
void FoodItemData::UpdataInfo() {
    // Data that is already there is kept, so calling again changes nothing.
    if (!cookieFoodData)
        cookieFoodData = Create<CookieFoodData>();
}
