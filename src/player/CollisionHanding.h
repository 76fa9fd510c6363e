// CollisionHanding: hides what stands between a camera and what it looks at, as long as it stands there. Whoever
// moves the camera says when to look:
//
//   hiding->update(eyes, way.Normalised(), rotation, way.Length());
#pragma once

namespace engine {
class Renderer;
}

class CollisionHanding final : public Behaviour {
    DESCRIBED(CollisionHanding)

    // Sweeps a box along `dir`. Only things on the layer "cameraobs" are ever hidden.
    void update(Vector3 orign, Vector3 dir, Quaternion quaternion, float maxdis);
    static void SetMaterialsColor(const Ref<engine::Renderer>& r, bool isClear);

protected:
    void Destroyed() override;

private:
    std::vector<Ref<engine::Renderer>> collideredObjects; // the hidden ones
};
