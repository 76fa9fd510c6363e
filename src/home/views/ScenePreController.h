// ScenePreController: opens what lies over both editors and takes one into the room that one makes, and back: see
// ScenePreForm.
#pragma once

#include "ui/mvc/FormPages.h"

class ScenePreForm;

class ScenePreView final : public brask::uikit::BaseView {
    DESCRIBED(ScenePreView)
    ScenePreView()
        : BaseView({.mPrefabPath = "PersonCenter/ScenePreView", .mRootNodeLayer = UILayer::Popup}) {
    }

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

private:
    void OnEditorOpens() const; // one of the two

    Ref<ScenePreForm> mview;
};

class ScenePreController final : public PageController {
    DESCRIBED(ScenePreController)
    ScenePreController()
        : PageController({EnumUIView::ScenePreView, GameCustomEvent::OPEN_SCENEPRE_VIEW,
                          GameCustomEvent::CLOSE_SCENEPRE_VIEW}) {}
};
