/*
 * Registers the editor's types with the engine, then ties editor code to hooks that belong to
 * other modules: Whereabouts, SceneElement, Watcher and RoomKind. The type lists come first and
 * the hooks after them, all in one call. The hooks written out here are getters, plain functions
 * and lambdas bound to no object, so no editor has to be open when they are handed over; the
 * getters look up their object when they are called.
 */
#include "editor/Classes.h"

#include "building/LookDownCamera.h"
#include "building/ThridPlayerCameraController.h"
#include "components/framework/SceneElement.h"
#include "core/events/MessageTypes.h"
#include "editor/DecorationController.h"
#include "editor/DecorationManager.h"
#include "editor/bars/BuildFunBar.h"
#include "editor/bars/BuildObjectBar.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/bars/ChairBar.h"
#include "editor/bars/DecorateFloorSwitch.h"
#include "editor/bars/DecorateViewHeightBar.h"
#include "editor/bars/DecorationHeightBar.h"
#include "editor/bars/RotBuildObjectBar.h"
#include "editor/bars/ScaleBuildObjectBar.h"
#include "editor/catalogue/HomeSceneObjListView.h"
#include "editor/catalogue/ObjPlacing.h"
#include "editor/catalogue/ObjViewListItem.h"
#include "editor/catalogue/SceneObjListView.h"
#include "editor/catalogue/ScreenMenuView.h"
#include "editor/cobuild/CommonBuildSceneController.h"
#include "editor/cobuild/CommonBuildSceneProxy.h"
#include "editor/cobuild/CommonBuildSceneView.h"
#include "editor/cobuild/DecorTypeMatsScrollList.h"
#include "editor/cobuild/LabelDataList.h"
#include "editor/cobuild/MatGirdScrollView.h"
#include "editor/cobuild/MatsSubItem.h"
#include "editor/cobuild/SpecialSceneControl.h"
#include "editor/cobuild/vote/CommonMaster.h"
#include "editor/cobuild/vote/CommonPkController.h"
#include "editor/cobuild/vote/CommonPkView.h"
#include "editor/components/Classes.h"
#include "editor/components/ModelPointData.h"
#include "editor/input/InputManger.h"
#include "editor/modelbuilder/ModelScrollView.h"
#include "editor/modelbuilder/ModelUpdateScrollView.h"
#include "editor/modelbuilder/RTCApplyPlaneView.h"
#include "editor/modelbuilder/RTCBaseComponent.h"
#include "editor/modelbuilder/RTCBuildProController.h"
#include "editor/modelbuilder/RTCBuilderModelCreaat.h"
#include "editor/modelbuilder/RTCBuilderModelInit.h"
#include "editor/modelbuilder/RTCBuilderModelUI.h"
#include "editor/modelbuilder/RTCCamraPhotoUI.h"
#include "editor/modelbuilder/RTCEditorMono.h"
#include "editor/modelbuilder/RTCFooterToolUI.h"
#include "editor/modelbuilder/RTCHeadToolUI.h"
#include "editor/modelbuilder/RTCMeshEditorLayout.h"
#include "editor/modelbuilder/RTCMeshToolUIOperation.h"
#include "editor/modelbuilder/RTCMobileSceneExtension.h"
#include "editor/modelbuilder/RTCModelMeshIntersect.h"
#include "editor/modelbuilder/RTCModelUpdataUI.h"
#include "editor/modelbuilder/RTCMoveHandle.h"
#include "editor/modelbuilder/RTCTip.h"
#include "editor/page/ChosenInSight.h"
#include "editor/page/DecorationForm.h"
#include "editor/page/DecorationView.h"
#include "editor/page/SceneDecorateView.h"
#include "editor/publish/CaptureView.h"
#include "editor/publish/EditorIconController.h"
#include "editor/publish/NewSceneForm.h"
#include "editor/publish/RawIconBtn.h"
#include "editor/publish/ReleaseSceneController.h"
#include "editor/publish/ReleaseSceneForm.h"
#include "editor/publish/moxsavesceneview.h"
#include "editor/publish/saveitemview.h"
#include "editor/renderset/DECRenderSetController.h"
#include "editor/renderset/DECRenderSetMono.h"
#include "editor/textures/SceneTextureView.h"
#include "editor/textures/colorinput.h"
#include "editor/textures/componentitem.h"
#include "editor/textures/materialinput.h"
#include "editor/textures/textureitem.h"
#include "editor/textures/texturepanitem.h"
#include "editor/textures/textureview.h"
#include "editor/tools/FollowBar.h"
#include "editor/tools/SceneOutlineControl.h"
#include "room/RoomKind.h"
#include "scene/RefreshSceneController.h"
#include "scene/materials/RTCAdvanceComponent.h"
#include "social/centre/sections/OwnScenes.h"

