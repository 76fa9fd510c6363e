// NPCRoleAiStateController: walks a character through its day.
#pragma once

class NPCRoleAiStateController : public Behaviour {
    DESCRIBED(NPCRoleAiStateController)

    static void UpdateNPCRoleAiList(std::uint64_t nowTime); // the server's time, for all there are
};
