#include "room/AreaWatch.h"

#include "engine/physics/Physics.h"

// Each time, as the routine ends when the avatar is switched off, such as while the user builds.
void AreaWatch::Enabled() { StartRoutine(Watch()); }

// Looks by position: an avatar that sits, rides or is carried has no collider for contacts.
Routine AreaWatch::Watch() {
    constexpr float Pause = 0.2f;
    while (true) {
        if (Names now = Find(); now != inside_) {
            std::swap(now, inside_);
            OnChange(now);
        }
        co_await Seconds(Pause);
    }
}

AreaWatch::Names AreaWatch::Find() const {
    constexpr float Middle = 0.8f, Radius = 0.3f; // of a body
    const Vector3 middle = ThisNode().Position() + Vector3::Up * Middle;
    Names names;
    for (const auto& collider : engine::Physics::FindInSphere(middle, Radius)) {
        const Node& area = collider->ThisNode();
        if (area.Parent() && area.Parent()->Name() == kind_)
            names.insert(area.Name());
    }
    return names;
}
