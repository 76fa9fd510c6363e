// PreAniView, PreAniLandScapeView: the panel of what avatars can do, for each shape of the screen. AniUi is
// what happens in it.
#pragma once

#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"

class PreAniDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(PreAniDataModel)
};
class PreAniProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(PreAniProxy)
};

class PreAniView final : public brask::uikit::BaseView {
    DESCRIBED(PreAniView)
    PreAniView()
        : BaseView({.mPrefabPath = "SceneModule/UIPreAni", .mRootNodeLayer = UILayer::Popup}) {}
};
class PreAniLandScapeView final : public brask::uikit::BaseView {
    DESCRIBED(PreAniLandScapeView)
    PreAniLandScapeView()
        : BaseView(
              {.mPrefabPath = "SceneModule/UIPreAniLandScape", .mRootNodeLayer = UILayer::Popup}) {}
};
