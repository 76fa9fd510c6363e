// SystemSetingController: the page of the user's saved looks. The list is asked for once; the page keeps it right.
//
//   SendMessage(GameCustomEvent::SystemSetingView);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class GETMouldData;

class SystemSetingView final : public brask::uikit::BaseView {
    DESCRIBED(SystemSetingView)
    SystemSetingView()
        : BaseView({.mPrefabPath = "SystemSeting/Seting",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCovers = Covers::Pages}) {}

    void OnCreate() override;
    void Leave();
};

class SystemSetingController final : public brask::uikit::BaseController {
    DESCRIBED(SystemSetingController)

    static Ref<SystemSetingController> Instance() { return instance; }

    void Init() override;

    Ref<SystemSetingView> systemSetingView;
    List<Shared<GETMouldData>> gETMouldDatas; // the one that is worn comes first

private:
    void Open();
    void ShowCards();

    static inline Ref<SystemSetingController> instance;
};
