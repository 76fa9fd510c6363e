// UIMyCenterSceneAboutCtr: opens the sheet about one of the user's own scenes: into it, who may see it, and away with it.
//
//   SendMessage(GameCustomEvent::OPEN_UIMYCENTERSCENEABOUT_VIEW, scene); // Shared<SceneListData>
#pragma once

#include "proto/records/SceneListData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Icon;
class Label;
class Picture;
} // namespace engine

class MyCenterSceneEnter final : public Behaviour {
    DESCRIBED(MyCenterSceneEnter)

    void SetData(const Shared<SceneListData>& scene);
    void Enter();
    void Export();
    void ShowStatusChange(); // asks whether others may see it, or no longer
    void ZhiDing();
    void Delect();
    void ShowComments(); // instead of what one can do
    void CloseView();

    void Created() override;

    Shared<SceneListData> data;

private:
    void ButtonShow();
    void OnChanged(const Shared<SceneListData>& change);

    Ref<engine::Picture> rawImage_icon;
    Ref<engine::Icon> Sign, PublicIcon;
    Ref<engine::Label> SceneName, Status, ExportText, PublicText, PinText;
    Ref<Node> tran_export, tran_status, btn_delect, Said, Menu, Comments;
};

class UIMyCenterSceneAboutView final : public brask::uikit::BaseView {
    DESCRIBED(UIMyCenterSceneAboutView)
    UIMyCenterSceneAboutView()
        : BaseView(
              {.mPrefabPath = "MyCenter/MyCenterSceneAbout", .mRootNodeLayer = UILayer::Popup}) {}
    void OnCreate() override;
    Ref<MyCenterSceneEnter> myCenterSceneEnter;
};

class UIMyCenterSceneAboutCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIMyCenterSceneAboutCtr)

    static Ref<UIMyCenterSceneAboutCtr> GetInstance() { return instance; }
    void Init() override;
    Ref<MyCenterSceneEnter> Sheet() const; // none while it is closed

private:
    void OnOpenView(const Any& scene);
    void OnCloseView();

    static inline Ref<UIMyCenterSceneAboutCtr> instance;
    Ref<UIMyCenterSceneAboutView> view_;
};
