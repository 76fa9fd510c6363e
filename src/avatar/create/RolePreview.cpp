/*
 * Builds a stage with a woman and a man for character creation, dresses the one whose gender is
 * chosen, and moves them and the camera. OpenSceneGo must come first: it loads the stage,
 * remembers the camera's place and starts two builds, whose results go to Take while the stage is
 * still the same. ChangeCloth then reads the choice from RoleCreateDataModel, hides both people
 * and reloads the clothes; ShowChosen brings the person back if the choice hasn't changed. A stage
 * ends with Release, which puts the camera back, or with HandOver, which only lets go of it.
 */
#include "avatar/create/RolePreview.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/ElementModule.h"
#include "config/account/Gender.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Clip.h"
#include "engine/scene/Tween.h"
#include "platform/Funnel.h"
#include "player/CameraController.h"
#include "player/actions/AniController.h"
#include "ui/stack/UILoading.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

DESCRIBE(RolePreview, Object)

using VantaClient::CustomRoleController, VantaClient::ElementModule;

constexpr float GlideTime = 0.3f;

// Looks among inactive nodes too, because Take and ChangeCloth switch the people off and a hidden
// one must still be found.
static Ref<CustomRoleController> RoleOf(const Ref<Node>& avatar) {
    return avatar ? avatar->GetBelow<CustomRoleController>(Inactive::Include) : nullptr;
}

static Vector3 Front(int gender) { return {0, gender == Gender::Man ? 180.f : 170.f, 0}; }

// Glides instead of jumping, so the camera is still under way when this returns; Release has to
// kill these tweens before it puts the camera back.
static void SeeFrom(Vector3 place) {
    auto camera = &CameraController::GetInstance()->GetCamera()->ThisNode();
    engine::MoveTo(camera, place, GlideTime);
    engine::TurnTo(camera, {}, GlideTime);
}

// -- The stage -----------------------------------------------------------------------------------------------

void RolePreview::OpenSceneGo(const Callback<>& ready) {
    ready_ = ready;
    // The newest callback has replaced the one before. While somebody is still being built it
    // isn't called here but by the Take that brings awaited_ to 0.
    if (renderScene) { // the stage is there already
        if (awaited_ == 0)
            ready_();
        return;
    }
    renderScene = ConstantUtils::LoadResouces<Node>("Preview/CustomRoleScenePrefab", {});
    CustomManager::Instance()->renderScene = renderScene;
    CameraController::GetInstance()->Init();
    auto camera = CameraController::GetInstance()->GetCamera();
    camera->SetEnabled(true);
    camera->projection = engine::Projection::Orthographic;
    camera->size = 1.69f;
    // Read before SeeFrom moves the camera, and kept if there is one already, so that Release goes
    // back to where the camera was before the first stage.
    if (!cameraBefore_)
        cameraBefore_ = {camera->ThisNode().LocalPosition(), camera->ThisNode().LocalAngles()};
    SeeFrom({0.06f, -0.14f, -9.35f});

    startTime_ = Clock::SinceStart();
    // Set to 2 before the first build starts: a build that answers at once then brings it to 1,
    // not to 0 before the man has been asked for.
    awaited_ = 2;
    for (int gender : {Gender::Woman, Gender::Man}) {
        Funnel(gender == Gender::Man ? "Funnel_NewUser_CreatePlayerModel_nan_Start"
                                     : "Funnel_NewUser_CreatePlayerModel_nv_Start");
        CustomManager::Instance()->CreatePlayerModel(
            gender,
            [=, self = Ref(this), stage = renderScene](const Ref<Node>& avatar) {
                // The stage may have been let go or replaced since the build began. Without the
                // check for null, a stage that is gone would equal an empty renderScene, and the
                // person would be taken without a stage.
                if (self && stage && stage == self->renderScene)
                    self->Take(gender, avatar);
                else if (avatar) // its stage has gone meanwhile
                    Destroy(avatar);
            },
            {.showload = true});
    }
}

void RolePreview::Take(int gender, const Ref<Node>& avatar) {
    if (avatar) {
        (gender == Gender::Man ? man : women) = avatar;
        avatar->SetActive(false);
        avatar->SetParent(renderScene, Keep::LocalPlace);
        avatar->SetLocalPosition({0.05f, -0.76f, -1.2f});
        avatar->SetAngles(Front(gender));
        if (auto look = avatar->GetBelow<RoleHeadLookAt>(Inactive::Include))
            look->StandOn(*renderScene);
        Funnel(gender == Gender::Man ? "Funnel_NewUser_CreateBasePlayerModel_nan_Success"
                                     : "Funnel_NewUser_CreateBasePlayerModel_nv_Success",
               {{"createTime", ToText(float(Clock::SinceStart() - startTime_))}});
    }
    // A failed build counts as well: with one person missing, awaited_ still goes 2, 1, 0 and
    // ready_ is called.
    if (--awaited_ == 0)
        ready_();
}

