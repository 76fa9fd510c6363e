/*
 * Puts colours and surfaces on build objects. Colours come from the texture view and surfaces from
 * the ApplyBuildTextureBar event, and both make their change inside LookStep::Take.
 */
#include "editor/page/SceneDecorateView.h"

#include "building/LookStep.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/textures/SceneTextureView.h"
#include "proto/records/texturedata.h"

DESCRIBE(SceneDecorateView, DecorateView)

void SceneDecorateView::OnAwake() {
    DecorateView::OnAwake();
    scenetextureview->coloured.Add([](const Ref<BuildObject>& build, Colour colour) {
        LookStep::Take({build}, [&] { build->SaveMaterial(colour); });
    });
    // Also while it is closed, since a surface may come late.
    Watcher::On(MoxEventType::ApplyBuildTextureBar,
                {this, &SceneDecorateView::OnApplyBuildTextureBar});
}

void SceneDecorateView::OnApplyBuildTextureBar(const Ref<BuildObject>& build, int index,
                                               const Shared<texturedata>& surface) {
    LookStep::Take({build}, [&] {
        // A negative index takes the materials off and never touches `surface`; from 0 on,
        // `surface` is dereferenced and must be set.
        if (index < 0)
            build->TakeOffMaterials();
        else
            build->SaveMaterial(index, *surface);
    });
}
