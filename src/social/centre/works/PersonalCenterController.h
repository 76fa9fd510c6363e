// PersonalCenterController: a page around the user's own avatar: their works, moves to try, and whom they know. Whoever
// leaves the animation maker comes here, unless the page that opened it waits for them.
//
//   SendMessage(GameCustomEvent::OPEN_PERSONCENTER_VIEW);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class PersonCenterForm;

class PersonalCenterView final : public brask::uikit::BaseView {
    DESCRIBED(PersonalCenterView)
    PersonalCenterView() : BaseView({.mPrefabPath = "PersonCenter/PersonCenterView"}) {}

    void OnCreate() override;
    void OnActive() override;
    void OnUncovered() override;
    void OnDeactive() override;

private:
    void ListenToPhotos();
    Ref<PersonCenterForm> mview;
};

class PersonalCenterController final : public brask::uikit::BaseController {
    DESCRIBED(PersonalCenterController)

    void Init() override;

    // For pages that take its place for a while.
    static void MakeRoom();
    static void ComeBack();

private:
    void OnOpenPersonCenter();
    void OnClosePersonCenter();
    void ShowView();

    Ref<PersonalCenterView> mview;
    bool isWanted_ = false;
};
