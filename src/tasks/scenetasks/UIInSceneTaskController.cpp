/*
 * Opens, hides and closes the list of tasks by message, and builds a row for each task. The open
 * message carries the whole list, so it also serves to refresh a view that is already there. A tap
 * on a row folds the list away and the Open button brings it back, while the Guide button of a row
 * turns the dots to that task on or off.
 */
#include "tasks/scenetasks/UIInSceneTaskController.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "media/recording/RecordVideoMainForm.h"
#include "tasks/scenetasks/InSceneTaskManager.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIInSceneTaskView, brask::uikit::BaseView)
DESCRIBE(UIInSceneTaskController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIInSceneTaskController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_INSCENETASK_VIEW, {this, &UIInSceneTaskController::OnOpenView});
    BindMsg(GameCustomEvent::HIDE_INSCENETASK_VIEW, {this, &UIInSceneTaskController::OnHideView});
    BindMsg(GameCustomEvent::CLOSE_INSCENETASK_VIEW, {this, &UIInSceneTaskController::OnCloseView});
}

void UIInSceneTaskController::OnOpenView(const Any& data) {
    // A missing view is created, and one hidden by message is shown again. If it is out of sight
    // for another reason, it gets its new rows but stays as it is.
    if (!mView)
        mView = UIManager::Inst()->PushView(EnumUIView::UIInSceneTaskView).As<UIInSceneTaskView>();
    else if (isHidden_) // else photo mode may keep it away
        mView->Show();
    isHidden_ = false;
    RecordVideoMainForm::KeepAway(mView);
    if (mView)
        mView->LoadTasks(data.As<List<Shared<InSceneTaskData>>>());
}

void UIInSceneTaskController::OnHideView() {
    isHidden_ = true;
    if (mView)
        mView->Hide();
}

void UIInSceneTaskController::OnCloseView() { UIManager::Close(mView); }

// -- The list --------------------------------------------------------------------------------------------------------

void UIInSceneTaskView::OnCreate() {
    BaseView::OnCreate();
    openBtn = mFrameObj->Find("Area/Open");
    itemScroll = mFrameObj->Find("Area/Scroll View");
    itemContent = itemScroll->Find("Viewport/Content");
    item_ = mFrameObj->Find("Area/Item");
    item_->SetActive(false);
    openBtn->Get<engine::Button>()->clicked.Add({this, [this] { Fold(false); }});
    Fold(false);
}

void UIInSceneTaskView::Fold(bool isFolded) {
    itemScroll->SetActive(!isFolded);
    openBtn->SetActive(isFolded);
}

void UIInSceneTaskView::LoadTasks(const List<Shared<InSceneTaskData>>& tasks) {
    // The loop ends only because DestroyNow removes the child at once; with a delayed removal the
    // count would never fall.
    while (itemContent->ChildCount() > 0)
        DestroyNow(itemContent->Child(0));
    for (const auto& task : tasks)
        SetItem(item_->Copy(itemContent), task);
    constexpr float Most = 2.5f; // half a row says that there are more
    auto& frame = itemScroll->Rectangle();
    float row = item_->Rectangle().Size().y, padding = 2 * 24;
    // With rows 100 high, two tasks give 2 * 100 + 48 = 248, and five give 2.5 * 100 + 48 = 298.
    frame.SetSize({frame.Size().x, row * std::min(float(tasks.size()), Most) + padding});
}

void UIInSceneTaskView::SetItem(const Ref<Node>& item, const Shared<InSceneTaskData>& task) {
    item->SetActive(true);
    ShowTranslated(item->Find("Text")->Get<engine::Label>(), task->task_name);
    item->Get<engine::Button>()->clicked.Add({this, [this] { Fold(true); }});
    auto guide = item->Find("Guide");
    guide->SetActive(task->HasGuide());
    // The handler shares ownership of the task, so it stays valid even after the manager has
    // replaced its list.
    guide->Get<engine::Button>()->clicked.Add(
        {this, [task] { InSceneTaskManager::GetInstance()->ToggleGuide(*task); }});
}
