// NPCGuideSendGiftTrigger: those who help the newbie guide in its room: somebody whom the user can give something, and
// a pet. The scene's things say who they are, by the event key of their TriggerEventComponent. A zone with this
// behaviour offers the same gift to whoever comes near.
// Not in use yet: ClearNPC.
#pragma once

#include "engine/physics/ContactHandler.h"

class SceneElement;

class NPCGuideSendGiftTrigger final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(NPCGuideSendGiftTrigger)

    static constexpr const char* Account = "JQV000000000001"; // of the helper

    static inline PerWorld<Ref<Node>> mNpcguiderole, mNpcguideMox; // none: not in this room
    static inline PerWorld<Vector3> mNpcguideMoxPos;               // where the pet stood
    static inline PerWorld<std::vector<Ref<Node>>> mNPCObjList;    // the zones
    static inline PerWorld<bool> mNPCObjUnused; // something was given: no zone offers it any more

    static void OnPlaced(SceneElement& thing);
    static void ExitAll();  // what was to be given is given
    static void ClearNPC(); // the zones go

    Text mUserId;

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void Created() override;
    void Destroyed() override;
};
