// PictureColoringComponent: a placed picture that people colour. A tap on its icon opens the drawing page, where
// it is coloured in a PictureColoringComponet, and everybody in the room sees the result.
#pragma once

#include "components/boards/BoardComponent.h"
#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

namespace ObjComponentConfig {

class PictureColoringSaveData final : public ComponentData {
    DESCRIBED(PictureColoringSaveData)
    Text id; // in the table of pictures to colour
};

} // namespace ObjComponentConfig

class PictureColoringComponent final
    : public ComponentUniBase<ObjComponentConfig::PictureColoringSaveData, BoardComponent> {
    DESCRIBED(PictureColoringComponent)

    void Play() override;
    void GetDrawTexture(const std::string& path); // the picture that the user coloured
    void DownLoadTexture(const std::string& path, const Callback<>& callback = {}); // shows it
};
