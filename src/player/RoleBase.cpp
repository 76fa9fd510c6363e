#include "player/RoleBase.h"

#include "engine/animation/Animator.h"
#include "engine/sound/SoundSource.h"
#include "proto/clients.pb.h"

DESCRIBE(RoleBase, SyncPositionBase)

void RoleBase::Created() { NotYetBuilt(); }
Protos::SyncUserPosition RoleBase::GetSyncUserPosition() {
    NotYetBuilt();
    return {};
}
Ref<engine::SoundSource> RoleBase::GetAudioScource() { return NotYetBuilt(); }
void RoleBase::PlayYueQiMusic(int) { NotYetBuilt(); }

void RoleBase::SwitchState(animatorStateId, bool, float) { NotYetBuilt(); }
void RoleBase::SwitchState(const std::string&, bool, float, bool) { NotYetBuilt(); }
void RoleBase::ChangeRideParameters(float) { NotYetBuilt(); }
void RoleBase::ChangeFloatParameters(const std::string&, float) { NotYetBuilt(); }
void RoleBase::ChangeBoolParameters(const std::string&, bool) { NotYetBuilt(); }
void RoleBase::AddAnimationClipEvent(const std::string&, const std::string&, const std::string&,
                                     float) {
    NotYetBuilt();
}
float RoleBase::GetAnimationClipLength(const std::string&) const { return NotYetBuilt(); }
void RoleBase::SetMeshRendererEnable(bool) { NotYetBuilt(); }

void RoleBase::OpenWalkLayer(int, float) { NotYetBuilt(); }
void RoleBase::OpenWalkLayer2(int, float) { NotYetBuilt(); }
void RoleBase::WalkState(RoleAnimatorStateFiveLayer) { NotYetBuilt(); }
void RoleBase::WalkState2(RoleAnimatorStateFiveLayer) { NotYetBuilt(); }
void RoleBase::WalkStateisFollow() { NotYetBuilt(); }
void RoleBase::JumpStateisFollow(bool) { NotYetBuilt(); }
void RoleBase::JumpStateisFollow2(float) { NotYetBuilt(); }
void RoleBase::PlayerFollow() { NotYetBuilt(); }
void RoleBase::ResetFollow(bool) { NotYetBuilt(); }
void RoleBase::OpenDoubleAction(bool, bool) { NotYetBuilt(); }
