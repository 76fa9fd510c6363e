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
    static Ref<engine::Camera>
    Of(Node& thing); // none without one; switched off, and without people
    static void Show(const Ref<engine::Camera>& camera, bool show);
};
