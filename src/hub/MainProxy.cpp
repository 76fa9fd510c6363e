#include "hub/MainProxy.h"

#include "commerce/offers/Unasked.h"
#include "hub/HomeBannerData.h"
#include "hub/HomePageData.h"
#include "net/http/SharedCall.h"
#include "ugc/SceneLikes.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(MainProxy, brask::uikit::BaseProxy)

using SharedCall::Read;

// The page shows itself what is on its way.
static void Ask(const char* path, const SharedCall::Form& form, const SharedCall::Reading& done,
                const Callback<Json>& failed) {
    SharedCall::Ask(path, form, done, failed, Asking::Quiet);
}

void MainProxy::GetHomeTabDatas(Many<HomeTabList> action, const Callback<Json>& failed) {
    Callback<List<Shared<HomeTabList>>> finish = [action](const auto& tabs) {
        for (const auto& tab : tabs) {
            if (!tab->room_list)
                tab->room_list = Create<RefreshListData>();
            SceneLikes::CatchUp(tab->room_list->room_list);
        }
        action(tabs);
    };
    SharedCall::Reading read([=, self = Ref<MainProxy>(this)](const Json& reply) {
        bool isThere = Read("tab_list", finish)(reply);
        if (self)
            self->ShowCards(reply["nav_case_list"]);
        return isThere;
    });
    Ask(PROTOCOLS::homeTab, {}, read, failed);
}

// The server says when. The answer may come when the user is elsewhere.
void MainProxy::ShowCards(const Json& cards) {
    if (cards.Size() == 0 || !Unasked::MayShow(EnumUIView::HomeJumpView))
        return;
    Unasked::Came(EnumUIView::HomeJumpView);
    SendMessage(GameCustomEvent::OPEN_HOMEJUMP_VIEW, cards);
}

void MainProxy::GetHomeBannerDatas(Many<HomeBannerData> action, const Callback<Json>& failed) {
    Callback<List<Shared<HomeBannerData>>> finish = [action](const auto& banners) {
        for (const auto& banner : banners)
            banner->ToObj();
        action(banners);
    };
    Ask(PROTOCOLS::homeBanner, {}, Read("banner_list", finish), failed);
}

void MainProxy::GetHomeTiTleDatas(Many<HomeTitleData> action, const Callback<Json>& failed) {
    Ask(PROTOCOLS::homeTitle, {}, Read("title_list", action), failed);
}

void MainProxy::GetHomeGridData(Many<NewMainButtonData> action, const Callback<Json>& failed) {
    Ask(PROTOCOLS::homeButton, {{"source", "2"}}, Read("button_list", action), failed);
}
