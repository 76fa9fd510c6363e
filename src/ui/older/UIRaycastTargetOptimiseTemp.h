// UIRaycastTargetOptimiseTemp: lets touches pass through the pictures and texts of its list.
#pragma once

#include "engine/ui/Visual.h"

class UIRaycastTargetOptimiseTemp final : public Behaviour {
    DESCRIBED(UIRaycastTargetOptimiseTemp)

    void FirstRun() override;

private:
    std::vector<Ref<engine::Visual>> list;
};
