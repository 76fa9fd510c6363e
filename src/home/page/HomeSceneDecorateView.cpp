/*
 * Once the base has woken, subscribes to the texture view's colour changes and hands them to
 * SceneHomeForm to apply.
 */
#include "home/page/HomeSceneDecorateView.h"

#include "editor/textures/SceneTextureView.h"
#include "home/page/SceneHomeForm.h"

DESCRIBE(HomeSceneDecorateView, DecorateView)

void HomeSceneDecorateView::OnAwake() {
    DecorateView::OnAwake();
    scenetextureview->coloured.Add([](const Ref<BuildObject>& build, Colour colour) {
        SceneHomeForm::Instance()->OnApplyBuildColor(build, colour);
    });
}
