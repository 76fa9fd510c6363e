/*
 * Runs a visit to a scene that people paint together, from its loading to its end. OnScene opens
 * or ends the visit, so it has to come before the elements are placed, as OnPlaced makes marks
 * only while isspecial holds. Begin then sets the camera and asks for the page of votes. The marks
 * lie in _dicScenesData by thing and part, so that one tap reaches the same part of all copies.
 * Close undoes the visit, and by emptying _sceneData it also turns away late replies to requests
 * made during it.
 */
#include "editor/cobuild/SpecialSceneControl.h"

#include "components/framework/SceneElement.h"
#include "components/framework/SpecaMeshData.h"
#include "editor/cobuild/CommonBuildSceneController.h"
#include "editor/cobuild/CommonBuildSceneView.h"
#include "editor/cobuild/LabelDataList.h"
#include "editor/cobuild/OutlineSetData.h"
#include "engine/draw/Camera.h"
#include "inventory/pets/PetManager.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "proto/records/MSceneType.h"
#include "proto/records/RoomData.h"
#include "scene/document/CustomScenesData.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/GameCustomEvent.h"

#include <cmath>
#include <numbers>

DESCRIBE(SpecialSceneControl, Object)

static Ref<CommonBuildSceneView> Page() {
    auto controller = CommonBuildSceneController::Instance;
    return controller ? controller->commonBuildSceneView : nullptr;
}

void SpecialSceneControl::OnScene(const Shared<RoomData>& room,
                                  const Shared<CustomScenesData>& scene) {
    const bool isPainted = room && MSceneType(room->room_type) == MSceneType::GONGBUILD;
    // Without a room isPainted is false, and the test keeps scene_id from being read through null.
    // The call is made all the same, since it ends a visit still running.
    Instance()->SetValue(isPainted, isPainted ? room->scene_id : "", scene);
}

// Everybody is alone there, without an avatar. What came as a bundle can't be painted.
void SpecialSceneControl::Begin(const Shared<RoomData>&, const Ref<Node>&) {
    if (!Instance()->IsThere())
        return;
    Log::Info("加载共建ui");
    PetManager::GetInstance()->ClearPet();
    SendMessage(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, false);
    SendMessage(GameCustomEvent::ClOSE_CREATE_BAG_VIEW);
    Instance()->EnterSceneCameraSet();
    SendMessage(GameCustomEvent::CommonPK_VIEW, "0+true+0");
}

void SpecialSceneControl::SetValue(bool isspe, const std::string& scene_id,
                                   const Shared<CustomScenesData>& scene) {
    // The old visit ends before anything of the new one is stored, because Close empties
    // _sceneData and would take the new scene with it. This happens for a usual scene too.
    if (isspecial)
        Close();
    isspecial = isspe;
    if (!isspe)
        return;
    _sceneData = scene;
    sceneID = scene_id;
}

// -- Marks -------------------------------------------------------------------------------------------------------

void SpecialSceneControl::OnPlaced(SceneElement& element) {
    if (!element.specaMeshDatas.empty() && Instance()->isspecial)
        Instance()->AddValue(element.specaMeshDatas, &element);
}

void SpecialSceneControl::AddValue(const List<Shared<SpecaMeshData>>& parts,
                                   const Ref<SceneElement>& element) {
    constexpr std::string_view Plain = "SEL00000136"; // nobody paints it, whatever its model says
    if (!element || element->buildsData->id == Plain)
        return;
    // The index counts skipped parts as well: if part 0 has no iSmesh and part 1 has, the mark is
    // kept under 1. SetOutline looks marks up by this same index.
    for (int i = 0; i < int(parts.size()); ++i) {
        const auto& part = parts[std::size_t(i)];
        if (!part || !part->iSmesh)
            continue;
        auto mark = LabelDataList::InitLabel(part, i, element);
        _dicScenesData[element->buildsData->id][i].push_back(mark);
        OutlineSetData::Instance()->Dress(mark); // copies of a thing are painted alike
    }
}

void SpecialSceneControl::ForEachMark(const Callback<Ref<LabelDataList>>& call) const {
    for (const auto& [thing, parts] : _dicScenesData)
        for (const auto& [part, marks] : parts)
            for (const auto& mark : marks)
                if (mark && mark->sceneElement)
                    call(mark);
}

