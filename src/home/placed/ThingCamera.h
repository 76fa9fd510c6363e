// ThingCamera: the camera that a placed thing brings along for a look from near by. Meanwhile only the top layer of the
// UI shows.
//
//   viewcamera = ThingCamera::Of(ThisNode());
//   ThingCamera::Show(viewcamera, true);
#pragma once

namespace engine {
class Camera;
}

class ThingCamera {
public:
    // None without one; switched off, and without people.
    static Ref<engine::Camera> Of(Node& thing);
    static void Show(const Ref<engine::Camera>& camera, bool show);
};
