// MakerScenes: the places of the animation maker.
#pragma once

#include "animaker/view/ShowPlaces.h"

class CustomScenesData;
class RefreshSceneSpawn;
class UIAnimationMaker;

class MakerScenes final : public ShowPlaces {
    DESCRIBED(MakerScenes)

    void Init(const Ref<UIAnimationMaker>& view) { view_ = view; }
    void SceneListOpen(bool opens);
    void ChooseMineBtnFun(const bool& isOn);
    void ChooseRecommendBtnFun(const bool& isOn);
    void EnterScene_Second(const Shared<CustomScenesData>& scene);

protected:
    bool IsWanted() const override;
    void Arrive(const Ref<Node>& birthPoint) override;
    void ShowBareStage() override;
    void Choose(const Shared<ShowPlace>& place) override;

private:
    Ref<UIAnimationMaker> view_;
    Ref<RefreshSceneSpawn> refreshSp; // of a place that was built from its document
};
