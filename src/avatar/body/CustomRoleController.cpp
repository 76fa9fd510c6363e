#include "avatar/body/CustomRoleController.h"

#include "avatar/body/CustomRoleCreater.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/UserFaceData.h"

namespace VantaClient {

DESCRIBE(CustomRoleController, Behaviour)

void CustomRoleController::SetBlendShape(const std::string&, float, bool) { NotYetBuilt(); }
float CustomRoleController::GetBlendShapeValue(const std::string&) const { return NotYetBuilt(); }
void CustomRoleController::SetBoneScale(const std::string&, Vector3) { NotYetBuilt(); }
void CustomRoleController::SetBonePos(const std::string&, Vector3) { NotYetBuilt(); }
void CustomRoleController::SetBoneRot(const std::string&, Vector3) { NotYetBuilt(); }
void CustomRoleController::ChangeBody(const Shared<UserFaceData>&) { NotYetBuilt(); }
void CustomRoleController::UpdatePos() { NotYetBuilt(); }
void CustomRoleController::RotateSelf(float) { NotYetBuilt(); }
void CustomRoleController::PlayCustomRoleAni() { NotYetBuilt(); }

void CustomRoleController::ChangeColor(int, Vector4) { NotYetBuilt(); }
void CustomRoleController::ChangeSprite(int, const std::string&,
                                        const Callback<std::string, Ref<Node>>&, bool) {
    NotYetBuilt();
}
void CustomRoleController::ChangePrefab(int, const std::string&, const std::string&,
                                        const Callback<Ref<Node>>&, bool) {
    NotYetBuilt();
}
void CustomRoleController::ChangeFace(FaceType, const Shared<UserFaceData>&, const Callback<>&,
                                      bool, bool) {
    NotYetBuilt();
}
void CustomRoleController::ChangeStyle(int) {}

Ref<Node> CustomRoleController::GetBonePos(const std::string&) const { return NotYetBuilt(); }
Vector3 CustomRoleController::GetNeckPos() const {
    NotYetBuilt();
    return {};
}
float CustomRoleController::GetShoulderY() { return NotYetBuilt(); }
float CustomRoleController::GetHeadTopY() { return NotYetBuilt(); }

} // namespace VantaClient
