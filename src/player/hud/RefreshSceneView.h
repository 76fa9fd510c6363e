// RefreshSceneView: the page over a room: joystick, jump, the buttons of what can be done there.
// RefreshSceneSliderUi on its top node is what happens in it.
// Not in use yet: UpdateSort.
#pragma once

#include "ui/mvc/BaseView.h"

class RefreshSceneSliderUi;

class RefreshSceneView final : public brask::uikit::BaseView {
    DESCRIBED(RefreshSceneView)
    RefreshSceneView() : BaseView({.mPrefabPath = "SceneModule/UIRefreshScene"}) {}

    const Ref<RefreshSceneSliderUi>& getrefreshview() const { return refreshSceneSliderUi; }

    // Counters; a template that has no place for one doesn't show it.
    void Allcount(int people);             // when the user came
    void ShowRoleCount(const Any& others); // now
    void SheZhiShuliang(int robots);

    void ShowPlace(); // where the user is

    void MoveYaoGan(); // the joystick, to where games want it
    void SetLayer();   // below the other pages
    void UpdateSort() {}

    void OnCreate() override;
    void OnInit() override;
    void OnActive() override;
    void OnDestroy() override;

private:
    void ShowPerformance(bool on);
    void SetText(const std::string& label, const std::string& prefix, int count);
    void LRSReadyDoSomethsing(const Any& isShown);
    void LRSShowMoveHnadle(bool walks);
    void VehicleEnrer(int seat);
    void NewbieSceneTask_UpdateFun();

    Ref<RefreshSceneSliderUi> refreshSceneSliderUi;
};
