// ProjectileShootModelOpra: a thing that ProjectileShootComponent has thrown.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "engine/scene/Tween.h"

class ProjectileShootComponent;
namespace engine {
class RigidBody;
}
namespace ObjComponentConfig {
class ProjectileShootItemData;
}

class ProjectileShootModelOpra final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(ProjectileShootModelOpra)
    using Item = Shared<ObjComponentConfig::ProjectileShootItemData>;

    // Along `way`, unless it falls by itself.
    void Enter(const Ref<ProjectileShootComponent>& thrower, const Item& item, Vector3 velocity,
               const std::vector<Vector3>& way);
    void Exit(bool isrecycle);
    void OnContactEnter(const engine::Contact& contact) override;

protected:
    void Created() override;
    void PerFrame() override;

private:
    static void ShowEffect(const std::string& name, Vector3 place);

    Ref<ProjectileShootComponent> thrower_;
    Item item_; // none once its flight has ended
    Ref<engine::RigidBody> rigbody;
    engine::Tween tweenmove;
    float flown_ = 0; // seconds; then those for which it has lain there
};