void RolePreview::Release() {
    // Copied first, since HandOver empties cameraBefore_. After an earlier HandOver it is empty
    // here, so the stage and the camera stay as their new owner has them.
    auto before = cameraBefore_;
    HandOver();
    if (!before)
        return;
    UILoading::Instance()->HideOnceNoMask();
    CustomManager::Instance()->Release();
    CustomManager::Instance()->ClearInstance();
    Node& camera = CameraController::GetInstance()->GetCamera()->ThisNode();
    engine::KillTweens(&camera);
    camera.SetLocalPosition(before->first);
    camera.SetLocalAngles(before->second);
}

void RolePreview::HandOver() {
    renderScene = women = man = nullptr;
    cameraBefore_.reset();
}

// -- What they wear ------------------------------------------------------------------------------------------

void RolePreview::ChangeCloth() {
    std::string mould_id = RoleCreateDataModel::Instance()->mould_id;
    auto avatar = Avatar(RoleCreateDataModel::Instance()->gender);
    auto role = RoleOf(avatar);
    if (!role)
        return;
    for (const auto& person : {women, man})
        if (person)
            person->SetActive(false);
    UILoading::Instance()->ShowOnceNoMask(); // the next look can be chosen meanwhile
    Funnel("Funnel_NewUser_UserMouldData_Start", {{"mould_id", mould_id}});
    role->creater->Reload(mould_id, avatar,
                          {this,
                           [=, this] {
                               Funnel("Funnel_NewUser_UserMouldData_Success",
                                      {{"mould_id", mould_id}});
                               ShowChosen(avatar, mould_id);
                           }},
                          false, [=](const Json& reply) { TellFailure(mould_id, reply); });
}

void RolePreview::ShowChosen(const Ref<Node>& avatar, const std::string& mould_id) {
    // If A is chosen and then B, A's clothes may arrive while B's still load. A's call ends here,
    // and the loading sign stays for B.
    if (!avatar || RoleCreateDataModel::Instance()->mould_id != mould_id)
        return; // somebody else was chosen meanwhile
    UILoading::Instance()->HideOnceNoMask();
    avatar->SetActive(true);
    const auto* look = ElementModule::Instance()->SystemMouldDict.Get(mould_id);
    auto actions = engine::Split(look ? std::string((*look)->mould_action) : "", ",");
    if (actions.empty())
        return;
    AniController::GetInstance()->GetAinRes(
        actions[GameTool::Random(0, int(actions.size()))],
        {this, [avatar](const Shared<engine::Clip>& clip) {
             if (clip && avatar)
                 ConstantUtils::AnimatorOvrrideClip(
                     avatar->GetBelow<engine::Animator>(Inactive::Include), clip);
         }});
}

void RolePreview::ChangeClothWithParam(const Ref<Node>& avatar, const std::string& mould_id,
                                       const Callback<>& completion) {
    auto role = RoleOf(avatar);
    if (!role)
        return;
    avatar->SetActive(false);
    UILoading::Instance()->ShowOnceNoMask();
    role->creater->Reload(
        mould_id, avatar,
        [=] {
            UILoading::Instance()->HideOnceNoMask();
            avatar->SetActive(true);
            completion();
        },
        false, [=](const Json& reply) { TellFailure(mould_id, reply); });
}

void RolePreview::TellFailure(const std::string& mould_id, const Json& reply) {
    UILoading::Instance()->HideOnceNoMask();
    Funnel("Funnel_NewUser_UserMouldData_Fail", {{"mould_id", mould_id},
                                                 {"code", reply["code"].AsText()},
                                                 {"message", reply["message"].AsText()}});
}

// -- How they stand ------------------------------------------------------------------------------------------

// Who was turned faces the user again a moment later, also on the pages that come next.
void RolePreview::RotateModel(float offset_x, float) {
    for (int gender : {Gender::Man, Gender::Woman})
        if (auto role = RoleOf(Avatar(gender))) {
            // Each call drops the turn back that the last one planned. During a steady drag the
            // 1.2 seconds begin anew, and the half-second turn to Front starts only after the last
            // movement.
            engine::KillTweens(Avatar(gender));
            role->RotateSelf(offset_x);
            engine::TurnTo(Avatar(gender), Quaternion::FromAngles(Front(gender)), 0.5f)
                .SetDelay(1.2f);
        }
}

void RolePreview::SwitchAni(int gender) {
    auto avatar = Avatar(gender);
    if (auto look = avatar ? avatar->GetBelow<RoleHeadLookAt>() : nullptr)
        look->ChangeAnime();
}

void RolePreview::ResetCamera() { SeeFrom({0.06f, -0.63f, -9.35f}); }

// Ends once the animator is gone, which is looked at after each full clip length. The arguments
// are taken by value, since the routine outlives the call, and clip must not be null.
Routine RolePreview::LoopAnim(Ref<engine::Animator> animator, Shared<engine::Clip> clip) {
    while (animator) {
        ConstantUtils::AnimatorOvrrideClip(animator, clip);
        co_await Seconds(clip->length);
    }
}
