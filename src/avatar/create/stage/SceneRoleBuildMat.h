// SceneRoleBuildMat: scenery that dissolves and comes back.
#pragma once

namespace engine {
class Material;
}

class SceneRoleBuildMat final : public Behaviour {
    DESCRIBED(SceneRoleBuildMat)
    ENUM_INSIDE(RenderingMode, Opaque, Cutout, Fade, Transparent)

    void SetMat(float a); // how much of it there is to see
    void SetMatTween(float s, float e, float time);
    static void SetMaterialRenderingMode(engine::Material& material, RenderingMode renderingMode);

protected:
    void FirstRun() override;

private:
    void Show(float part);

    std::optional<float> mCurMAT; // where it is, or is going
};
