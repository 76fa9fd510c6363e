// PlayMateIconController: what one may do with a member of the team, in a menu beside that member's head.
// OPEN_PlayMateIcon_VIEW brings a PlayMateIconData.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

struct PlayMateIconData : Record {
    DESCRIBED(PlayMateIconData)

    Ref<Node> mrect; // the head that was tapped
    Text mUserId, mUserName;
};

class PlayMateIconView final : public brask::uikit::BaseView {
    DESCRIBED(PlayMateIconView)
    PlayMateIconView()
        : BaseView({.mPrefabPath = "PlayMateIcon/UIPlayMateIcon",
                    .mRootNodeLayer = UILayer::Guide,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void ShowViewProp(const Shared<PlayMateIconData>& member);
};

class PlayMateIconController final : public brask::uikit::BaseController {
    DESCRIBED(PlayMateIconController)

    void Init() override;

private:
    void OnOpenView(const Any& member);
    void OnCloseView();
    void PM_CLOSEFun(bool) { OnCloseView(); }

    Ref<PlayMateIconView> mView;
};
