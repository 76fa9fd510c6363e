// UIEditAlbumView: the photos of the user's album, one of which comes onto the garment that is painted.
#pragma once

#include "core/util/Latest.h"
#include "ugc/cloth/ClothReplies.h"
#include "ui/lists/ListPages.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Button;
class ScrollView;
class Texture;
} // namespace engine

class UIEditAlbumView final : public brask::uikit::BaseView {
    DESCRIBED(UIEditAlbumView)
    UIEditAlbumView() : BaseView({.mPrefabPath = "Create/Create_EditCloth_Album"}) {}

    void OnCreate() override;
    void OnActive() override;

private:
    void OpenList();
    void RefreshList();
    void ShowList(const AlbumListData& album);
    void RenderGrid(const std::string& picture);
    void UpdateList();
    void Confirm();

    Ref<engine::Button> mConfirmBtn;
    Ref<engine::ScrollView> mAlbumRect;
    Ref<Node> mAlbumCell, nothing_;
    Ref<engine::Texture> curSelect;
    ListPages<AlbumList::AlbumData> photos_;
    Latest asked_{this}; // for a page
    bool canRefresh = true;
    double refreshTime = 0;
};
