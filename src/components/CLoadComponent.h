// CLoadComponent: what the user's avatar is busy with. Meanwhile the boxes of other objects don't react, and the
// room's buttons hide. With the scene it ends.
#pragma once

#include "components/framework/UseInteractionState.h"
#include "core/Singleton.h"

class CLoadComponent final : public Singleton<CLoadComponent> {
    DESCRIBED(CLoadComponent)

    void Init() {} // the start calls it; there is nothing to prepare

    bool IsInteraction_ing() const {
        return currentInteractionStateEnum != UseInteractionState::None;
    }
    std::string InteractionContent() const; // why nothing else can be done now

    UseInteractionState currentInteractionStateEnum = UseInteractionState::None;
    bool isroomJionNet = false; // the room's server has let the user in

    void Created() override;
    void Destroyed() override;

private:
    void Listen(bool on);
    void OnRoomJoined() { isroomJionNet = true; }
    void OnInteraction(bool busy, UseInteractionState state);
    void HideIcons();
    void EndScene();
};
