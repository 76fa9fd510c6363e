/*
 * Runs the editing of a place: it creates, copies and removes things, changes the sky, switches
 * between three ways of looking and saves the result with a picture. New things pass through
 * GetGetEntityBuild, and removals end in TakeAway, either at once or after the server has agreed.
 * `openeditor` marks changes that aren't saved, and Ask checks it, among other things, before the
 * user leaves. `negativeindex` holds the present view, and ChangeNegative moves the one camera
 * between the avatar's rig and `thridcamera`. Saving goes on in a routine that can outlive the
 * place, so OnClear completes the forms that still wait.
 */
#include "building/BuildingManager.h"

#include "assets/cache/ResourceManager.h"
#include "building/BuildObject.h"
#include "building/BuildObjectType.h"
#include "building/EditorBuildManager.h"
#include "building/HomeTasks.h"
#include "building/LookDownCamera.h"
#include "building/OperatingStepManager.h"
#include "building/ThridPlayerCameraController.h"
#include "components/album/PhotosUnderWay.h"
#include "core/events/Hearing.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Physics.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "proto/records/ItemData.h"
#include "proto/records/texturedata.h"
#include "scene/BuildingSite.h"
#include "scene/document/BuildsData.h"
#include "scene/document/CustomScenesData.h"
#include "scene/document/ElementData.h"
#include "scene/light/SceneVolume.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/SayWhy.h"

#include <set>

DESCRIBE(BuildingManager, ManagerBase)

using engine::Physics;

static Ref<engine::Camera> Camera() { return CameraController::GetInstance()->GetCamera(); }
static const Ref<PlayerCamera>& Rig() { return CameraController::GetInstance()->GetPlayerCamera(); }

// -- Its life ------------------------------------------------------------------------------------------------------

void BuildingManager::OnInit() {
    ManagerBase::OnInit();
    *current = this;
    // The helpers are made once and used again if OnInit runs another time.
    if (!buildmanager)
        buildmanager = Create<Node>("Chosen", &ThisNode())->Add<EditorBuildManager>();
    if (!thridcamera)
        thridcamera = Create<Node>("Around", &ThisNode())->Add<ThridPlayerCameraController>();
    buildmanager->Init();
    // Kept work is found by the scene's id, so `sceneid` has to be set before this runs.
    unsaved = UnsavedWork("place " + sceneid);
}

void BuildingManager::Listen(bool on) {
    Hearing change(this, on);
    change(MoxEventType::ChangeSky, &BuildingManager::OnChangeSky);
    change(MoxEventType::MoveDecorateViewHeight, &BuildingManager::OnMoveDecorateViewHeight);
}

void BuildingManager::OnClear() {
    ManagerBase::OnClear();
    *current = nullptr;
    unsaved.Forget();
    // These saves still wait for their picture. Their forms are written now, while the place still
    // exists, and each writer is replaced by one that just returns the finished form, which
    // SaveWithCover's `send` picks up later.
    for (const auto& saving : std::exchange(savings_, {}))
        *saving = [form = (*saving)()] { return form; };
    buildmanager->Clear();
    ClearDownCamera();
    thridcamera->Clear();
    GiveCameraBack();
    ShowAvatar(true);
    if (Rig() && startcamrasize > 0)
        Rig()->SetField(startcamrasize);
}

// Indoors nobody sees the sky, so the catalogue has to say which one it is.
bool BuildingManager::BuildUseing(const ElementData& element) const {
    if (element.isskyobject())
        return Place() && Place()->scene_data &&
               Place()->scene_data->sceneskymaterial == element.model_prefab;
    return Site() && Site()->BuildUseing(element);
}

void BuildingManager::UseShopMaterial(const texturedata& surface) {
    surfaces_[surface.mapping_url] = surface.mapping_id;
}

std::string BuildingManager::getusematerials() const {
    // A set, so that a surface used by several things is listed once.
    std::set<std::string> ids;
    for (const auto& build : Node::FindBehaviours<BuildObject>(Inactive::Include)) {
        if (build->isTakenAway || build->hide()) // hidden ones aren't saved either
            continue;
        for (const std::string& material : engine::Split(build->materialdata(), ","))
            if (const std::string* id = surfaces_.Get(material))
                ids.insert(*id);
    }
    ids.erase(""); // surfaces that everybody has are in no list
    return engine::Join({ids.begin(), ids.end()}, ",");
}

bool BuildingManager::getdecorate() const {
    return buildmanager->openeditor || PhotosUnderWay::IsAny() || (Site() && Site()->HasChanges());
}

