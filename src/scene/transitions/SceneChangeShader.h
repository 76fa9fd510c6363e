// SceneChangeShader: makes one mesh of all that stands below its node, and lets things dissolve before the camera.
#pragma once

namespace engine {
class Material;
}

class SceneChangeShader final : public Behaviour {
    DESCRIBED(SceneChangeShader)

    // Other things keep the materials that they share with these.
    static void ChangeMatToStandard(const Ref<Node>& go);
    void UpdateXuhuaShader(const Ref<Node>& go); // only what has the usual shader dissolves

protected:
    void Created() override;

private:
    Ref<engine::Material> changeMat;
};
