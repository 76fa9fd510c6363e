/*
 * Hands the calls of developers' panels on to the painting page and its data, and keeps no state
 * of its own.
 */
#include "editor/cobuild/MatViewMenu.h"

#include "editor/cobuild/CommonBuildSceneController.h"
#include "editor/cobuild/CommonBuildSceneView.h"
#include "editor/cobuild/vote/CommonPkController.h"

namespace AnimatorEditor {

DESCRIBE(MatViewMenu, Object)

static const Ref<CommonBuildSceneController>& Controller() {
    return CommonBuildSceneController::Instance;
}

// Not the mirror of Group_Hide: this goes by way of the vote's controller, while hiding closes the
// page directly.
void MatViewMenu::Group_Show() { CommonPkController::Instance->BuildOwn(); }
void MatViewMenu::Group_Hide() { Controller()->CloseView(); }

void MatViewMenu::CheckHeve(int id) {
    if (auto page = Controller()->commonBuildSceneView)
        page->CheckHeve(id);
}
void MatViewMenu::SetCanvasDown(bool ishow) {
    if (auto page = Controller()->commonBuildSceneView)
        page->SetCanvasDown(ishow);
}
void MatViewMenu::SaveCheck() { Controller()->commonBuildSceneData->SaveCheck(); }
void MatViewMenu::PostPicture() {
    // The page is only tested for here; the call itself goes to the data.
    if (Controller()->commonBuildSceneView)
        Controller()->commonBuildSceneData->PostPicture();
}

} // namespace AnimatorEditor