void BuildingManager::ClearDecorateData() {
    // Two of the three reasons that getdecorate looks at are cleared here; photos under way go on
    // by themselves.
    buildmanager->openeditor = false;
    if (Site())
        Site()->ClearDecorateData();
    unsaved.ForgetLast(); // kept work is older than this save
}

SharedCall::Form BuildingManager::UnsavedForm() { return {}; }

void BuildingManager::AppPaused(bool isPaused) {
    if (!isPaused || IsSaved())
        return;
    Json work = Json::Object();
    for (const auto& [field, value] : UnsavedForm())
        work.Set(field, value);
    // The materials are added only to work that exists. With the empty form of the base class
    // nothing is kept.
    if (work.Size() > 0)
        unsaved.Keep(work.Set("mapping_ids", getusematerials()));
}

void BuildingManager::Ask(const Callback<>& agreed) {
    if (getdecorate())
        LeaveQuestion::Ask(agreed, {this, &BuildingManager::Save});
    else
        agreed();
}

// -- Things --------------------------------------------------------------------------------------------------------

Ref<BuildObject> BuildingManager::GetGetEntityBuild(const Shared<ItemData>& objdata, bool loadab) {
    auto resources = ResourceManager::GetInstance();
    auto node = loadab ? resources->LoadPrefabByBundle(objdata->prefab)
                       : resources->GetPrefabByKey(objdata->prefab);
    if (!node)
        return {};
    auto item = Clone(objdata);
    item->elementData = objdata->elementData; // one for all of a kind
    item->elementbuilddata = objdata->elementbuilddata;
    // Without a bag id the thing counts as not yet stored, and RemoveItem takes it away without
    // asking the server.
    item->bag_id = Text();
    item->scene_id = sceneid;
    // Has to go at once, before CheckObjType adds the behaviour that fits, or the node would have
    // two.
    if (auto old = node->Get<BuildObject>())
        DestroyNow(old);
    auto build = BuildObjectType::CheckObjType(node, item, true);
    build->isnewcreate = true;
    build->Init(item);
    return build;
}

void BuildingManager::OnChangeSky(const std::string& skykey) {
    using namespace DecorateStep;
    // A reference to the current sky, so the step has to take its value before ChangeSky sets the
    // new one. Choosing the same sky again records no step, but still marks the place as changed.
    const std::string& before = SceneVolume::GetInstance()->Sky();
    if (skykey != before) {
        auto step = Create<OperatingStepsData>(this, StepType::look);
        step->SetRevokeData(before);
        step->SetStepData(skykey);
        OperatingStepManager::AddSteps(step);
    }
    ChangeSky(skykey);
}

void BuildingManager::ChangeSky(const std::string& skykey) {
    buildmanager->openeditor = true;
    Place()->scene_data->sceneskymaterial = skykey;
    SceneVolume::GetInstance()->SetSky(skykey);
    Watcher::Dispatch(MoxEventType::RefreshDecorateList);
}

Ref<BuildObject> BuildingManager::CopyBuild() {
    auto chosen = buildmanager->getcurbuild();
    if (!chosen)
        return {};
    const Node& source = chosen->ThisNode();
    auto item = Clone(chosen->mbuildata);
    item->elementData = chosen->mbuildata->elementData;
    item->elementbuilddata = chosen->GetSaveData(false);
    item->elementbuilddata->guid = {}; // a new id, or the copy shows the first one's photo
    auto copy = GetGetEntityBuild(item, !item->elementData->isobjprefab());
    if (!copy)
        return {};
    Node& node = copy->ThisNode();
    node.SetAngles(source.Angles());
    node.SetLocalScale(source.LocalScale());
    // The direction is shortened to 0.65 before its height is dropped, so from a steep view the
    // copy comes less far forward: (0.6, 0.8, 0) gives 0.39. It also goes 0.45 to its own right.
    Vector3 towards = (Camera()->ThisNode().Position() - source.Position()).Normalised() * 0.65f;
    Vector3 beside = node.Right() * 0.45f, place = source.Position();
    place += Vector3(towards.x + beside.x, 0, towards.z + beside.z);
    // InitPlace compares the height of a `bottom` child with this place, so the node has to stand
    // here first.
    node.SetPosition(place);
    Site()->AddFloorBuild(&node, copy->mbuildata);
    copy->InitPlace(place, source.Angles(), source.LocalScale());
    constexpr float hangs = 0.25f;
    // InitPlace has put the copy on what is below. If the first one is more than 0.25 above the
    // ground, the copy gets the same height back.
    if (chosen->HeightAbove() > hangs) // like a lamp
        copy->SetMove(Vector3::Up * (source.Position().y - copy->modelpos().y));
    chosen->GetModel(); // its colliders are off while it is edited, and the copy needs them
    copy->StandAside();
    return copy;
}

