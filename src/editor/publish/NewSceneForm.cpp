#include "editor/publish/NewSceneForm.h"

#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "net/http/SharedCall.h"
#include "social/centre/sections/OwnScenes.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(NewSceneForm, MoxForm, FIELDS(nametex, create), METHODS(ClickCreate, CloseForm))

void NewSceneForm::ShowForm(const Any&) {
    OpenForm();
    nametex->SetText("");
}

void NewSceneForm::ClickCreate() {
    constexpr int side = 20; // metres
    if (create->IsBusy())
        return;
    if (nametex->Text().empty())
        return PromptController::Instance()->OpenPhotoGraph("场景名字为空");
    create->SetBusy(true);
    auto made = [this](const Json& reply) {
        create->SetBusy(false);
        OnEnterScene(reply["scene_id"].AsText());
    };
    auto refused = [this](const Json& refusal) {
        create->SetBusy(false);
        if (!refusal.IsNull()) // of a lost answer they have been told
            Toast("保存失败，请再试一次");
    };
    SharedCall::Ask(PROTOCOLS::sceneMineCreate,
                    {{"scene_name", nametex->Text()},
                     {"type_id", 1},
                     {"type_sub_id", 1},
                     {"scene_x", side},
                     {"scene_y", side}},
                    Callback<Json>(this, made), Callback<Json>(this, refused));
}

// If it can't be opened now, it is among the drafts.
void NewSceneForm::OnEnterScene(const std::string& sceneId) {
    if (!Visible())
        return;
    CloseForm();
    auto scene = Create<SceneListData>();
    scene->scene_id = sceneId;
    OwnScenes::Edit(scene, OwnScenes::From::CreateHub);
}