void SpecialSceneControl::SetOutline(const Ref<LabelDataList>& tapped) {
    if (auto view = Page()) {
        view->guider->SetActive(false);
        view->RefreshCommon(false);
        SetLabelStatus(view->isCloseLavel);
    }
    auto paints = OutlineSetData::Instance();
    // The last choice goes first, its paint stays. If the tapped mark has lost its element,
    // nothing is chosen afterwards. The mark itself must not be null.
    paints->Clear(false);
    if (!tapped->sceneElement)
        return;
    // All copies join the choice, but isMat is true for the tapped one alone, so three copies of a
    // house still ask for their paints once.
    for (const auto& mark : _dicScenesData[tapped->sceneElement->buildsData->id][tapped->index])
        paints->AddValue(mark, mark == tapped);
}

void SpecialSceneControl::SetLabelStatus(bool isCloseLavel) {
    ForEachMark({[=](const Ref<LabelDataList>& mark) {
        if (mark->isLabel() != LabelDataList::Unchanged && mark->specaMeshData->isIcon)
            mark->ThisNode().SetActive(!isCloseLavel);
    }});
}

// -- The camera --------------------------------------------------------------------------------------------------

void SpecialSceneControl::EnterSceneCameraSet() {
    auto saved = _sceneData ? _sceneData->scene_data : nullptr;
    auto extend = saved ? saved->tqv_Extend : nullptr;
    if (!isspecial || !extend || !extend->translate)
        return Log::Info("相机信息为空");
    auto player = PlayerController::GetInstance();
    player->EnableCharacterController(false);
    player->SetRolePosition(PlayerController::Away);
    auto cameras = CameraController::GetInstance();
    cameras->GetPlayerCamera()->SetEnabled(false);
    auto camera = cameras->GetCamera();
    Node& node = camera->ThisNode();
    // Kept from the first call of a visit only. Enter calls this again when the camera has already
    // been moved, and storing that view would make LeaveCamera return to the wrong place.
    if (!before_)
        before_ = {node.LocalPosition(), node.LocalAngles(), camera->fieldOfView};
    node.SetPosition(extend->translate->position);
    node.SetRotation(extend->translate->rotate);
    if (extend->fov > 0)
        camera->fieldOfView = extend->fov;
}

void SpecialSceneControl::LookPast(float covered) {
    // A stored view also means that EnterSceneCameraSet found tqv_Extend and its translate, which
    // are read below without another test.
    if (!before_)
        return;
    auto camera = CameraController::GetInstance()->GetCamera();
    constexpr float degree = std::numbers::pi_v<float> / 180;
    // Half the picture's width at distance 1. The free part's middle lies `covered` of that left
    // of the centre, so the camera turns right by the matching angle. With a field of view of 90
    // and an aspect of 2, half is 2; a page over 0.25 of the picture gives atan(0.5), about 26.6
    // degrees. Starting from the saved rotation keeps repeated calls from adding up.
    float half = std::tan(camera->fieldOfView / 2 * degree) * camera->Aspect(); // of its width
    camera->ThisNode().SetRotation(
        Quaternion::FromAngles({0, std::atan(covered * half) / degree, 0}) *
        _sceneData->scene_data->tqv_Extend->translate->rotate);
}

void SpecialSceneControl::LeaveCamera() {
    // Taking the view out makes a second call do nothing and lets the next visit store its own.
    auto before = std::exchange(before_, std::nullopt);
    if (!before)
        return;
    auto cameras = CameraController::GetInstance();
    auto camera = cameras->GetCamera();
    camera->ThisNode().SetLocalPosition(before->place);
    camera->ThisNode().SetLocalAngles(before->angles);
    camera->fieldOfView = before->fieldOfView;
    cameras->GetPlayerCamera()->SetEnabled(true);
}

// -- The end -----------------------------------------------------------------------------------------------------

void SpecialSceneControl::Close() {
    // The flag falls before the rest, so a further Close, even one that comes while this one runs,
    // returns here.
    if (!std::exchange(isspecial, false))
        return;
    if (auto controller = CommonBuildSceneController::Instance)
        controller->CloseView();
    LabelDataList::DeGame();
    _dicScenesData.clear();
    _sceneData = nullptr;
    isSaving_ = false;
    if (const auto& player = OwnPlayer())
        player->ThisNode().SetActive(true);
    LeaveCamera();
    OutlineSetData::Instance()->Clear(true);
}

Ref<Whereabouts> SpecialSceneControl::Unsaved() {
    // Save sets isSaved before the server has answered, so isSaving_ has to be asked too: leaving
    // while paints are being bought or the scene is on its way still brings up the question.
    const bool isSaved = OutlineSetData::Instance()->isSaved && !Instance()->isSaving_;
    return isSaved ? nullptr : Instance();
}
void SpecialSceneControl::Ask(const Callback<>& agreed) {
    Unsaved() ? LeaveQuestion::Ask(agreed) : agreed();
}
void SpecialSceneControl::Leave(const Callback<>& left) {
    Close();
    left();
}