void RegisterEditorClasses() {
    RegisterComponentEditorClasses();
    // The types are template arguments, so a misspelt name or a missing include stops the build
    // instead of failing at run time. One header can bring several of them: ScenehomeFloorSwitch,
    // for one, comes with editor/bars/DecorateFloorSwitch.h.
    engine::RegisterTypes<DecorationController, DecorationForm, DecorationManager, DecorationView,
                          moxsavesceneview, HomeSceneObjListView, ObjPlacing, ObjViewListItem,
                          SceneObjListView, ScreenMenuView, textureitem>();
    // CommonPkDataModel, CommonPkProxy, DecorTypeItem, MatItem and MatItemLists have no include
    // named after them; they arrive through another header.
    engine::RegisterTypes<CommonBuildSceneController, CommonBuildSceneProxy, CommonBuildSceneView,
                          CommonMaster, CommonPkController, CommonPkDataModel, CommonPkProxy,
                          CommonPkView, DecorTypeItem, DecorTypeMatsScrollList, LabelDataList,
                          SceneOutlineControl, colorinput, materialinput, MatGirdScrollView,
                          MatItem, MatItemLists, MatsSubItem>();
    // The tools for a chosen thing.
    engine::RegisterTypes<BuildFunBar, BuildObjectBar, BuildTextureBar, ChairBar, ChosenInSight,
                          DecorateFloorSwitch, DecorateViewHeightBar, DecorationHeightBar,
                          FollowBar, InputManger, RotBuildObjectBar, ScaleBuildObjectBar,
                          SceneDecorateView, ScenehomeFloorSwitch>();
    engine::RegisterTypes<SceneTextureView, componentitem, texturepanitem, textureview>();
    engine::RegisterTypes<DECRenderSetController, DECRenderSetMono, DECRenderSetView>();
    // Publishing, and beginning anew.
    engine::RegisterTypes<CaptureView, EditorIconController, EditorIconForm, EditorIconView,
                          NewSceneForm, RawIconBtn, ReleaseSceneController, ReleaseSceneForm,
                          ReleaseSceneView, SaveItem, saveitemview>();
    // The model builder.
    engine::RegisterTypes<RTCBuildProController, RTCBuildProView, RTCBuilderModelInit,
                          RTCEditorMono, RTCHeadToolUI, RTCMeshEditorLayout, RTCMeshToolUIOperation,
                          RTCMobileSceneExtension, RTCMoveHandle, RTCTip>();
    engine::RegisterTypes<RTCBuilderModelCreaat, RTCModelMeshIntersect>();
    // RTCAdvanceComponent is declared under scene/materials, outside the editor's folders, but is
    // registered here along with the builder's own types.
    engine::RegisterTypes<ModelItem, ModelScrollView, ModelUpdateItem, ModelUpdateScrollView,
                          RTCAdvanceComponent, RTCApplyPlaneView, RTCBaseComponent,
                          RTCBuilderModelUI, RTCCamraPhotoUI, RTCFooterToolUI, RTCModelUpdataUI>();
    // A getter is registered and not an object, because the current manager changes:
    // DecorationManager goes with its scene and a new one is made for the next. Current() can be
    // empty, so this getter can yield none. The written return type turns the different Refs into
    // the one type that Whereabouts takes.
    Whereabouts::Register([]() -> Ref<Whereabouts> { return BuildingManager::Current(); });
    Whereabouts::Register([]() -> Ref<Whereabouts> { return ReleaseSceneForm::Instance(); });
    // Searched for by type at each call, so the answer follows whichever RTCHeadToolUI exists at
    // that moment.
    Whereabouts::Register(
        []() -> Ref<Whereabouts> { return Node::FindBehaviour<RTCHeadToolUI>(); });
    Whereabouts::Register(&SpecialSceneControl::Unsaved);
    SceneElement::WhenPlaced(&SpecialSceneControl::OnPlaced);
    // The braces make a callback without an object, unlike those in DecorationController, which
    // name `this` first. It belongs to no instance, and nothing in this function takes it off the
    // event again.
    Watcher::On(RefreshSceneController::Refreshscene_document, {&SpecialSceneControl::OnScene});
    // The lambda unwraps the event's handle, since Keep() takes what it points to. It doesn't test
    // for null, so whoever raises OwnScenes::changed has to send a real scene.
    Watcher::On(OwnScenes::changed,
                {[](const OwnScenes::Scene& change) { ReleaseSceneForm::Keep(*change); }});
    CommonPkController::Register();
    // Only begin and people are named; further fields of the entry, if it has them, keep their
    // defaults.
    RoomKind::Add(MSceneType::GONGBUILD,
                  {.begin = &SpecialSceneControl::Begin, .people = RoomKind::Absent});
    SceneElement::WhenPlaced(&AnimatorEditor::ModelPointData::SceneAddBlackNpc);
    // Belongs with the line before: ModelPointData hears of placed elements there, and its Clear()
    // runs here when the scene is quit.
    Watcher::On(MessageTypes::SceneQuit, {&AnimatorEditor::ModelPointData::Clear});
}
