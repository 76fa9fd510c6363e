// InviteFriendControl: the page that asks people into the room where the user is.
//
//   SendMessage(GameCustomEvent::OPEN_INVITEFRIEND_VIEW);
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class InviteFriendView final : public brask::uikit::BaseView {
    DESCRIBED(InviteFriendView)
    InviteFriendView()
        : BaseView(
              {.mPrefabPath = "InviteFriend/InviteFriendForm", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
};

class InviteFriendControl final : public brask::uikit::BaseController {
    DESCRIBED(InviteFriendControl)

    static Ref<InviteFriendControl> GetInstance() { return instance; }

    void Init() override;
    void CloseView();

    List<Text> invited; // since the page opened; who doesn't come may be asked again

private:
    void OnOpenView();

    static inline Ref<InviteFriendControl> instance;
    Ref<InviteFriendView> inviteFriendView;
};
