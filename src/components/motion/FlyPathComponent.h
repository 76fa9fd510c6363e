// FlyPathComponent: who touches it jumps off and flies to its end.
#pragma once

#include "components/framework/GameObjComponent.h"
#include "components/motion/TweenMove.h"
#include "engine/scene/Tween.h"

namespace ObjComponentConfig {

class FlyPathComponentData final : public ComponentData {
    DESCRIBED(FlyPathComponentData)

    // From where the object stands: "1,0,3".
    Text startpos = "0,0,0", startrot = "0,0,0";
    Text endpos = "0,0,0", endrot = "0,0,0";
    Text flyspeed, power; // see TweenMove
};

} // namespace ObjComponentConfig

class FlyPathComponent final : public GameObjComponent {
    DESCRIBED(FlyPathComponent)

    void OnInit() override { SetEnabled(true); } // whatever its settings say, flights end
    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void OnClear() override { OnFlyEnd(); }
    Vector3 Place(const Text& offset) const; // in the world

protected:
    void PerFrame() override;
    void Disabled() override { OnFlyEnd(); }

private:
    void Fly();
    void OnFlyEnd();

    bool isTaken_ = false; // the user is in its hands
    engine::Tween pull_;   // takes the user to where the path begins
    std::optional<TweenMove> tweenmove;
};
