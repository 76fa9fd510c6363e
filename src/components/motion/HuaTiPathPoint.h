// HuaTiPathPoint: a marker on a slide.
#pragma once

#include "engine/physics/ContactHandler.h"

class HuaTiPathPoint final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(HuaTiPathPoint)

    bool CanStart() const { return ThisNode().SiblingIndex() < 3; }
    Ref<HuaTiPathPoint> FindNext() const; // a marker of another slide at the same place

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
};
