/*
 * Runs two pages: one to choose from the album, and one that shows a single item large. The first
 * hands the choice to the callback set beforehand; the second takes its item from its data model,
 * which Show and Play fill before they open the page. Both can also be opened and closed by
 * messages, and GetInstance gives null until Init has run.
 */
#include "media/album/PhotoVideoController.h"

#include "chat/messages/JsonChatDataList.h"
#include "media/album/FilmScreen.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PhotoVideoDataModel, brask::uikit::BaseModel)
DESCRIBE(PhotoVideoController, brask::uikit::BaseController)
DESCRIBE(PhotoVideoView, brask::uikit::BaseView)
DESCRIBE(PhotoVideoShowDataModel, brask::uikit::BaseModel)
DESCRIBE(PhotoVideoShowController, brask::uikit::BaseController)
DESCRIBE(PhotoVideoShowView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void PhotoVideoController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::PhotoVideoDataModel).As<PhotoVideoDataModel>();
    BindMsg(GameCustomEvent::OPEN_PhotoVideo_VIEW, {this, &PhotoVideoController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PhotoVideo_VIEW, {this, &PhotoVideoController::OnCloseView});
}

void PhotoVideoController::SetPhotoVideoCall(const Chosen& chosen) { mPhotoVideoCall = chosen; }

void PhotoVideoController::PhotoVideoCallInvoke(
    int chatType, const List<Shared<JsonPhotoVideoDataList>>& chosen) {
    Chosen call = mPhotoVideoCall; // a copy: what hears the choice may open the album again
    // Closing clears mPhotoVideoCall, so it has to come before the call: a callback that the
    // listener sets for its next choice would be lost otherwise.
    OnCloseView();
    call(chatType, chosen);
}

void PhotoVideoController::OnOpenView() { UIManager::Open(mView, EnumUIView::PhotoVideoView); }

void PhotoVideoController::OnCloseView() {
    // Closing without a choice drops the callback as well, so it must be set again for each
    // opening.
    mPhotoVideoCall = {};
    UIManager::Close(mView);
}

// -- One of them, large ----------------------------------------------------------------------------------------

void PhotoVideoShowDataModel::SetPhotoVideoShowType(int chatType,
                                                    const Shared<JsonPhotoVideoDataList>& item) {
    mPhotoVideoType = chatType;
    mJsonDataList = item;
    // Put back for each item, so that a Show after a Play waits for a tap. Play sets it again
    // after this call and before the page opens.
    playsAtOnce = false;
}

void PhotoVideoShowController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::PhotoVideoShowDataModel).As<PhotoVideoShowDataModel>();
    BindMsg(GameCustomEvent::OPEN_PhotoVideoShow_VIEW,
            {this, &PhotoVideoShowController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PhotoVideoShow_VIEW,
            {this, &PhotoVideoShowController::OnCloseView});
}

void PhotoVideoShowController::Show(int chatType, const Shared<JsonPhotoVideoDataList>& item) {
    mDataModel->SetPhotoVideoShowType(chatType, item);
    OnOpenView();
}

void PhotoVideoShowController::Play(const Shared<JsonPhotoVideoDataList>& film) {
    mDataModel->SetPhotoVideoShowType(int(ChatType::video), film);
    mDataModel->playsAtOnce = true;
    OnOpenView();
}

void PhotoVideoShowController::Repeat() {
    // Does nothing without an open page. It holds for that page only, as the next item gets a new
    // one.
    if (mView)
        mView->Frame()->Get<FilmScreen>()->Repeat();
}

void PhotoVideoShowController::OnOpenView() {
    UIManager::Close(mView); // each photo or film gets a new page
    // The item stays in the model after closing, so the open message alone shows the last one
    // again. Without an item the old page is closed and none opens.
    if (mDataModel->mJsonDataList)
        UIManager::Open(mView, EnumUIView::PhotoVideoShowView);
}

void PhotoVideoShowController::OnCloseView() { UIManager::Close(mView); }