void BuildingManager::RecoveryBuild() {
    if (auto chosen = buildmanager->getcurbuild())
        RemoveItem(chosen);
}

void BuildingManager::RemoveItem(const Ref<BuildObject>& item) {
    const auto& data = item->mbuildata;
    // These go at once and leave a step for undoing. For the others the server has to agree first,
    // and no step is recorded; if it refuses, the thing stays and the user is told why.
    if (data->bag_id.empty() || data->elementData->isobjprefab()) {
        OperatingStepManager::AddSteps(
            Create<DecorateStep::OperatingStepsData>(item.Get(), DecorateStep::StepType::delete_));
        return TakeAway(item);
    }
    SharedCall::Ask(PROTOCOLS::sceneElementRemove,
                    {{"scene_id", sceneid},
                     {"element_id", data->elementData->element_id},
                     {"bag_id", data->bag_id}},
                    Callback<Json>(this, [=, this](const Json&) { TakeAway(item); }),
                    [](const Json& refusal) { SayWhy(refusal, "移出失败"); });
}

// The thing may not be the chosen one any more.
void BuildingManager::TakeAway(const Ref<BuildObject>& item) {
    // The server's answer may come after the thing or the place has gone.
    if (!item || !Site())
        return;
    Watcher::Dispatch(MoxEventType::RemoveBuild, item);
    if (buildmanager->getcurbuild() == item)
        buildmanager->ClearGizm();
    Site()->RemoveFloorBuild(item);
    Watcher::Dispatch(MoxEventType::RefreshDecorateList);
    HomeTasks::Tell(HomeTaskType::DeleteElement);
}

// -- How the place is looked at ---------------------------------------------------------------------------------------

void BuildingManager::InitCameraPos() {
    auto camera = Camera();
    startcamerapos = camera->ThisNode().Position();
    startcameraerot = camera->ThisNode().Angles();
    startcamrasize = camera->fieldOfView;
}

void BuildingManager::ChangeNegative(int view) {
    if (view == negativeindex)
        return;
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
    // Comes first, as the view from above leaves its own behaviour and near plane on the camera
    // that the next view uses.
    ClearDownCamera();
    // On leaving the avatar's view the camera's place is noted, and GiveCameraBack returns it
    // there. This and the test below need the old index, so it is changed after them.
    if (negativeindex == 2) {
        startcamerapos = Camera()->ThisNode().Position();
        startcameraerot = Camera()->ThisNode().Angles();
    }
    if (view != 2)
        heldCamera.Hold();
    // Going between the views 0 and 1 leaves the rig where the user has moved it.
    if (negativeindex != 0 && negativeindex != 1)
        PlaceRig();
    negativeindex = view;
    switch (view) {
    case 0: Change3DView(); break;
    case 1: Change2DView(); break;
    case 2: ChangePlayerView(); break;
    }
    OnChangeView(view);
}

void BuildingManager::ShowAvatar(bool show) {
    if (!show) // the seat may be moved next
        PlayerController::GetInstance()->EndUse();
    if (auto player = OwnPlayer())
        player->ThisNode().SetActive(show);
}

// Around the avatar, from where it is seen now. Who looks down from there comes back to the same sight, not to one from
// high above, where things would be placed in the air.
void BuildingManager::PlaceRig() {
    thridcamera->ThisNode().SetPosition(Rig()->GetLookNode()->Position());
    thridcamera->Init();
}

void BuildingManager::Change3DView() {
    ShowAvatar(false);
    Camera()->ThisNode().SetParent(&thridcamera->ThisNode());
    thridcamera->SetEnable(true);
    thridcamera->StartRotate();
}

void BuildingManager::Change2DView() {
    ShowAvatar(false);
    thridcamera->SetEnable(false);
    Node& camera = Camera()->ThisNode();
    camera.SetParent(&thridcamera->ThisNode());
    lookdowncamera = camera.Add<LookDownCamera>();
    lookdowncamera->Init();
    constexpr float Roof = 7; // what is higher would hide the plan
    const Vector3 above = PlaceAbove(camera.Position());
    // The near plane cuts off what is more than 7 above the floor. With the camera 35 above the
    // floor it lies 28 away. It is set when the flight up has ended, as lower down it would cut
    // away the place itself.
    const float open = above.y - FloorLevel() - Roof;
    lookdowncamera->StartChangeAxisLook(above, 1, {this, [open] { Camera()->nearest = open; }});
}

