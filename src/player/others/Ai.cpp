#include "player/others/Ai.h"

#include "components/rides/TakeRideComponent.h"
#include "engine/animation/Animator.h"
#include "player/PlayerSet.h"
#include "proto/clients.pb.h"

DESCRIBE(Ai, RoleBase)

void Ai::AddSyncState(const Protos::SyncUserPosition&) { NotYetBuilt(); }
void Ai::SyncState(const Protos::SyncUserPosition&) { NotYetBuilt(); }
void Ai::SetSyncPosition(Vector3, float, const std::string&, Vector3) { NotYetBuilt(); }
void Ai::SetSyncAniState(const std::string&) { NotYetBuilt(); }
void Ai::ReservedLoadAnimator(const Shared<engine::Clip>&) { NotYetBuilt(); }
void Ai::SetIsNeedDelay(bool) { NotYetBuilt(); }
bool Ai::InLoading() const { return NotYetBuilt(); }
void Ai::Interpolate() { NotYetBuilt(); }
void Ai::VehicleEnterFun() { NotYetBuilt(); }
void Ai::VehicleExitFun() { NotYetBuilt(); }
void Ai::StartLookTarget(const Ref<Player>&) { NotYetBuilt(); }
void Ai::StartLookTarget(const Ref<Node>&) { NotYetBuilt(); }
void Ai::EndLookToTarget() { NotYetBuilt(); }
void Ai::SelectSend(int) { NotYetBuilt(); }
void Ai::AiInterState(const std::string&) { NotYetBuilt(); }
void Ai::AiDoingInter(const std::string&) { NotYetBuilt(); }
void Ai::AiCancelState() { NotYetBuilt(); }
void Ai::ClearDestroyFront() { NotYetBuilt(); }
