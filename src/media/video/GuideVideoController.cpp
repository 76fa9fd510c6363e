/*
 * Opens the guide of a scene by message and keeps its view in mview, so that a second message or a
 * change of scene can close it.
 */
#include "media/video/GuideVideoController.h"

#include "media/video/GuideVideoForm.h"
#include "scene/RefreshSceneController.h"
#include "ugc/UGCGuideVideoConfig.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(GuideVideoController, brask::uikit::BaseController)
DESCRIBE(GuideVideoView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void GuideVideoController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_GUIDEVIDEO_VIEW,
            {this, &GuideVideoController::OnOPEN_GUIDEVIDEO_VIEW});
    BindMsg(GameCustomEvent::CLOSE_GUIDEVIDEO_VIEW,
            {this, &GuideVideoController::OnCLOSE_GUIDEVIDEO_VIEW});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &GuideVideoController::OnCLOSE_GUIDEVIDEO_VIEW});
}

void GuideVideoController::OnOPEN_GUIDEVIDEO_VIEW(const Any& sceneId) {
    // Data that isn't a string becomes an empty id instead of failing, and the lookup below
    // decides whether there is anything to open.
    const std::string scene = sceneId.TryAs<std::string>().value_or("");
    if (!UGCGuideVideoConfig::getconfig(scene))
        return;
    UIManager::Open(mview, EnumUIView::GuideVideoView);
    // The view is checked after opening, since the scene can be handed over only if there is one.
    if (mview)
        mview->SetShowData(scene);
}

void GuideVideoController::OnCLOSE_GUIDEVIDEO_VIEW() { UIManager::Close(mview); }

void GuideVideoView::SetShowData(const std::string& sceneId) {
    Frame()->Get<GuideVideoForm>()->ShowForm(sceneId);
}
