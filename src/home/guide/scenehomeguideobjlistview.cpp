/*
 * Lets the user look through a list of scenes and keep one of them. The list and the selected
 * index are the state the methods share. A tap on a row and the left and right buttons both end in
 * OnClickAreaItem, which refuses what can't be used, marks the choice at once and then asks the
 * server for the scene, going back if that fails. Saving ends in a new request for the list, whose
 * arrival clears the selection.
 */
#include "home/guide/scenehomeguideobjlistview.h"

#include "engine/controls/ListView.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "home/guide/scenehomeguideroomlistview.h"
#include "home/page/SceneHomeForm.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/PromptController.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(scenehomeguideobjlistview, MoxForm, FIELDS(rectmain, releasebtn),
         METHODS(SaveAreaCombin, leftSelect, rightSelect, HideForm))
DESCRIBE(SceneHomeCombinItem, Behaviour, FIELDS(Icon, Name, maskimg, Selected), METHODS(OnSelected))

using namespace Mox_SceneHome;

constexpr int ToBuild = 2; // "scene_status"

// Status 2 and everything from 4 up is usable; 0, 1 and 3 are not.
static bool IsUsable(const family_scene& scene) {
    constexpr int merged = 3;
    return scene.scene_status >= ToBuild && scene.scene_status != merged;
}

void scenehomeguideobjlistview::OpenForm() {
    MoxForm::OpenForm();
    releasebtn->SetActive(false);
}

void scenehomeguideobjlistview::HideForm() {
    MoxForm::HideForm();
    // An empty list also sets the selection back to -1, so the next opening starts with nothing
    // chosen.
    ShowAreaObjList({});
}

void scenehomeguideobjlistview::ShowAreaObjList(const Scenes& scenes) {
    // Both are set before Start because OnGetScene reads them to make the rows. The selection is
    // an index, so it means nothing in another list and has to be dropped.
    scenes_ = scenes;
    selected_ = -1;
    rectmain->Start(int(scenes.size()), this, &scenehomeguideobjlistview::OnGetScene);
}

Ref<engine::ListRow> scenehomeguideobjlistview::OnGetScene(const Ref<engine::ListView>& list,
                                                           int index) {
    if (index < 0 || index >= int(scenes_.size()))
        return {};
    auto row = list->NewRow("item");
    row->Get<SceneHomeCombinItem>()->Init(*scenes_[std::size_t(index)], index, index == selected_);
    return row;
}

// -- Choosing ----------------------------------------------------------------------------------------------------------

void scenehomeguideobjlistview::OnClickAreaItem(int index) {
    // A tap on the scene that is already selected ends here and sends no second request.
    if (index == selected_ || index < 0 || index >= int(scenes_.size()))
        return;
    const auto& scene = scenes_[std::size_t(index)];
    if (!IsUsable(*scene))
        return PromptController::Instance()->OpenPhotoGraph(
            scenehomeguideroomlistview::Refusal(scene));
    // before takes the selection as it is now, ahead of Select(index), and may be -1. The check is
    // for late answers: if the user goes from 1 to 2 and on to 3, a failure for 2 finds selected_
    // at 3 and changes nothing.
    auto failed = [=, this, before = selected_] {
        if (selected_ == index)
            Select(before); // the last scene still stands there
    };
    Select(index);
    scenehomeguideroomlistview::OnSelctAreaScene(scene, {this, failed});
}

void scenehomeguideobjlistview::Select(int index) {
    selected_ = index;
    rectmain->Refresh();
    // The test for -1 must come first, as there is no scene to read at that index.
    releasebtn->SetActive(index >= 0 && scenes_[std::size_t(index)]->scene_status == ToBuild);
}

// Goes to the next scene that can be chosen. When there is none, the user reads why.
void scenehomeguideobjlistview::Step(int way) {
    // With nothing selected both directions begin at 0: -1 + 1 is 0, and -1 - 1 is raised to 0.
    // The loop then goes upwards whichever button was pressed.
    const int count = int(scenes_.size()), next = std::max(selected_ + way, 0);
    int index = next;
    while (index >= 0 && index < count && !IsUsable(*scenes_[std::size_t(index)]))
        index += selected_ < 0 ? 1 : way;
    // With statuses 2, 1, 3, 4 and the first selected, a step right passes 1 and 2 and chooses 3.
    // If no usable scene is found, the nearest neighbour is handed over, so that OnClickAreaItem
    // shows its refusal. Past the last scene next equals count, and nothing happens.
    OnClickAreaItem(index >= 0 && index < count ? index : next);
}

void scenehomeguideobjlistview::leftSelect() { Step(-1); }
void scenehomeguideobjlistview::rightSelect() { Step(1); }

// -- Keeping it --------------------------------------------------------------------------------------------------------

void scenehomeguideobjlistview::SaveAreaCombin() {
    SceneHomeForm::Instance()->TrySaveArea({this, &scenehomeguideobjlistview::OnSaveComplete});
}

// If it isn't saved, one can try again.
void scenehomeguideobjlistview::OnSaveComplete(const bool& isSaved) {
    if (!isSaved)
        return;
    releasebtn->SetActive(false);
    RefreshAreaObjList();
}

void scenehomeguideobjlistview::RefreshAreaObjList() {
    // If the request fails, the list on screen stays as it is.
    SharedCall::Ask(PROTOCOLS::familySceneList, {},
                    SharedCall::Read<family_scene>(
                        "family_scene", {this, &scenehomeguideobjlistview::ShowAreaObjList}),
                    &SharedCall::Ignore);
}

void SceneHomeCombinItem::Init(const family_scene& scene, int index, bool isSelected) {
    index_ = index;
    PictureLoader::Show(Icon, scene.scene_icon, DownType::Texture);
    ConstantUtils::SetMultipleLanguageText(Name, scene.scene_name);
    // The same test as in OnClickAreaItem, so the masked rows are those it refuses.
    maskimg->SetActive(!IsUsable(scene));
    Selected->SetActive(isSelected);
}

void SceneHomeCombinItem::OnSelected() {
    ThisNode().GetAbove<scenehomeguideobjlistview>()->OnClickAreaItem(index_);
}
