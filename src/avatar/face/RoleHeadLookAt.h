// RoleHeadLookAt: turns an avatar's head and eyes to something, gently.
#pragma once

class RoleHeadLookAt final : public Behaviour {
    DESCRIBED(RoleHeadLookAt)

    void SetTarget(const Ref<Node>& target); // none: straight on
    void SetOffset(Vector3 offset);          // beside what it looks at
    float weight = 0;
};
