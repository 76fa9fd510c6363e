// RigidbodyComponentData: makes a placed object a body that others can stand on and push against.
#pragma once

#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class RigidbodyComponentData final : public ComponentData {
    DESCRIBED(RigidbodyComponentData)

    float mass = 1, drag = 0, angulardrag = 0.05f;
    bool usegravity = true;
    bool iskinematic = false; // kept, but the body always is
    bool freezeposx = false, freezeposy = false, freezeposz = false;
    bool freezerotx = false, freezeroty = false, freezerotz = false;

    void StaticApply(const Ref<Node>& node) override;
    void ClearApply(const Ref<Node>& node) override;
};

} // namespace ObjComponentConfig