Vector3 BuildingManager::PlaceAbove(Vector3 camera) const {
    // On a tablet, too, the joystick lies beside the plan.
    constexpr float Above = 35, Wide = 1.8f, Tablet = 4.0f / 3;
    // A narrower screen needs more height to show the same width: an aspect of 1.8 or more gives
    // 35, 1.6 about 39, and 4:3 or less 47.25.
    const float above = Above * std::clamp(Wide / Camera()->Aspect(), 1.0f, Wide / Tablet);
    return {camera.x, ThisNode().Position().y + Site()->CurFloorHeight() + above, camera.z};
}

void BuildingManager::ChangePlayerView() {
    Rig()->SetField(40);
    ShowAvatar(true);
    thridcamera->SetEnable(false);
    GiveCameraBack();
}

void BuildingManager::GiveCameraBack() {
    if (!Rig())
        return;
    Node& eye = Camera()->ThisNode();
    eye.SetParent(Rig()->GetLookNode());
    // Zero means that no place was noted. It is set after the change of parent, since it is a
    // place in the world.
    if (startcamerapos != Vector3::Zero) {
        eye.SetPosition(startcamerapos);
        eye.SetAngles(startcameraerot);
    }
    heldCamera.GiveBack();
}

void BuildingManager::ClearDownCamera() {
    // The member is emptied first, so a second call finds nothing to do. The near plane goes back
    // from the plan's value to 0.1.
    if (auto camera = std::exchange(lookdowncamera, nullptr)) {
        camera->Get<engine::Camera>()->nearest = 0.1f;
        camera->Clear();
        DestroyNow(camera);
    }
}

void BuildingManager::OnMoveDecorateViewHeight(Vector3 offset) {
    if (negativeindex == 2 || IsBlocked(Camera()->ThisNode().Position(), offset.y < 0))
        return;
    // Moves the rig, and the camera goes with it as its child.
    thridcamera->ThisNode().SetPosition(thridcamera->ThisNode().Position() + offset);
}

bool BuildingManager::IsBlocked(Vector3 camera, bool down) const {
    constexpr float gap = 0.5f, above = 0.25f;
    // The ray starts 0.25 above the camera and is 0.5 long, so it finds what is up to 0.25 below.
    // Going up is never blocked.
    return down && Physics::CastRay(camera + Vector3::Up * above, Vector3::Down, gap,
                                    Physics::RayLayers, engine::Triggers::Skip);
}

// -- The picture ------------------------------------------------------------------------------------------------------

// Waits for the photos that the user has chosen for things. `taken` gets "" if they have left by then.
static Routine Photograph(Ref<BuildingManager> place, Callback<std::string> taken) {
    // Asked again after each wait, as the place can be closed or replaced by another in the
    // meantime.
    auto isThere = [&] { return place && BuildingManager::Current() == place; };
    while (isThere() && PhotosUnderWay::IsAny())
        co_await NextFrame();
    co_await EndOfFrame();
    isThere() ? SceneSaving::TakeCover(Camera(), taken) : taken("");
}

// Without a picture it is saved all the same, and keeps its last cover.
void BuildingManager::SaveWithCover(const Writing& write, const Callback<Json>& sent,
                                    SceneSaving::Asked asked) {
    buildmanager->ClearGizm();
    // Shared with `savings_`, so that OnClear can replace the writer while `send` still holds it.
    auto saving = std::make_shared<Writing>(write);
    savings_.push_back(saving);
    auto send = [=, place = Ref<BuildingManager>(this)](const std::string& cover) {
        if (place)
            std::erase(place->savings_, saving);
        // Written only now, after the wait, so that photos which came in meanwhile can be part of
        // it. An empty form means there is nothing to send, and `sent` is called with an empty
        // answer.
        SharedCall::Form form = (*saving)();
        if (form.empty())
            return sent(Json());
        if (!cover.empty())
            form["scene_icon"] = cover;
        SceneSaving::Send(form, sent, asked);
    };
    auto camera = CameraController::GetInstance(); // it stays when the place goes
    camera->StartRoutine(Photograph(Ref<BuildingManager>(this),
                                    {camera, [send](const std::string& jpeg) {
                                         // With a picture, the cover is sent first and `send` runs
                                         // when that is done; without one it runs right away.
                                         jpeg.empty() ? send("")
                                                      : SceneSaving::SendCover(jpeg, send);
                                     }}));
}
