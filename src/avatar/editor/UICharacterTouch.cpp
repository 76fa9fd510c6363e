// What fingers do to the avatar in the editor: turn it, come closer, and choose what they tap.
#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/stage/SceneRoleCamera.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/editor/ClickBodyEvent.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/TopFunctionListPanel.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/editor/UICharacterView.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "player/CameraController.h"
#include "ui/widgets/PaintFingerController.h"

using VantaClient::ClothType, VantaClient::ECustomStyple;
using Step = SceneRoleSelectType;

// -- On the stage where characters are made, which has a camera of its own -----------------------------------------

static void Zoom(const SceneRoleSceneCont& stage, float factor) {
    const auto& camera = stage.mCam->MCamera();
    // Cloth and body steps zoom by field of view, the face step by size, and other steps not at
    // all. Dividing makes a larger factor come closer: 40 with factor 2 becomes 20, while 50 with
    // factor 0.5 would be 100 and stops at 60.
    const Step type = stage.MSceneRoleSelectTypeCont();
    if (type == Step::SelectClothMove || type == Step::ShowBodyMove)
        camera->fieldOfView = std::clamp(camera->fieldOfView / factor, 3.f, 60.f);
    if (type == Step::SelectFaceMove)
        camera->size = std::clamp(camera->size / factor, 0.4f, 2.1f);
}

static void Pan(const SceneRoleSceneCont& stage, Vector2 way) {
    // How far the camera may go at each step: sideways from -aside to aside, and in height from
    // low to high. A step without a row, such as the face's, can't be panned.
    struct {
        Step type;
        float aside, low, high;
    } const rooms[] = {{Step::ShowBodyMove, 0.5f, 0.2f, 1.7f},
                       {Step::SelectClothMove, 0.4f, 0.8f, 1.6f}};
    Node& camera = stage.mCam->MCamera()->ThisNode();
    for (const auto& [type, aside, low, high] : rooms)
        if (type == stage.MSceneRoleSelectTypeCont()) {
            // The camera moves against the fingers, so the picture goes with them. At
            // ShowBodyMove, x 0.4 and a way of -300 give 0.7, which is held at 0.5; depth stays as
            // it is.
            const Vector3 place = camera.Position();
            camera.SetPosition({std::clamp(place.x - way.x / 1000, -aside, aside),
                                std::clamp(place.y - way.y / 1000, low, high), place.z});
        }
}

// -- Anywhere ------------------------------------------------------------------------------------------------------

void UICharacterView::InitTouch() {
    mTouch = mFrameObj->FindDeep("touch")->Get<PaintFingerController>();
    mTouch->SingleFingerMoveAction = [](const Vector2& way) {
        auto stage = SceneRoleSceneCont::GetInstance();
        // Without a stage the step counts as SelectClothMove, so the avatar can be turned
        // elsewhere too. On a stage, steps other than the three below leave it still.
        const Step type = stage ? stage->MSceneRoleSelectTypeCont() : Step::SelectClothMove;
        if (type == Step::SelectClothMove || type == Step::SelectFaceMove ||
            type == Step::ShowBodyMove)
            CustomManager::Instance()->RotateModel(way.x, way.y);
    };
    // The stage's own camera goes first. Without a stage the shared camera zooms, but not while
    // mIsCreate is set, when the gesture does nothing; moving with two fingers follows the same
    // order.
    mTouch->DoubleFingerScaleAction = {this, [this](const float& factor) {
                                           if (auto stage = SceneRoleSceneCont::GetInstance())
                                               Zoom(*stage, factor);
                                           else if (!mIsCreate)
                                               CustomManager::Instance()->camera.ZoomCamera(factor);
                                       }};
    mTouch->DoubleFingerMoveAction = {this, [this](const Vector2& way) {
                                          if (auto stage = SceneRoleSceneCont::GetInstance())
                                              Pan(*stage, way);
                                          else if (!mIsCreate)
                                              CustomManager::Instance()->camera.MoveCamera(way);
                                      }};
    mTouch->SingleFingerClickAction = {this, &UICharacterView::ShootRay};
}

// Where somebody was tapped is what they wear there.
static ClothType WornAt(BodyType part) {
    auto role = CustomManager::Instance()->testPlayer;
    auto worn = role ? role->Get<VantaClient::CombineSkinMesh>() : nullptr;
    // Feet lead to Xiezi whether or not any are worn.
    if (part == BodyType::Down)
        return ClothType::Xiezi;
    const ClothType own = part == BodyType::Bottom ? ClothType::Xiazhuang : ClothType::Shangyi;
    // The part's own type wins, then the two that may stand in for it. A tap on Bottom with
    // Lianyiqun worn but no Xiazhuang gives Lianyiqun; with none of the three worn it ends at
    // Shangyi, even for Bottom.
    for (ClothType type : {own, ClothType::Lianyiqun, ClothType::Taozhuang})
        if (worn && worn->HasClothType(type))
            return type;
    return ClothType::Shangyi;
}

void UICharacterView::ShootRay(Vector2 pixel) {
    auto camera = CameraController::GetInstance()->GetCamera();
    // Taps count only where the current finger settings allow them and there is a camera to cast
    // from.
    if (!CustomManager::Instance()->camera.CurFingerConfig().SingleFingerClick || !camera)
        return;
    auto hit = engine::Physics::CastRay(camera->ScreenToRay(pixel));
    // A hit on something without a ClickBodyEvent is ignored, just like a miss.
    auto part = hit ? hit->collider->Get<ClickBodyEvent>() : nullptr;
    // The enum's number is used as the kind's id, so the values of faceType must agree with the
    // ids in Faces, and those of ClothType with the server's ids.
    if (part && part->isFace)
        ShowKind(ECharacterTopFuntionType::Face, ECustomStyple::NieLian, int(part->faceType));
    else if (part)
        ShowKind(ECharacterTopFuntionType::Cloth, ECustomStyple::Cloth,
                 int(WornAt(part->bodyType)));
}

// The page's kinds may still be on their way.
void UICharacterView::ShowKind(Page page, ECustomStyple type, int kind) {
    // Must be set before the page is switched, since opening the page may already choose the kind
    // and clear this.
    wanted_ = {type, kind};
    m_TopFuncPanel->SwitchTopFunctionToggle(page, true);
    if (!wanted_) // the page has just opened, and has chosen the kind
        return;
    auto shown = UICharacterModel::Get()->All<Kind>(UICharacterModel::CurElementTypeList);
    // The type is compared too, because ids repeat between styles: 8 is both the lips and Suits.
    // If nothing matches, wanted_ stays set for kinds that arrive later.
    for (std::size_t i = 0; i < shown.size(); ++i)
        if (shown[i]->type == type && shown[i]->typeid_ == kind) {
            // Cleared before the toggle changes, so the same wish isn't carried out twice.
            wanted_.reset();
            return RefreshElementTypeToggle(int(i));
        }
}
