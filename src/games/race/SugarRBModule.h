// SugarRBModule: the body of somebody in the obstacle race: its odd shape, and how it hangs limp when it was knocked away.
#pragma once

class SugarRBModule final : public Behaviour {
    DESCRIBED(SugarRBModule)

    void ActiveRagdoll();
    void CloseRagdoll();
    void ForceShape(); // also once the avatar's looks have come
};
