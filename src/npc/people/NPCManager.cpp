/*
 * Makes the scene's people one at a time as the user comes near, and keeps up their gaze and
 * visibility. AddNpc only notes somebody. PerFrame has CheckNpcDis run every 0.3 seconds, which
 * calls CreateNpc for those within 30 units; OnNpc then places the figure and gives it its held
 * things, clip and behaviour tree. The flag inLoading holds back further requests, so whatever
 * ends one must clear it. Requests know their person by the index in npcList, so entries may be
 * added but not removed singly.
 */
#include "npc/people/NPCManager.h"

#include "assets/download/Fetch.h"
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/RoleHeadLookAt.h"
#include "avatar/record/WebRequestUtility.h"
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "engine/animation/Animator.h"
#include "engine/behaviour/BehaviourTree.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Tween.h"
#include "npc/ai/NPCController.h"
#include "player/AnimatorEditorEvent.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/ShownFrom.h"
#include "scene/RefreshSceneController.h"
#include "util/CommonTool.h"
#include "util/ConstantUtils.h"

DESCRIBE(NPCManager, Behaviour)
DESCRIBE(NPCLookAtCom, Behaviour)

using VantaClient::CustomRoleController;

void NPCManager::Created() {
    Singleton::Created();
    Watcher::On(RefreshSceneController::Refreshscene_scenechange, {this, &NPCManager::Clear});
}

void NPCManager::AddNpc(const Shared<NpcBinderSaveData>& data, const Ref<Node>& parent) {
    npcList.push_back({data, parent});
}
void NPCManager::Clear() {
    npcList.clear();
    inLoading = false;
    // Makes the answers still under way stale. Their index would now mean somebody else or nobody,
    // and they would clear inLoading for a request of the new scene.
    scene_.Next();
}

void NPCManager::PerFrame() {
    constexpr double Interval = 0.3;
    double now = engine::Clock::SinceStart();
    if (npcList.empty() || now < nextCheck)
        return;
    nextCheck = now + Interval;
    CheckNpcDis();
}

void NPCManager::CheckNpcDis() {
    constexpr float Near = 30, LookAngle = 80, LookDistance = 4;
    auto player = OwnPlayer();
    if (!player)
        return;
    Vector3 place = player->ThisNode().Position();
    for (std::size_t i = 0; i < npcList.size(); ++i) {
        const auto& npc = npcList[i];
        // An entry whose place has gone is skipped and not erased, since a running request may
        // hold the index of a later one.
        if (!npc.parent)
            continue;
        if (!npc.avatar) {
            // With several people near, the first in the list that may be asked for gets the
            // request; the others are turned away in CreateNpc and come up again at the next
            // check.
            if ((npc.parent->Position() - place).Length() < Near)
                CreateNpc(i);
            continue;
        }
        auto look = npc.parent->GetOrAdd<NPCLookAtCom>();
        if (CommonTool::CheckSector(npc.parent->Position(), place, npc.parent->Forward(),
                                    LookDistance, LookAngle))
            look->StartLookTarget(&player->ThisNode());
        else
            look->EndLookToTarget();
    }
}

// They dissolve in front of the room's camera as everybody does, unless it is there to look at them.
static float ShownNow(Vector3 place, const Ref<engine::Camera>& camera) {
    if (!camera || !camera->watched)
        return 1;
    const Vector3 apart = *camera->watched - place;
    // Height is left out, so a camera that watches their head counts as looking at them just as
    // one that watches their feet. A watched point 0.1 off in both x and z is about 0.14 away,
    // which is within 0.2.
    return Vector2(apart.x, apart.z).Length() < 0.2f
               ? 1
               : ShownFrom(place, camera->ThisNode().Position(), camera->watched);
}

void NPCManager::LateFrame() {
    if (npcList.empty())
        return;
    auto camera = CameraController::GetInstance()->GetCamera();
    for (auto& npc : npcList) {
        if (!npc.avatar)
            continue;
        const float shown = ShownNow(npc.avatar->Position(), camera);
        // The value is stored and compared in one go, so SetShown runs only on a change. It starts
        // at 1, so somebody fully visible from the start needs no call.
        if (std::exchange(npc.shown, shown) != shown)
            SetShown(*npc.avatar, shown);
    }
}

// -- Making one ------------------------------------------------------------------------------------------------------

void NPCManager::CreateNpc(std::size_t number) {
    constexpr double Pause = 10;
    auto& npc = npcList[number];
    if (inLoading || npc.showData->mould_id.empty() || engine::Clock::SinceStart() < npc.again)
        return;
    inLoading = true;
    // Set before the request, so that somebody whose look fails doesn't hold up the rest: asked
    // for at second 12, they are passed over until 22, and the next check can take another one.
    npc.again = engine::Clock::SinceStart() + Pause;
    // Takes the index and not the reference npc, because AddNpc may make the vector move its
    // entries meanwhile. A figure that comes too late has to be destroyed, so the scene is checked
    // in here, and not by IfWanted as for the two answers below.
    auto take = [this, number, isHere = scene_.StillWanted()](const Ref<Node>& avatar) {
        if (isHere())
            OnNpc(number, avatar);
        else
            Destroy(avatar);
    };
    auto dress = [this, take, gender = npc.showData->gender + 1](
                     const Shared<VantaClient::UserMouldCustomData>& look) {
        // Without a look of their own, they would get the user's.
        if (engine::Trim(look->mould_wear).empty())
            CustomManager::Instance()->CreatePlayerModel(gender, {this, take},
                                                         {.combine = true, .clotheffect = false});
        else
            CustomManager::Instance()->CreatePlayer(gender, {this, take}, look->mould_wear,
                                                    {.combine = true, .clotheffect = false});
    };
    auto failed = [this](const Json&) { inLoading = false; }; // goes on with the next one
    VantaClient::WebRequestUtility::UserMouldData(npc.showData->mould_id, scene_.IfWanted(dress),
                                                  scene_.IfWanted(failed));
}

