// OpenPagView: the page before the login. The animation on it and the scene behind it call it when they are
// done; the first of them opens the login.
#pragma once

#include "engine/scene/Tween.h"
#include "ui/mvc/BaseView.h"

class OpenPagView final : public brask::uikit::BaseView {
    DESCRIBED(OpenPagView)
    OpenPagView()
        : BaseView({.mPrefabPath = "OpenPag/UIOpenPag",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void EnterFun(); // begins anew
    void CreateLoadScene();
    void GifCall(); // the animation has ended
    void StayFun() {}

protected:
    void OnDestroy() override;

private:
    void ExitFun();

    engine::Tween t1;
};
