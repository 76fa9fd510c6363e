// PlayMatePopController: the cards that ask something about the user's team, and invitations into others.
// OPEN_PlayMatePop_VIEW brings a PlayMatePopPublic or a PlayMatePopInvite; several can lie there.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class PlayMatePopView final : public brask::uikit::BaseView {
    DESCRIBED(PlayMatePopView)
    PlayMatePopView()
        : BaseView({.mPrefabPath = "PlayMatePop/UIPlayMatePop",
                    .mRootNodeLayer = UILayer::System,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void ShowViewProp(const Any& question);
};

class PlayMatePopController final : public brask::uikit::BaseController {
    DESCRIBED(PlayMatePopController)

    void Init() override;

private:
    void OnOpenView(const Any& question);
    void OnCloseView();
    void PM_Pop_InviteFun(const std::string& json);

    Ref<PlayMatePopView> mView;
};
