// UIInSceneTaskController: shows what there is to do in the room. The manager of these tasks tells it.
#pragma once

#include "tasks/scenetasks/InSceneTaskData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UIInSceneTaskView final : public brask::uikit::BaseView {
    DESCRIBED(UIInSceneTaskView)
    UIInSceneTaskView()
        : BaseView(
              {.mPrefabPath = "InSceneTask/UIInSceneTask", .mRootNodeLayer = UILayer::Default}) {}

    void OnCreate() override;
    void LoadTasks(const List<Shared<InSceneTaskData>>& tasks);

private:
    void SetItem(const Ref<Node>& item, const Shared<InSceneTaskData>& task);
    void Fold(bool isFolded);

    Ref<Node> openBtn;
    Ref<Node> itemScroll;
    Ref<Node> itemContent;
    Ref<Node> item_; // the rows are copies of it
};

class UIInSceneTaskController final : public brask::uikit::BaseController {
    DESCRIBED(UIInSceneTaskController)
    void Init() override;

private:
    void OnOpenView(const Any& data);
    void OnHideView();
    void OnCloseView();

    Ref<UIInSceneTaskView> mView;
    bool isHidden_ = false; // by message
};
