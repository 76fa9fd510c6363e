// CommentControl: asks the user to rate the app in the phone's store. Open_CommentView with 0 asks now and then, with 1
// always: somebody has tapped that.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class CommentView final : public brask::uikit::BaseView {
    DESCRIBED(CommentView)
    CommentView()
        : BaseView({.mPrefabPath = "Comment/UIComment",
                    .mRootNodeLayer = UILayer::System,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnCreate() override;
    void openGp(); // the store's own page

private:
    void backBtnFun();
};

class CommentControl final : public brask::uikit::BaseController {
    DESCRIBED(CommentControl)

    static Ref<CommentControl> Instance() { return _inst; }

    void Init() override;
    static bool isGp(); // they have rated it
    void OnReviewed(bool isDone);

    Ref<CommentView> commentView;

private:
    void open_CommentView(const Any& isTapped);
    void hide_CommentView();

    static inline Ref<CommentControl> _inst;
};
