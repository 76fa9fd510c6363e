/*
 * Adds a colour picker to the form of surfaces. A picked colour goes to the listeners of
 * `coloured` and isn't put on here. The picker is set from the thing's main colour when the form
 * opens and whenever RefreshOperatingStep is sent while this is enabled.
 */
#include "editor/textures/SceneTextureView.h"

#include "building/BuildObject.h"
#include "components/boards/drawing/MoxColorPick.h"
#include "core/module/MoxEventType.h"

DESCRIBE(SceneTextureView, TextureForm, FIELDS(colorpick))

void SceneTextureView::OnAwake() {
    TextureForm::OnAwake();
    colorpick->changed.Add({this, [this](Colour colour) {
                                if (curbuild)
                                    coloured(curbuild, colour);
                            }});
}

void SceneTextureView::ShowSpecialElement(const Ref<BuildTextureBar>& bar) {
    TextureForm::ShowSpecialElement(bar);
    ShowColour();
}

void SceneTextureView::Enabled() {
    Watcher::On(MoxEventType::RefreshOperatingStep, {this, &SceneTextureView::ShowColour});
}
void SceneTextureView::Disabled() {
    Watcher::Off(MoxEventType::RefreshOperatingStep, {this, &SceneTextureView::ShowColour});
}

void SceneTextureView::ShowColour() {
    // The event can come before anything was chosen; a thing without a main colour shows the
    // picker's first one.
    if (curbuild)
        colorpick->SetColour(curbuild->maincolor.value_or(ColourPicker::AtFirst));
}
