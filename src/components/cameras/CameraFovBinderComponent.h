// CameraFovBinderComponent: a second camera at a thing, whose picture a page can show.
// Not in use yet: cameraCreat.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace engine {
class Camera;
class RenderTexture;
} // namespace engine

namespace ObjComponentConfig {

class CameraBinderSaveData final : public ComponentData {
    DESCRIBED(CameraBinderSaveData)
    Vector3 pos, rot; // from the thing
};

} // namespace ObjComponentConfig

class CameraFovBinderComponent final
    : public ComponentUniBase<ObjComponentConfig::CameraBinderSaveData> {
    DESCRIBED(CameraFovBinderComponent)

    void Play() override;
    void Stop() override;
    void EnterClickTriggerExit() override; // nobody is there to see it
    const Ref<engine::Camera>& cameraCreat() const { return m_camera; }
    static inline PerWorld<Ref<engine::RenderTexture>> cameraRender; // one for all of them

private:
    Ref<engine::Camera> m_camera;
};
