// RTCMeshEditorLayout: shows the model builder once its panels stand: from where one looks first, and no loading view any more.
#pragma once

namespace engine {
class Camera;
class CanvasScaler;
} // namespace engine

class RTCMeshEditorLayout final : public Behaviour {
    DESCRIBED(RTCMeshEditorLayout)

protected:
    void FirstRun() override;

private:
    Ref<engine::Camera> camera;
    Ref<engine::CanvasScaler> panels;
};
