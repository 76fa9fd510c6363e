/*
 * Asks for a name, has an empty scene made under it and opens that in the editor. The button stays
 * busy from the request until the answer, which keeps a second click from making another scene.
 */
#include "editor/publish/NewSceneForm.h"

#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "social/centre/sections/OwnScenes.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/SayWhy.h"

DESCRIBE(NewSceneForm, MoxForm, FIELDS(nametex, create), METHODS(ClickCreate, CloseForm))

void NewSceneForm::ShowForm(const Any&) {
    OpenForm();
    nametex->SetText("");
}

void NewSceneForm::ClickCreate() {
    if (create->IsBusy())
        return;
    // A name of nothing but spaces counts as empty.
    const std::string name(engine::Trim(nametex->Text()));
    if (name.empty())
        return PromptController::Instance()->OpenPhotoGraph("场景名字为空");
    create->SetBusy(true);
    Callback<Shared<SceneListData>> enter{this, &NewSceneForm::OnEnterScene};
    auto made = [=](const std::string& id) {
        // Filled from what is known already, the new id and the typed name.
        auto scene = Create<SceneListData>();
        scene->scene_id = id;
        scene->scene_name = name;
        enter(scene);
    };
    auto refused = [this](const Json& refusal) {
        create->SetBusy(false);
        SayFailed(refusal, "保存失败，请再试一次");
    };
    OwnScenes::Begin(name, Callback<std::string>(made), {this, refused});
}

// If it can't be opened now, it is among the drafts.
void NewSceneForm::OnEnterScene(const Shared<SceneListData>& scene) {
    // Freed even when the form was closed meanwhile, or the next opening would find the button
    // stuck.
    create->SetBusy(false);
    if (!Visible())
        return;
    CloseForm();
    OwnScenes::Edit(scene, OwnScenes::From::CreateHub);
}
