/*
 * Turns two messages into opening and closing the bubble. The data of an opening message is kept
 * in the model and handed to the view from there.
 */
#include "commerce/offers/PageDescriptionController.h"

#include "commerce/offers/PageDescriptionView.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PageDescriptionDataModel, brask::uikit::BaseModel)
DESCRIBE(PageDescriptionController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void PageDescriptionController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::PageDescriptionDataModel).As<PageDescriptionDataModel>();
    BindMsg(GameCustomEvent::OPEN_PageDescription_VIEW,
            {this, &PageDescriptionController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PageDescription_VIEW,
            {this, &PageDescriptionController::OnCloseView});
}

// A message without data is ignored. Open has to come first, since mView is used right after it; a
// second message for an open bubble takes the same path, and the view decides whether anything
// changes.
void PageDescriptionController::OnOpenView(const Any& data) {
    if (!data)
        return;
    mDataModel->mTaskData = data.As<PageDescriptionData>();
    UIManager::Open(mView, EnumUIView::PageDescriptionView);
    mView->ShowAllList(mDataModel->mTaskData);
}

void PageDescriptionController::OnCloseView() { UIManager::Close(mView); }
