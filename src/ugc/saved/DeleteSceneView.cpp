#include "ugc/saved/DeleteSceneView.h"

#include "net/http/SharedCall.h"
#include "social/centre/sections/OwnScenes.h"
#include "ui/dialogs/UniversalHnit.h"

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
    auto scene = std::exchange(saveitem, nullptr);
    if (!scene)
        return; // it is being deleted
    auto gone = [=, this](const Json&) {
        Watcher::Dispatch(OwnScenes::deleted, scene);
        if (!saveitem)
            CloseForm();
    };
    auto refused = [=, this](const Json&) {
        if (!saveitem)
            saveitem = scene;
        Toast("操作失败");
    };
    SharedCall::Ask(PROTOCOLS::sceneMineDelete, {{"scene_id", scene->scene_id}},
                    Callback<Json>(this, gone), Callback<Json>(this, refused));
}
