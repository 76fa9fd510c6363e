/*
 * Keeps the scene in question in saveitem and hands it to OwnScenes when the user agrees; a
 * success closes the form, a refusal lets them try again.
 */
#include "ugc/saved/DeleteSceneView.h"

#include "net/http/SharedCall.h"
#include "social/centre/sections/OwnScenes.h"

DESCRIBE(DeleteSceneView, MoxForm, METHODS(DeleScene, CloseForm))

void DeleteSceneView::OnAwake() {
    MoxForm::OnAwake();
    *instance = this;
}

void DeleteSceneView::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    saveitem = args.As<Shared<SceneListData>>();
}

void DeleteSceneView::DeleScene() {
    // Emptying saveitem makes a second tap do nothing while the request runs.
    auto scene = std::exchange(saveitem, nullptr);
    if (!scene)
        return; // it is being deleted
    auto done = [=, this](bool isGone) {
        if (saveitem)
            return; // it asks about another scene by now
        if (isGone)
            CloseForm();
        else
            saveitem = scene;
    };
    OwnScenes::DeleteNow(scene, {this, done});
}
