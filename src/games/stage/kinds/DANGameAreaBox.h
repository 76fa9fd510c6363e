// DANGameAreaBox: a cell of the floor that two teams paint. The user's avatar paints it by stepping onto it.
#pragma once

#include "components/framework/GameObjComponent.h"

namespace engine {
class Material;
}

class DANGameAreaBox final : public GameObjComponent {
    DESCRIBED(DANGameAreaBox)

    void InitMaterial(const Ref<engine::Material>& red, const Ref<engine::Material>& blue);
    void Occupy(int team);

    int boxid = 0;
    int teamid = 0; // a DANGameStage::Team

    void TriggerGObj(const Ref<Node>&, const Ref<Collider>&) override;

private:
    Ref<engine::Material> redmaterial, bluematerial;
};
