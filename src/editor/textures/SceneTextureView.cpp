#include "editor/textures/SceneTextureView.h"

#include "building/BuildObject.h"
#include "components/boards/drawing/MoxColorPick.h"

DESCRIBE(SceneTextureView, TextureForm, FIELDS(colorpick))

void SceneTextureView::OnAwake() {
    TextureForm::OnAwake();
    colorpick->changed.Add({this, [this](Colour colour) {
                                if (curbuild)
                                    coloured(curbuild, colour);
                            }});
}
