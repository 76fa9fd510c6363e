// UgcCreateController: opens the create hub, the page behind the hub bar's tab for making things.
//
//   SendMessage(GameCustomEvent::OPEN_GUCCREATE_VIEW);
//   Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(UgcTab::Scenes)); // on one of its tabs
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UgcCreateForm;

class UgcCreateView final : public brask::uikit::BaseView {
    DESCRIBED(UgcCreateView)
    UgcCreateView()
        : BaseView({.mPrefabPath = "PersonCenter/UgcCreateView", .mCovers = Covers::Pages}) {}

    void OnClickIndex(int index); // chooses that tab

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

    Ref<UgcCreateForm> mform;
};

class UgcCreateController final : public brask::uikit::BaseController {
    DESCRIBED(UgcCreateController)

    static Ref<UgcCreateController> Instance() { return instance; }
    static void ComeBack(); // from an editor, to where they were in the hub

    void Init() override;
    Ref<UgcCreateView> GetUgcCreateView() const { return mview; } // none while it is closed

private:
    void Open(int tab);
    void OnOPEN_GUCCREATE_VIEW();
    void OnOPEN_GUCCREATE_VIEW_ARGS(const int& showindex);
    void OnCLOSE_GUCCREATE_VIEW();
    void OnOPEN_PHOTOGRAPH_VIEWW();

    static inline Ref<UgcCreateController> instance;
    Ref<UgcCreateView> mview;
};
