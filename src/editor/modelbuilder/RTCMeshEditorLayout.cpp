/*
 * Sets the first view, fits the panels to the screen and only then closes the loading view.
 */
#include "editor/modelbuilder/RTCMeshEditorLayout.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasScaler.h"
#include "scene/LoadController.h"

DESCRIBE(RTCMeshEditorLayout, Behaviour, FIELDS(camera, panels))

void RTCMeshEditorLayout::FirstRun() {
    camera->ThisNode().SetPosition({5, 5, 5});
    camera->ThisNode().LookAt(Vector3::Up);
    const Vector2 screen = engine::Device::ScreenSize(), least = panels->ReferenceSize();
    // Compares proportions without dividing: 2048 x 1536 against 1920 x 1080 gives 2211840 <
    // 2949120, so width decides.
    if (screen.x * least.y < screen.y * least.x) // as a tablet's: the panels get smaller
        panels->SetMatchWidthOrHeight(0);
    if (auto loading = LoadController::GetInstance())
        loading->CloseView();
}
