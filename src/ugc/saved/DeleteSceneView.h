// DeleteSceneView: asks whether one of the user's own scenes may go. Lists hear OwnScenes::deleted.
#pragma once

#include "core/module/MoxForm.h"

class SceneListData;

class DeleteSceneView final : public MoxForm {
    DESCRIBED(DeleteSceneView)

    static Ref<DeleteSceneView> Instance() { return *instance; }

    void ShowForm(const Any& args = {}) override; // the scene
    void DeleScene();
    void CloseForm() override { HideForm(); }

protected:
    void OnAwake() override;

private:
    static inline PerWorld<Ref<DeleteSceneView>> instance;
    Shared<SceneListData> saveitem;
};
