// TimeCountComponent: a thing that vanishes for a while, and comes back.
#pragma once

#include "components/framework/GameObjComponent.h"

class ScreenUIIconSet;

namespace ObjComponentConfig {

class TimeCountComponentData final : public ComponentData {
    DESCRIBED(TimeCountComponentData)

    Text delay = "0";                           // seconds until it goes
    Text disappeartime = "0", appeartime = "0"; // hidden, and shown again
    Text triggertype =
        "0"; // 0: over and over from the start, 1: once for each touch, 2: by an icon
};

} // namespace ObjComponentConfig

class TimeCountComponent final : public GameObjComponent {
    DESCRIBED(TimeCountComponent)

    void OnInit() override;
    void OnClear() override;
    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void OutTriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void ActiveComponent(); // begins with the delay

protected:
    void PerFrame() override;

private:
    enum class Next { Nothing, Vanish, Return };
    void Wait(Next next, const Text& seconds);
    void SetModelActive(bool show);

    Next next_ = Next::Nothing;
    float left_ = 0; // seconds until then
    Ref<ScreenUIIconSet> screenUIIconSet;
};
