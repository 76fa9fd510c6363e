// WorldCameraCreat: a canvas that stands in the world and is drawn over it, for scores and the like.
#pragma once

namespace engine {
class Camera;
class Canvas;
} // namespace engine

class WorldCameraCreat {
public:
    static Ref<engine::Camera> WorldCamera(); // made when there is none
    static Ref<engine::Canvas> CreatCanvas(Vector3 position, Quaternion rotation, Vector3 scale);
    static void ClearCamera();

private:
    static inline PerWorld<Ref<engine::Camera>> worldcamera;
    static inline PerWorld<Ref<engine::Canvas>> worldCanvas;
};
