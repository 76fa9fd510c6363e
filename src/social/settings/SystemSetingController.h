// SystemSetingController: the page of the user's saved looks. The list is asked for each time: looks are also
// made and worn in the avatar editor and on other phones.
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
