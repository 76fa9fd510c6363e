// ProcedureCustomRole: the tool for avatars. The hub gives way to its forms, and a bar leads from one to the next.
//
//   ProcedureCustomRole::Enter();
#pragma once

namespace VantaClient {

class ProcedureCustomRole {
public:
    static void Enter();     // who has no look yet chooses one first
    static void Leave();     // to the hub
    static void GoToAni();   // to the animation maker, and back here after it
    static void GoToVanta(); // into the world, with the avatar as it is

private:
    static void Close();
};

} // namespace VantaClient
