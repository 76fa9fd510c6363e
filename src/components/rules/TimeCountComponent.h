// TimeCountComponent: a thing that vanishes for a while, and comes back.
#pragma once

#include "components/framework/GameObjComponent.h"

class ScreenUIIconSet;

namespace ObjComponentConfig {

class TimeCountComponentData final : public ComponentData {
    DESCRIBED(TimeCountComponentData)

    Text delay = "0";                           // seconds until it goes
    Text disappeartime = "0", appeartime = "0"; // hidden, and shown again
    // 0: over and over from the start, 1: once for each touch, 2: by an icon.
    Text triggertype = "0";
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
    void KeepServerTime();

    float delay_ = 0, hidden_ = 0; // seconds
    float round_ = 0;              // hidden and shown, over and over; 0: once
    std::optional<double> begun_;  // real time
    bool isAway_ = false;
    Ref<ScreenUIIconSet> screenUIIconSet;
};
