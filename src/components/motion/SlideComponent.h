// SlideComponent: who touches it slides for a moment, seen from behind.
#pragma once

#include "components/framework/GameObjComponent.h"
#include "engine/scene/Tween.h"

namespace ObjComponentConfig {

class SlideComponentData final : public ComponentData {
    DESCRIBED(SlideComponentData)
    Text friction = "0", slidespeed = "0"; // kept, not used
};

} // namespace ObjComponentConfig

class SlideComponent final : public GameObjComponent {
    DESCRIBED(SlideComponent)

    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void OutTriggerGObj(const Ref<Node>&, const Ref<Collider>&) override { Release(); }
    void OnClear() override { Release(); }

private:
    void Release();
    bool isHeld_ = false; // the joystick steers nobody meanwhile
    engine::Tween clipEnd_;
};
