// ShadowMap: the sun's shadows in the part of the world that a camera sees from near. Part of the
// drawing.
#pragma once

#include "engine/draw/DrawList.h"
#include "engine/gfx/RenderTexture.h"

namespace engine {

class Camera;
class Light;

class ShadowMap {
public:
    // Gathers what casts them onto the things that the camera sees; false when there are none.
    bool Prepare(const Camera& camera, const std::vector<int>& seen, const Light* sun,
                 DrawNumbers& numbers);
    void Draw(); // after the numbers were sent
    void Share(ValueTable& values) const;

private:
    DrawView ViewOf(const Camera& camera, const Light& sun) const;
    void LeaveOutUnseen(const Camera& camera, const std::vector<int>& seen, Vector3 way);

    Ref<RenderTexture> map_;
    DrawList list_;
    DrawView view_;
    float range_ = 0, texel_ = 0;
    std::vector<int> found_;
};

} // namespace engine
