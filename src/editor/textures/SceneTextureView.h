// SceneTextureView: other surfaces and colours for a wall or a floor.
#pragma once

#include "editor/textures/TextureForm.h"

class MoxColorPick;

class SceneTextureView final : public TextureForm {
    DESCRIBED(SceneTextureView)

    void ShowSpecialElement(const Ref<BuildTextureBar>& bar) override;

    Listeners<Ref<BuildObject>, Colour> coloured; // what the user wants

protected:
    void OnAwake() override;
    void Enabled() override;
    void Disabled() override;

private:
    void ShowColour(); // that the wall has; a step back changes it

    Ref<MoxColorPick> colorpick; // from the template
};
