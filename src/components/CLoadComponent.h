// CLoadComponent: loads the components of a scene's objects.
#pragma once

#include "components/framework/UseInteractionState.h"
#include "core/Singleton.h"

class CLoadComponent final : public Singleton<CLoadComponent> {
    DESCRIBED(CLoadComponent)

    void Init() {} // the start calls it; there is nothing to prepare

    UseInteractionState currentInteractionStateEnum = UseInteractionState::None; // of the user
};
