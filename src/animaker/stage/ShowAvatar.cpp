/*
 * Creates an avatar from its saved look, turns off the parts that would move it by themselves, and
 * puts it at its place on a stage. Creation answers through a callback, while holding and placing
 * act at once on the node they are given.
 */
#include "animaker/stage/ShowAvatar.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/SaveData.h"
#include "engine/animation/Animator.h"

void ShowAvatar::Make(const std::string& sign, const std::string& look,
                      const Callback<Ref<Node>>& done, const VantaClient::RoleBuild& build) {
    auto saved = VantaClient::CustomRoleCreater::Read(look);
    // A look that can't be read ends here, since CreatePlayer needs the gender that is saved in
    // it.
    if (!saved)
        return done(nullptr);
    CustomManager::Instance()->CreatePlayer(sign, saved->gender, done, look, build);
}

void ShowAvatar::Hold(const Ref<Node>& avatar) {
    if (auto animator = avatar->GetBelow<engine::Animator>(Inactive::Include)) {
        animator->SetEnabled(false);
        animator->SetGraph({});
    }
    if (auto role = avatar->GetBelow<VantaClient::CustomRoleController>(Inactive::Include))
        role->SetEnabled(false);
    if (auto look = avatar->GetBelow<RoleHeadLookAt>(Inactive::Include))
        look->SetEnabled(false);
}

void ShowAvatar::Place(const Ref<Node>& avatar, const Ref<Node>& place) {
    avatar->SetParent(place, Keep::LocalPlace);
    avatar->SetLocalPosition({});
    avatar->SetLocalRotation({});
    avatar->SetLocalScale(Vector3::One);
    avatar->SetActive(true);
}
