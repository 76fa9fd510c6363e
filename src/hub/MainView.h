// MainView: the hub's home page: banners, entries and blocks of rooms, and above it, when one of them is
// opened, the page with all of its rooms.
#pragma once

#include "ui/mvc/BaseView.h"

class HomeBannerData;
class HomeGridNode;
class HomeTabList;
class HomeTiTleNode;
class HomeTitleData;
class MainMoreInfo;
class MainScrollRect;
class NewMainButtonData;
class RoomTabNode;
class TopBannerNodeonlyMain;

class MainView final : public brask::uikit::BaseView {
    DESCRIBED(MainView)
    MainView() : BaseView({.mPrefabPath = "UIMain"}) {}

    void ShowTabList(const List<Shared<HomeTabList>>& tabs);
    void ShowTopBanner(const List<Shared<HomeBannerData>>& banners);
    void ShowTopTitle(const List<Shared<HomeTitleData>>& titles);
    void ShowHomeGrid(const List<Shared<NewMainButtonData>>& buttons);
    void ShowFailure(); // when the rooms don't come

    void OnCreate() override;
    void OnInit() override;
    void OnActive() override;

private:
    void CoverTabs(); // if all rooms of a block show
    void ShowMoreInfo(const Any& tab);
    void ShowMoreInfoByTab(const Any& type);
    void ShowUserMade();
    bool AwaitRooms(const Callback<>& then);
    bool IsCovered() const;
    void LoadNearEnd();
    void Retry();
    void ShowState(const Ref<Node>& state);

    Ref<RoomTabNode> roomTabNode;
    Ref<TopBannerNodeonlyMain> topBannerNode;
    Ref<MainMoreInfo> moreInfo;
    Ref<HomeTiTleNode> homeTiTleNode;
    Ref<HomeGridNode> homeGridNode; // some templates have none
    Ref<MainScrollRect> scrollRect;
    Ref<Node> waiting, failed, empty; // instead of the rooms
    bool isRefreshing = false;        // more rooms are on their way
    Callback<> wanted_;               // to be opened once the rooms have come
};
