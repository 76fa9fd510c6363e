// PictureWallBinderComponent: a placed thing whose surface "pm" shows a picture, or several one after the other. The
// builder of the place chose them; everybody sees them by themselves.
// Not in use yet: ScreenPictrueAspect.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace engine {
class Material;
class Texture;
} // namespace engine

namespace ObjComponentConfig {

class PictureSegment final : public Record {
    DESCRIBED(PictureSegment)
    Text pathUrl, name;
    bool isexternalPath = false;
};

class PictureCollectSaveData final : public ComponentData {
    DESCRIBED(PictureCollectSaveData)

    List<Shared<PictureSegment>> pictureSegments;
    int widthAspect = 16, HeightAspect = 9;
    float intervaltime = 0.1f; // seconds for each of several
};

} // namespace ObjComponentConfig

class PictureWallBinderComponent final
    : public ComponentUniBase<ObjComponentConfig::PictureCollectSaveData> {
    DESCRIBED(PictureWallBinderComponent)

    void InitComplete() override;
    void SwitchKind(bool on) override;
    // The middle of it in the shape that the settings ask for; kept until a picture wall ends.
    Ref<engine::Texture> ScreenPictrueAspect(const Ref<engine::Texture>& texture) const;

protected:
    void PerFrame() override;
    void Destroyed() override;

private:
    void DownLoadEffect();

    Ref<engine::Material> myMat;
    float temporaryTime = 0; // left for the picture that shows
    int index = -1;
    bool isEmpty_ = true; // none of its pictures has come yet

    using Cropped = Map<float, Ref<engine::Texture>>; // by the shape of the source
    static inline PerWorld<Map<Ref<engine::Texture>, Cropped>> cunzai;
};
