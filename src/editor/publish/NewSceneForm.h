// NewSceneForm: asks for the name of a new, empty scene, and opens that in the editor.
#pragma once

#include "core/module/MoxForm.h"

namespace engine {
class Button;
class InputField;
} // namespace engine

class SceneListData;

class NewSceneForm final : public MoxForm {
    DESCRIBED(NewSceneForm)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override { HideForm(); }
    void ClickCreate();

private:
    void OnEnterScene(const Shared<SceneListData>& scene);

    // From the template.
    Ref<engine::InputField> nametex;
    Ref<engine::Button> create;
};
