/*
 * Shows the scenes of the home and lets the user add an open one or go on to building. Opening
 * asks the server for the list, and each scene's status decides what a tap does: an open scene is
 * requested in full and sent on as an event, another brings up a refusal. Build closes this form
 * and hands over to scenehomeguideobjlistview, which uses Refusal and OnSelctAreaScene from here
 * as well.
 */
#include "home/guide/scenehomeguideroomlistview.h"

#include "core/module/HEventMain.h"
#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "home/guide/scenehomeguideobjlistview.h"
#include "home/page/SceneHomeForm.h"
#include "home/record/AreaScene.h"
#include "home/views/ScenePreForm.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(scenehomeguideroomlistview, MoxForm, FIELDS(rectmain, buildbtn), METHODS(HideForm, Build))
DESCRIBE(GuideAreaListItem, Behaviour, FIELDS(Icon, Name, maskimg), METHODS(OnSelected))

using namespace Mox_SceneHome;

// The order gives the numbers 0 to 3 that are compared with the server's, so a new status can't be
// put in between. ToBuild and Merged have the same values, 2 and 3, in
// scenehomeguideobjlistview.cpp.
enum Status { Locked, Open, ToBuild, Merged }; // "scene_status"

void scenehomeguideroomlistview::OpenForm() {
    MoxForm::OpenForm();
    ScenePreForm::MakeRoom(this, true);
    SharedCall::Ask(PROTOCOLS::familySceneList, {},
                    SharedCall::Read<family_scene>(
                        "family_scene", {this, &scenehomeguideroomlistview::OnGetAreaListData}),
                    &SharedCall::Ignore);
}

void scenehomeguideroomlistview::HideForm() {
    // Keeps a second call from undoing MakeRoom and running closeback again when the form is
    // already hidden.
    if (!Visible())
        return;
    MoxForm::HideForm();
    ScenePreForm::MakeRoom(this, false);
    closeback();
}

void scenehomeguideroomlistview::OnGetAreaListData(const List<Scene>& scenes) {
    scenes_ = scenes;
    rectmain->Start(int(scenes.size()), this, &scenehomeguideroomlistview::OnGetScene);
    // For an empty list any_of gives false, so the button is hidden then too.
    buildbtn->SetActive(std::ranges::any_of(
        scenes, [](const Scene& scene) { return scene->scene_status == ToBuild; }));
}

Ref<engine::ListRow> scenehomeguideroomlistview::OnGetScene(const Ref<engine::ListView>& list,
                                                            int index) {
    if (index < 0 || index >= int(scenes_.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<GuideAreaListItem>()->Init(scenes_[std::size_t(index)]);
    return row;
}

const char* scenehomeguideroomlistview::Refusal(const Scene& scene) {
    // Any status other than Merged and ToBuild gets the last text, which makes it the answer for
    // Open when scenehomeguideobjlistview refuses such a scene.
    return scene->scene_status == Merged    ? "已合并"
           : scene->scene_status == ToBuild ? "请先点击开始搭建"
                                            : "未解锁";
}

void scenehomeguideroomlistview::OnClickItem(const Scene& scene) {
    if (scene->scene_status != Open)
        return PromptController::Instance()->OpenPhotoGraph(Refusal(scene));
    OnSelctAreaScene(scene);
    // The form closes without waiting for the answer; if the request fails, the message from
    // OnSelctAreaScene appears after it is gone.
    HideForm();
}

void scenehomeguideroomlistview::Build() {
    HideForm();
    SceneHomeForm::Instance()->ShowUnlockArea();
    // The other form is looked up under the same parent, inactive nodes included, since it may not
    // be open yet.
    auto scenes =
        ThisNode().Parent()->GetBelow<scenehomeguideobjlistview>(engine::Inactive::Include);
    scenes->OpenForm();
    scenes->RefreshAreaObjList();
}

void scenehomeguideroomlistview::OnSelctAreaScene(const Scene& scene, const Callback<>& failed) {
    using Infor = Shared<scene_infor_data>;
    // The loaded scene isn't returned to the caller but sent out as SceneHomeAddArea, so both
    // forms share one way of adding it.
    Callback<Infor> give = [](const Infor& whole) {
        Mox_HL::HEventMain::Send(Mox_HL::EventType::SceneHomeAddArea, whole);
    };
    // failed is copied because the answer comes after this method has returned. The user is told
    // first, then the caller can put its selection back.
    auto refused = [failed](const Json& refusal) {
        SayFailed(refusal, "加载失败");
        failed();
    };
    SharedCall::Ask(PROTOCOLS::familySceneInfo, {{"scene_id", scene->scene_id}},
                    SharedCall::Read("family_scene_data", give), refused);
}

void GuideAreaListItem::Init(const Shared<family_scene>& scene) {
    scene_ = scene;
    PictureLoader::Show(Icon, scene->scene_icon, DownType::Texture);
    ConstantUtils::SetMultipleLanguageText(Name, scene->scene_name);
    // Only locked scenes are masked here. Merged ones and those to build look normal, yet
    // OnClickItem still refuses them.
    maskimg->SetActive(scene->scene_status == Locked);
}

void GuideAreaListItem::OnSelected() {
    ThisNode().GetAbove<scenehomeguideroomlistview>()->OnClickItem(scene_);
}
