#include "room/PlayerEnterShopingCenter.h"

#include "components/CLoadComponent.h"
#include "engine/physics/Collider.h"

DESCRIBE(PlayerEnterShopingCenter, Behaviour)

static bool IsArea(const Ref<engine::Collider>& other) {
    auto parent = other->ThisNode().Parent();
    return parent && parent->Name() == "ShopingCenter_Area";
}

void PlayerEnterShopingCenter::OnTriggerStay(const Ref<engine::Collider>& other) {
    if (IsArea(other) && inside_.insert(other->ThisNode().Name()).second)
        CLoadComponent::GetInstance()->LoadEnterWear(other->ThisNode().Name());
}
void PlayerEnterShopingCenter::OnTriggerExit(const Ref<engine::Collider>& other) {
    if (inside_.erase(other->ThisNode().Name()))
        CLoadComponent::GetInstance()->LoadExitWear(other->ThisNode().Name());
}
