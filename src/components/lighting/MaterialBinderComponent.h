// MaterialBinderComponent: a thing that wears a photo, or a material of the catalogue, and a tint.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "engine/scene/Held.h"

namespace engine {
class Material;
class Renderer;
} // namespace engine

namespace ObjComponentConfig {

class MaterialBinderSaveData final : public ComponentData {
    DESCRIBED(MaterialBinderSaveData)

    bool isPhoneAlbum = false;                        // a photo that somebody uploaded
    Text texture2dDesc, texture2dIcon, texture2dName; // what is loaded; how the editor shows it
    bool iscolorChange = false;
    Colour color{0, 0, 0, 0};
};

} // namespace ObjComponentConfig

class MaterialBinderComponent final
    : public ComponentUniBase<ObjComponentConfig::MaterialBinderSaveData> {
    DESCRIBED(MaterialBinderComponent)

    void InitComplete() override;
    void UpdateMAtTexture();
    void UpdataColor();
    Ref<engine::Renderer> Mesh() const; // the first one

private:
    engine::Held<engine::Material> own_; // what the thing wears without this
    Ref<engine::Material> worn_;         // what it wears with this
};