void NPCManager::OnNpc(std::size_t number, const Ref<Node>& avatar) {
    // Comes before the early return, so that a figure that failed also makes way for the next one.
    inLoading = false;
    auto& npc = npcList[number];
    if (!avatar || !npc.parent)
        return Destroy(avatar);
    // From here on CheckNpcDis sees to their gaze and no longer asks for a figure.
    npc.avatar = avatar;
    // Without rigid bodies, physics has no hold on the figure, which is to stay at the origin of
    // its place. Inactive ones count too, as they could be switched on later.
    for (const auto& body : avatar->GetAllBelow<engine::RigidBody>(Inactive::Include))
        Destroy(body);
    avatar->SetParent(npc.parent);
    avatar->SetLocalPosition(Vector3::Zero);
    avatar->SetLocalAngles(Vector3::Zero);
    InitNpc(avatar, npc.showData);
    BindTree(npc.parent, *npc.showData);
}

// Those who walk by the clock have no behaviour tree.
void NPCManager::BindTree(const Ref<Node>& place, const NpcBinderSaveData& data) {
    auto element = place->Get<SceneElement>();
    if (data.NpcConfigName.empty() ||
        (element && element->Has(ComponentClass::NPCRoleAiStateComponent)))
        return;
    auto tree = engine::FindAsset<engine::TreeFile>(data.NpcConfigName);
    if (!tree)
        return Log::Warning(tree.error());
    // The controller sits on the place and not on the figure, which is only a child of it.
    place->GetOrAdd<NPCController>()->Init(data.NpcConfigName, *tree, data.nPCCustomData,
                                           data.CanMove, data.AutoMove);
}

void NPCManager::InitNpc(const Ref<Node>& npc, const Shared<NpcBinderSaveData>& data) {
    // So that their steps don't count as the user's.
    if (auto animator = npc->GetBelow<engine::Animator>())
        animator->ThisNode().GetOrAdd<AnimatorEditorEvent>()->isPlayer = false;
    NpcHoldObject(npc, *data);
    if (data->ActionInfo.empty())
        return;
    auto act = [&npc = *npc](const Shared<engine::Clip>& clip) {
        // The animator is looked up when the clip comes, not when it is asked for. The lambda
        // holds a bare reference to the node, so it must not outlive it; the callback is therefore
        // given npc as well.
        auto animator = npc.GetBelow<engine::Animator>();
        if (clip && animator)
            ConstantUtils::AnimatorOvrrideClip(animator, clip);
    };
    FetchClip(data->ActionInfo, {npc, act});
}

void NPCManager::NpcHoldObject(const Ref<Node>& npc, const NpcBinderSaveData& data) {
    for (const auto& held : data.npcHoldObjectSaveDatas) {
        auto bone = HoldObjectComponent::BoneOf(*npc, held->holdPosiiton);
        if (!bone || held->prefabPath.empty())
            continue;
        // Holds its own share of the settings, which keeps them alive until the thing has been
        // fetched.
        auto hold = [held](const Ref<Node>& thing) {
            if (!thing)
                return;
            thing->SetLocalPosition(held->LocalPosition);
            thing->SetLocalAngles(held->LocalRotate);
            thing->SetLocalScale(held->LocalScale);
        };
        FetchCopy(held->prefabPath, DownType::SceneDef, Callback<Ref<Node>>(hold), bone);
    }
}

// -- Where they look -------------------------------------------------------------------------------------------------

void NPCLookAtCom::StartLookTarget(const Ref<Node>& player) {
    // CheckNpcDis calls this again at each check while the user stands there. It goes on only if
    // they don't look yet, or if the head has gone with the user's former body and the new one has
    // to be found.
    if (looking && head_)
        return;
    if (!lookTargetCom)
        lookTargetCom = ThisNode().GetBelow<RoleHeadLookAt>(Inactive::Include);
    auto body = player->GetBelow<CustomRoleController>(Inactive::Include);
    if (!lookTargetCom || !body)
        return;
    lookTargetCom->SetEnabled(true);
    head_ = body->GetBonePos("Head");
    lookTargetCom->SetTarget(head_);
    // Set last: as long as the gaze or the user's body is missing, the next check tries again.
    looking = true;
}
void NPCLookAtCom::EndLookToTarget() {
    // The exchange takes the target away once, on the first check after the user has left; the
    // gaze component itself stays enabled.
    if (std::exchange(looking, false) && lookTargetCom)
        lookTargetCom->SetTarget(nullptr);
}
