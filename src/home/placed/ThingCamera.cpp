/*
 * Swaps the player's camera for one that sits below a placed thing, and switches two canvases of
 * the UI along with it.
 */
#include "home/placed/ThingCamera.h"

#include "core/events/MessageTypes.h"
#include "core/world/GameWorld.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"

Ref<engine::Camera> ThingCamera::Of(Node& thing) {
    // Inactive nodes are searched too, since the camera is off after an earlier call of this
    // method.
    auto camera = thing.GetBelow<engine::Camera>(Inactive::Include);
    if (camera) {
        camera->ThisNode().SetActive(false);
        camera->layers = ~engine::Layers::Mask({"player", "AIPlayer"});
    }
    return camera;
}

void ThingCamera::Show(const Ref<engine::Camera>& camera, bool show) {
    // Asking for the state that it is already in does nothing, so the joystick is released only on
    // a real change.
    if (!camera || camera->ThisNode().IsSwitchedOn() == show)
        return;
    if (show)
        Watcher::Dispatch(MessageTypes::movehandleholdup); // a thumb may still be on the joystick
    if (auto ui = brask::GameWorld::UICamera())
        camera->stack = {ui};
    // The thing's camera and the player's always get opposite states here.
    camera->ThisNode().SetActive(show);
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->ThisNode().SetActive(!show);
    for (const char* root : {"UGUI/UILayerPop", "UGUI/UGUIRoot"})
        if (auto node = Node::FindInWorld(root))
            if (auto canvas = node->Get<engine::Canvas>())
                canvas->SetEnabled(!show);
}
