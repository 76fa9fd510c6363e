// MainProxy: asks the server for the parts of the hub's home page.
#pragma once

#include "ui/mvc/BaseProxy.h"

class HomeBannerData;
class HomeTabList;
class HomeTitleData;
class NewMainButtonData;
class RefreshListData;
class UntilThere;

class MainProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(MainProxy)
    template <class R>
    using Many = const Callback<List<Shared<R>>>&;

    void GetHomeTabDatas(Many<HomeTabList> action, const Callback<Json>& failed);
    void GetHomeBannerDatas(Many<HomeBannerData> action, const Callback<Json>& failed);
    void GetHomeTiTleDatas(Many<HomeTitleData> action, const Callback<Json>& failed);
    void GetHomeGridData(Many<NewMainButtonData> action, const Callback<Json>& failed);

    // Without the filters that are 0, "" or, for `begin`, -1. `isload` shows the busy sign.
    static void GetRoomListData(int page, const Callback<Shared<RefreshListData>>& callback,
                                const std::string& room_type, int room_tab, int pagesize, int begin,
                                bool isload, const Callback<Json>& failed = {});
    static void GetShopBannerDatas(UntilThere& banners, Many<HomeBannerData> callback);
    static void GetUGCBannerDatas(UntilThere& banners, Many<HomeBannerData> callback);

private:
    void ShowCards(const Json& cards); // of what one can do here
};
