// UIEditAlbumView: the photos of the user's album, one of which comes onto the garment that is painted.
#pragma once

#include "ui/mvc/BaseView.h"

class AlbumListData;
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
    void Load(int page);
    void ShowList(const AlbumListData& album, bool clear);
    void RenderGrid(const std::string& picture);
    void UpdateList();
    void Confirm();

    Ref<engine::Button> mConfirmBtn;
    Ref<engine::ScrollView> mAlbumRect;
    Ref<Node> mAlbumCell, nothing_;
    Ref<engine::Texture> curSelect;
    int listIndex = 0; // the page that came last
    int shown_ = 0;
    bool canRefresh = true, isAll_ = false;
    double refreshTime = 0;
};
