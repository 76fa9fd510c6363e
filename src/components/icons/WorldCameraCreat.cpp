/*
 * Draws one shared world canvas through a second camera that sits on the view camera and is
 * stacked onto it. CreatCanvas makes both when needed and places the canvas anew on each call, so
 * a later caller moves the same canvas. ClearCamera takes both away.
 */
#include "components/icons/WorldCameraCreat.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "player/CameraController.h"

using engine::Camera;

Ref<Camera> WorldCameraCreat::WorldCamera() {
    auto view = CameraController::GetInstance()->GetCamera();
    // A camera already made is returned even when there is no view now; with neither, the result
    // is empty.
    if (*worldcamera || !view)
        return *worldcamera;
    // As a child of the view camera with no offset or turn of its own, it follows every move of
    // the view.
    auto node = Create<Node>("worldCamera", &view->ThisNode());
    node->SetLocalPosition({});
    node->SetLocalAngles({});
    auto camera = node->Add<Camera>();
    camera->kind = engine::CameraKind::Overlay;
    // Clears depth alone: the world's picture stays, and nothing in it can cover the canvas.
    camera->clear = engine::CameraClear::Depth;
    camera->layers = 1 << engine::Layers::UI;
    camera->fieldOfView = view->fieldOfView;
    view->stack.insert(view->stack.begin(), camera);
    return *worldcamera = camera;
}

Ref<engine::Canvas> WorldCameraCreat::CreatCanvas(Vector3 position, Quaternion rotation,
                                                  Vector3 scale) {
    if (!WorldCamera())
        return {};
    if (!*worldCanvas) {
        auto node = Create<Node>("worldCanvas");
        node->AddRectangle();
        node->SetLayer(engine::Layers::UI);
        *worldCanvas = node->Add<engine::Canvas>();
        (*worldCanvas)->SetSpace(engine::CanvasSpace::World);
    }
    Node& node = (*worldCanvas)->ThisNode();
    node.SetPosition(position);
    node.SetRotation(rotation);
    node.SetLocalScale(scale);
    return *worldCanvas;
}

void WorldCameraCreat::ClearCamera() {
    if (auto camera = std::exchange(*worldcamera, nullptr)) {
        // Taken off the stack before its node is destroyed, so the view camera keeps no entry for
        // it.
        if (auto view = CameraController::GetInstance()->GetCamera())
            std::erase(view->stack, camera);
        Destroy(&camera->ThisNode());
    }
    if (auto canvas = std::exchange(*worldCanvas, nullptr))
        Destroy(&canvas->ThisNode());
}
