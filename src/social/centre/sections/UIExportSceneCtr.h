// UIExportSceneCtr: opens the dialog that publishes one of the user's own scenes, under a name and among scenes of its
// kind.
//
//   SendMessage(GameCustomEvent::OPEN_UIEXPORTSCENE_VIEW, sceneId);
#pragma once

#include "net/http/UntilThere.h"
#include "proto/records/SceneListData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class DropDown;
class InputField;
class Toggle;
} // namespace engine

class ExportSceneView final : public Behaviour {
    DESCRIBED(ExportSceneView)

    void SetData(const std::string& id);
    void ExportFun();
    void CLoseView();

protected:
    void Created() override;

private:
    void OnChanged(const Shared<SceneListData>& change);
    void AskForKinds();
    void ShowKinds(const List<Shared<SceneTypesData>>& kinds);

    Ref<engine::InputField> inputed_sceneName, inputed_sceneDesc;
    Ref<engine::DropDown> dropdown_kind;
    Ref<engine::Toggle> btn_public, btn_private;
    List<Shared<SceneTypesData>> sceneTypesData; // as the options
    Shared<SceneListData> scene_;                // no more than its id unless its sheet is open
    bool wasPrivate_ = false;
    UntilThere kinds_{this};
};

class UIExportSceneView final : public brask::uikit::BaseView {
    DESCRIBED(UIExportSceneView)
    UIExportSceneView()
        : BaseView({.mPrefabPath = "MyCenter/ExportSceneView", .mRootNodeLayer = UILayer::Popup}) {}
    void OnCreate() override;
    Ref<ExportSceneView> exportSceneView;
};

class UIExportSceneCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIExportSceneCtr)

    void Init() override;

private:
    void OnOpenView(const Any& sceneId);
    void OnCloseView();

    Ref<UIExportSceneView> uIExportSceneView;
};
