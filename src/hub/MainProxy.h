// MainProxy: asks the server for the parts of the hub's home page.
#pragma once

#include "ui/mvc/BaseProxy.h"

class HomeBannerData;
class HomeTabList;
class HomeTitleData;
class NewMainButtonData;

class MainProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(MainProxy)
    template <class R>
    using Many = const Callback<List<Shared<R>>>&;

    void GetHomeTabDatas(Many<HomeTabList> action, const Callback<Json>& failed);
    void GetHomeBannerDatas(Many<HomeBannerData> action, const Callback<Json>& failed);
    void GetHomeTiTleDatas(Many<HomeTitleData> action, const Callback<Json>& failed);
    void GetHomeGridData(Many<NewMainButtonData> action, const Callback<Json>& failed);

private:
    void ShowCards(const Json& cards); // of what one can do here
};
