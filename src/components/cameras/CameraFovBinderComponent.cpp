/*
 * Draws what a camera at the thing sees into a texture that a page can show. Play makes the camera
 * on first use and announces this component to the page; Stop merely disables the camera, so the
 * next Play uses it again.
 */
#include "components/cameras/CameraFovBinderComponent.h"

#include "engine/draw/Camera.h"
#include "engine/gfx/RenderTexture.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/ScriptPages.h"

DESCRIBE(CameraFovBinderComponent, TypedComponent)

namespace ObjComponentConfig {
DESCRIBE(CameraBinderSaveData, ComponentData, FIELDS(pos, rot))
}

void CameraFovBinderComponent::Play() {
    // Backing out this way also runs Stop, so no camera goes on drawing.
    if (!ScriptPages::MayOpen(GameCustomEvent::CameraFovController_Open))
        return EnterClickTriggerExit(); // there is nothing to draw for
    m_isPlay = true;
    // The first component to play makes the texture, and later ones draw into the same one.
    if (!*cameraRender)
        *cameraRender = Create<engine::RenderTexture>(600, 270);
    if (!m_camera) {
        auto node = Create<Node>("camera", &ThisNode());
        node->SetLocalPosition(data->pos);
        node->SetLocalAngles(data->rot);
        m_camera = node->Add<engine::Camera>();
        m_camera->target = *cameraRender;
        // Every layer except the user interface is drawn.
        m_camera->layers = ~engine::Layers::Mask({"UI"});
    }
    m_camera->SetEnabled(true);
    SendMessage(GameCustomEvent::CameraFovController_Open, Ref<CameraFovBinderComponent>(this));
}
void CameraFovBinderComponent::Stop() {
    m_isPlay = false;
    if (m_camera)
        m_camera->SetEnabled(false);
}
void CameraFovBinderComponent::EnterClickTriggerExit() {
    TypedComponent::EnterClickTriggerExit();
    Stop();
}
