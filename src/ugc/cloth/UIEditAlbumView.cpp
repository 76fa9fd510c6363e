/*
 * Lists the photos of the user's album page by page and publishes the chosen one in
 * UICreateClothDataModel as CurPaintTexture. Every activation starts again from the first page
 * with nothing chosen. Pulling the list beyond its end asks for the next page, and each photo
 * becomes a cell that can be chosen once its picture is there.
 */
#include "ugc/cloth/UIEditAlbumView.h"

#include "assets/cache/ResourceManager.h"
#include "assets/cache/ResourceUtility.h"
#include "assets/download/DownLoadController.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Picture.h"
#include "ugc/cloth/ClothReplies.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/cloth/UICreateClothProxy.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(UIEditAlbumView, brask::uikit::BaseView)

void UIEditAlbumView::OnCreate() {
    BaseView::OnCreate();
    mConfirmBtn = mFrameObj->FindDeep("createBtn")->Get<engine::Button>();
    mConfirmBtn->clicked.Add({this, &UIEditAlbumView::Confirm});
    mAlbumRect = mFrameObj->FindDeep("albumList")->Get<engine::ScrollView>();
    mAlbumRect->moved.Add({this, [this](const Vector2&) { UpdateList(); }});
    mAlbumCell = mFrameObj->FindDeep("albumCell");
    nothing_ = mFrameObj->FindDeep("nothing");
    mFrameObj->Find("top/Back")->Get<engine::Button>()->clicked.Add({this, [this] { Close(); }});
}

void UIEditAlbumView::OnActive() {
    BaseView::OnActive();
    OpenList();
}

void UIEditAlbumView::OpenList() {
    curSelect = nullptr;
    mConfirmBtn->SetInteractable(false);
    // Resets the page count as well. The old cells stay visible until the first page comes and
    // ShowList clears them.
    photos_ = {};
    RefreshList();
}

void UIEditAlbumView::RefreshList() {
    constexpr int Photos = 1, PageSize = 30;
    // Stays false until an answer or a failure comes, so that pulling can't ask for the same page
    // twice.
    canRefresh = false;
    // Answers to an earlier request are no longer wanted from here on. Otherwise a late page could
    // end up in a list that was just started anew.
    asked_.Next();
    auto show = [this](const Shared<AlbumListData>& album) { ShowList(*album); };
    auto failed = [this](const Json&) {
        canRefresh = true;
        Toast("加载失败"); // a swipe tries again
    };
    UICreateClothProxy::Get()->GetAlbumlist(Photos, asked_.IfWanted(show), photos_.page + 1,
                                            PageSize, asked_.IfWanted(failed));
}

void UIEditAlbumView::ShowList(const AlbumListData& album) {
    canRefresh = true;
    const auto before = photos_.rows.size();
    if (before == 0)
        VantaClient::ResourceUtility::ClearChildren(mAlbumCell->Parent(), 1);
    photos_.Add(album.list, album.total, &AlbumList::AlbumData::album_id);
    // Only the new rows get cells. With 30 rows before and 60 after, this runs from 30 to 59.
    for (auto i = before; i < photos_.rows.size(); ++i)
        RenderGrid(photos_.rows[i]->album_url_show);
    nothing_->SetActive(photos_.rows.empty());
}

// One that doesn't come can't be chosen.
void UIEditAlbumView::RenderGrid(const std::string& picture) {
    auto cell = mAlbumCell->Copy(mAlbumCell->Parent());
    cell->SetActive(true);
    auto toggle = cell->Get<engine::Toggle>();
    toggle->SetInteractable(false);
    // Runs when the file is there, by which time the list may have been cleared and the cell be
    // gone.
    auto show = [=, this] {
        if (!cell)
            return;
        auto photo = ResourceManager::GetInstance()->LoadTexture2D(picture);
        cell->FindDeep("icon")->Get<engine::Picture>()->SetTexture(photo);
        toggle->SetInteractable(true);
        toggle->changed.Add({this, [=, this](bool on) {
                                 if (on)
                                     curSelect = photo;
                                 // Turning a photo off doesn't empty curSelect, so the button
                                 // stays usable once something was chosen.
                                 mConfirmBtn->SetInteractable(bool(curSelect));
                             }});
    };
    DownLoadController::GetInstance()->TextureWhenThere(picture, {this, show}, DownType::Album);
}

void UIEditAlbumView::UpdateList() {
    constexpr double refreshInterval = 1;
    // The list has to be pulled more than 50 past its end: with a room of 400, the offset must
    // exceed 450.
    const bool isPulled = mAlbumRect->Offset().y > mAlbumRect->Room().y + 50;
    if (!isPulled || !canRefresh || photos_.isComplete ||
        Clock::Now() - refreshTime <= refreshInterval)
        return;
    refreshTime = Clock::Now();
    RefreshList();
}

void UIEditAlbumView::Confirm() {
    if (!curSelect)
        return;
    UICreateClothDataModel::Get()->UpdateData(UICreateClothDataModel::CurPaintTexture, curSelect);
    Close();
}
