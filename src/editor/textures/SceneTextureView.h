// SceneTextureView: other surfaces and colours for a wall or a floor.
#pragma once

#include "editor/textures/TextureForm.h"

class MoxColorPick;

class SceneTextureView final : public TextureForm {
    DESCRIBED(SceneTextureView)

    Listeners<Ref<BuildObject>, Colour> coloured; // what the user wants

protected:
    void OnAwake() override;

private:
    Ref<MoxColorPick> colorpick; // from the template
};
