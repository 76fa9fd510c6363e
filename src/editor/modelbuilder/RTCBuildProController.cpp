/*
 * Leads from a message to the scene of the builder. The controller opens the view, and the view
 * has the screen turned, with Load as what follows. Load puts up the loading view and loads
 * "RTCEditor"; when that is complete the view closes itself. The closing message turns the screen
 * back. The controller refers to the view, and the view clears that reference when it is
 * destroyed.
 */
#include "editor/modelbuilder/RTCBuildProController.h"

#include "engine/draw/Camera.h"
#include "player/CameraController.h"
#include "scene/LoadController.h"
#include "scene/SScenesManager.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RTCBuildProView, brask::uikit::BaseView)
DESCRIBE(RTCBuildProController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- The view ------------------------------------------------------------------------------------------------------

void RTCBuildProView::OnActive() {
    BaseView::OnActive();
    LandScapeChange::ScreenOrientation(true, {this, &RTCBuildProView::Load});
}

void RTCBuildProView::Load() {
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    auto loading = LoadController::GetInstance();
    loading->PreStart(0.5f, {this, [this] {
                                 SScenesManager::GetInstance()->LoadScene(
                                     "RTCEditor",
                                     {this, [this](const auto& load) {
                                          // Added before mayActivate is set, or a scene that
                                          // completes at once could be there before anyone
                                          // listens.
                                          load->completed.Add({this, &RTCBuildProView::OnScene});
                                          load->mayActivate = true;
                                      }});
                             }});
    loading->PreLoadOk();
}

void RTCBuildProView::OnScene() { UIManager::Inst()->CloseView(this); }

void RTCBuildProView::OnDestroy() {
    BaseView::OnDestroy();
    // The controller may already be gone when the view is destroyed.
    if (RTCBuildProController::Instance)
        RTCBuildProController::Instance->rTCBuildProView = nullptr;
}

void RTCBuildProView::SetCamera(bool active) {
    if (auto camera = CameraController::GetInstance()->GetCamera())
        camera->ThisNode().SetActive(active);
}

// -- The controller --------------------------------------------------------------------------------------------------

void RTCBuildProController::Init() {
    BaseController::Init();
    Instance = this;
    BindMsg(GameCustomEvent::Open_RTCBuildProView, {this, &RTCBuildProController::OnOpenVIEW});
    BindMsg(GameCustomEvent::Close_RTCBuildProView, {this, &RTCBuildProController::OnCloseView});
}

void RTCBuildProController::OnOpenVIEW() {
    UIManager::Open(rTCBuildProView, EnumUIView::RTCBuildProView);
}

void RTCBuildProController::OnCloseView() {
    // Comes before the test and doesn't depend on it: the view is normally closed by now, since
    // OnScene closes it once the scene is loaded.
    LandScapeChange::ScreenOrientation(false);
    if (rTCBuildProView)
        rTCBuildProView->Hide();
}
