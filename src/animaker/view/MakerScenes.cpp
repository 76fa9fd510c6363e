/*
 * Lets the user pick a place for the show and brings the stage into it. A choice closes the list
 * and goes to ShowPlaces; a room scene is built by RoomSceneController, which answers later
 * through a callback. Arrive then puts the stage at the birth point and enters it.
 */
#include "animaker/view/MakerScenes.h"

#include "animaker/stage/AnimationControl.h"
#include "animaker/view/UIAnimationMaker.h"
#include "engine/controls/Toggle.h"
#include "scene/RoomSceneController.h"

DESCRIBE(MakerScenes, ShowPlaces, METHODS(ChooseMineBtnFun, ChooseRecommendBtnFun))

void MakerScenes::SceneListOpen(bool opens) {
    ThisNode().SetActive(opens);
    if (!opens)
        return;
    // Set silently and listed by hand, so the list comes exactly once, even if the toggle was on
    // already.
    ThisNode().FindDeep("Mine")->Get<engine::Toggle>()->SetOnSilently(true);
    ShowList(EAniSceneStyple::Mine);
}

void MakerScenes::ChooseMineBtnFun(const bool& isOn) {
    if (isOn)
        ShowList(EAniSceneStyple::Mine);
}
void MakerScenes::ChooseRecommendBtnFun(const bool& isOn) {
    if (isOn)
        ShowList(EAniSceneStyple::Recommend);
}

void MakerScenes::Choose(const Shared<ShowPlace>& place) {
    SceneListOpen(false);
    ShowPlaces::Choose(place);
}

bool MakerScenes::IsWanted() const { return bool(view_->Stage()); }

void MakerScenes::ShowBareStage() {
    ShowPlaces::ShowBareStage();
    view_->Stage()->ShowBareStage();
}

void MakerScenes::Arrive(const Ref<Node>& birthPoint) {
    const auto& stage = view_->Stage();
    stage->DestroyExtraLight();
    stage->SetParPos(birthPoint);
    stage->EnterScene();
}

void MakerScenes::EnterScene_Second(const Shared<CustomScenesData>& scene) {
    if (refreshSp)
        refreshSp->DesBuild();
    silence_.Hold(RoomSilence::All);
    entered_.Next();
    auto stands = [this](const Ref<RefreshSceneSpawn>& built) {
        // The stage may have gone while the scene was being built, and Arrive uses it unchecked.
        if (!IsWanted())
            return;
        refreshSp = built;
        // If nothing was built, the stage still enters, with no birth point.
        Arrive(built ? built->GetBornPos() : nullptr);
    };
    RoomSceneController::GetInstance()->CreateScene(scene, entered_.IfWanted(stands), false);
}
