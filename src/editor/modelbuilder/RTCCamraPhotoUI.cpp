/*
 * Shows a frame over the view, takes the picture within it and hands the result to the caller's
 * callback. Enter stores the callback and fades the page in; the camera button and Back both lead
 * to Finish, which leaves through Exit and then calls back. A set callback_ is also the sign that
 * a picture is still wanted.
 */
#include "editor/modelbuilder/RTCCamraPhotoUI.h"

#include "editor/modelbuilder/RTCMobileSceneExtension.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/editing/SceneView.h"
#include "engine/ui/Rectangle.h"
#include "media/RecordManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(RTCCamraPhotoUI, Behaviour, FIELDS(m_cameraButton, Back, Frame))

constexpr float Fade = 0.2f;
// On a screen of 1920 by 1080 this is about 1120 by 1070, starting at 400 and 5. Created and Shoot
// both use it, so the drawn frame and the picture agree.
constexpr Vector2 Part{0.5833333f, 0.9907407f}; // of the screen, in its middle

void RTCCamraPhotoUI::Created() {
    *Instance = this;
    Frame->Rectangle().SetAnchors((Vector2{1, 1} - Part) / 2, (Vector2{1, 1} + Part) / 2);
    m_cameraButton->clicked.Add({this, &RTCCamraPhotoUI::Shoot});
    Back->clicked.Add({this, [this] { Finish("", {}); }});
}

void RTCCamraPhotoUI::Enter(const Taken& callback) {
    auto builder = *RTCMobileSceneExtension::Instance;
    builder->CameraHide(false);
    callback_ = callback;
    ConstantUtils::SetCanvasGroup(this, true, 1, Fade);
    if (builder->m_movehandleTool)
        builder->m_movehandleTool->SetLastSibling();
}

void RTCCamraPhotoUI::Exit() {
    auto builder = *RTCMobileSceneExtension::Instance;
    builder->CameraHide(true);
    callback_ = {};
    if (builder->m_movehandleTool)
        builder->m_movehandleTool->SetFirstSibling();
    ConstantUtils::SetCanvasGroup(this, false, 0, Fade);
}

// What lies within the frame.
void RTCCamraPhotoUI::Shoot() {
    const Vector2 screen = engine::Device::ScreenSize();
    const Vector2 size{Part.x * screen.x, Part.y * screen.y};
    RecordManager::GetInstance()->StartScreenShoot(
        Rect{(screen.x - size.x) / 2, (screen.y - size.y) / 2, size.x, size.y},
        Node::FindBehaviour<engine::SceneView>()->camera, {this, &RTCCamraPhotoUI::Finish});
}

// After a second tap there is no callback left, and that picture is dropped.
void RTCCamraPhotoUI::Finish(const std::string& bytes, const Ref<engine::Texture>& picture) {
    // Copied because Exit clears callback_. Calling it after Exit means that the callback finds
    // the page closed and may call Enter again.
    if (auto taken = callback_) {
        Exit();
        taken(bytes, picture);
    } else if (picture) {
        Destroy(picture);
    }
}
