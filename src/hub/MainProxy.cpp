/*
 * Asks the server for the parts of the home page, for lists of rooms and for banners, and prepares
 * the replies before handing them on. SharedCall::Read picks a named field out of a reply and
 * passes it to a callback. The callbacks here run SceneLikes::CatchUp on rooms and ToObj on
 * banners first, so callers must not expect the raw reply.
 */
#include "hub/MainProxy.h"

#include "commerce/offers/Unasked.h"
#include "hub/HomeBannerData.h"
#include "hub/HomePageData.h"
#include "net/http/UntilThere.h"
#include "ugc/SceneLikes.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(MainProxy, brask::uikit::BaseProxy)

using SharedCall::Read;

// Without the busy sign: the page itself shows what is on its way.
static void Ask(const char* path, const SharedCall::Form& form, const SharedCall::Reading& done,
                const Callback<Json>& failed) {
    SharedCall::Ask(path, form, done, failed, Asking::Quiet);
}

void MainProxy::GetHomeTabDatas(Many<HomeTabList> action, const Callback<Json>& failed) {
    Callback<List<Shared<HomeTabList>>> finish = [action](const auto& tabs) {
        for (const auto& tab : tabs) {
            // MainController goes through tab->room_list without a test for null, so a tab that
            // came without one gets an empty record.
            if (!tab->room_list)
                tab->room_list = Create<RefreshListData>();
            SceneLikes::CatchUp(tab->room_list->room_list);
        }
        action(tabs);
    };
    // The reply carries both tabs and cards, so Read is wrapped here. Its verdict on the tabs is
    // passed on as the result, and the cards are tried whatever it is.
    SharedCall::Reading read([=, self = Ref<MainProxy>(this)](const Json& reply) {
        bool isThere = Read("tab_list", finish)(reply);
        // The proxy may be gone by the time the reply comes; the tabs are delivered even then.
        if (self)
            self->ShowCards(reply["nav_case_list"]);
        return isThere;
    });
    Ask(PROTOCOLS::homeTab, {}, read, failed);
}

// The server says when. The answer may come when the user is elsewhere.
void MainProxy::ShowCards(const Json& cards) {
    // Without cards Unasked isn't consulted, and nothing is noted as having come.
    if (cards.Size() == 0 || !Unasked::MayShow(EnumUIView::HomeJumpView))
        return;
    Unasked::Came(EnumUIView::HomeJumpView);
    SendMessage(GameCustomEvent::OPEN_HOMEJUMP_VIEW, cards);
}

// Shared by the home, shop and UGC banners, so a change here reaches all three.
static SharedCall::Reading ReadBanners(const Callback<List<Shared<HomeBannerData>>>& action) {
    Callback<List<Shared<HomeBannerData>>> finish = [action](const auto& banners) {
        for (const auto& banner : banners)
            banner->ToObj();
        action(banners);
    };
    return Read("banner_list", finish);
}
void MainProxy::GetHomeBannerDatas(Many<HomeBannerData> action, const Callback<Json>& failed) {
    Ask(PROTOCOLS::homeBanner, {}, ReadBanners(action), failed);
}
// Goes through the caller's UntilThere, so there is no callback for a failure here.
void MainProxy::GetShopBannerDatas(UntilThere& banners, Many<HomeBannerData> callback) {
    banners.Ask(PROTOCOLS::shopGoodsBanner, {}, ReadBanners(callback));
}
void MainProxy::GetUGCBannerDatas(UntilThere& banners, Many<HomeBannerData> callback) {
    banners.Ask(PROTOCOLS::elementModelBanner, {}, ReadBanners(callback));
}

void MainProxy::GetHomeTiTleDatas(Many<HomeTitleData> action, const Callback<Json>& failed) {
    Ask(PROTOCOLS::homeTitle, {}, Read("title_list", action), failed);
}

void MainProxy::GetHomeGridData(Many<NewMainButtonData> action, const Callback<Json>& failed) {
    Ask(PROTOCOLS::homeButton, {{"source", "2"}}, Read("button_list", action), failed);
}

// A page of 0, an empty room_type, a room_tab of 0 and a begin of -1 stand for not given and are
// left out of the form. Page 2 with begin 25 sends both. The page size is sent in every case.
void MainProxy::GetRoomListData(int page, const Callback<Shared<RefreshListData>>& callback,
                                const std::string& room_type, int room_tab, int pagesize, int begin,
                                bool isload, const Callback<Json>& failed) {
    SharedCall::Form form;
    if (page != 0)
        form["page"] = ToText(page);
    if (!room_type.empty())
        form["room_type"] = room_type;
    if (room_tab != 0)
        form["room_tab"] = ToText(room_tab);
    form["pageSize"] = ToText(pagesize);
    if (begin != -1)
        form["begin"] = ToText(begin);
    Callback<Shared<RefreshListData>> came = [callback](const auto& rooms) {
        SceneLikes::CatchUp(rooms->room_list);
        callback(rooms);
    };
    // Calls SharedCall directly, because the quiet Ask above would ignore `isload`, which decides
    // about the busy sign.
    SharedCall::Ask(PROTOCOLS::roolroolList, form, Read("data", came), failed,
                    SharedCall::BusyIf(isload));
}
