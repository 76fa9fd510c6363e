#include "hub/entries/NewMainItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/HomePageData.h"
#include "hub/HomeTab.h"
#include "hub/entries/HubMessages.h"
#include "platform/PalluPlatformSDK.h"
#include "room/RoomData.h"
#include "server/calls/SharedCall.h"
#include "ugc/SceneDetailsController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(NewMainItem, Behaviour, FIELDS(icon, title, content), METHODS(Click))

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

// "enterOther|dongtai" as its two parts.
static std::pair<std::string, std::string> Split(const std::string& extend) {
    auto bar = std::min(extend.find('|'), extend.size());
    return {extend.substr(0, bar), extend.substr(std::min(bar + 1, extend.size()))};
}

void NewMainItem::InitData(const Shared<NewMainButtonData>& button) {
    newMainButtonData = button;
    auto language = MultipleLanguage::MultipleLanguageManager::GetInstance();
    if (icon)
        PictureLoader::Show(icon, button->home_button_icon, DownType::Texture);
    if (content)
        language->MultipleLanguageText_Get(content, button->home_button_desc);
    if (title)
        TellGuide(language->MultipleLanguageText_Get(title, button->home_button_name));
}

// The guide for new users points at some buttons.
void NewMainItem::TellGuide(const std::string& shownTitle) {
    auto [kind, page] = Split(newMainButtonData->home_button_extend);
    if (kind == "enterScene" && shownTitle == "Small world") {
        ThisNode().SetName("newhomeitem1");
        Watcher::Dispatch(MessageTypes::WorldGuide, Ref<Node>(&ThisNode()));
    } else if (kind == "enterOther" && page == "playscene") {
        ThisNode().SetName("newhomeitem0");
        Watcher::Dispatch(MessageTypes::WorldGuideNew, Ref<Node>(&ThisNode()));
    }
}

void NewMainItem::Click() {
    if (!newMainButtonData)
        return;
    auto [kind, what] = Split(newMainButtonData->home_button_extend);
    if (kind == "enterScene")
        EnterRoom(what);
    else if (kind == "enterOther")
        EnterOther(what);
}

void NewMainItem::EnterRoom(const std::string& roomId) {
    if (roomId.empty())
        return HubMessages::SayNotOpen();
    Callback<Shared<RoomData>> enter = [](const auto& room) {
        PalluPlatformSDK::GetInstance()->MainClickDot("首页-" + room->room_name);
        SceneDetailsController::GetInstance()->ToSceneByGoogle(room, {}, {}, 1);
    };
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", roomId}}, SharedCall::Read("room_data", enter),
                    &SharedCall::Ignore);
}

void NewMainItem::EnterOther(const std::string& page) {
    struct Way {
        const char *page, *click;
        void (*open)();
    };
    static const Way ways[] = {
        {"playscene", "首页-跳转到playscene",
         [] { HubMessages::Open(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home); }},
        {"freecredits", "首页-跳转到免费金币",
         [] { HubMessages::Open(GameCustomEvent::PayMoneyViewPage, 2); }},
        {"activity", "首页-跳转到活动",
         [] { HubMessages::Open(GameCustomEvent::MainHomeActivityCenterView_Open); }},
        {"createugc", "首页-跳转到ugc",
         [] { HubMessages::Open(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::buildcenter); }},
        {"yuyinpipei", "首页-跳转到语音匹配",
         [] { HubMessages::Open(GameCustomEvent::OPEN_SOULMATCH_VIEW); }},
        {"dongtai", "首页-跳转到动态",
         [] { HubMessages::Open(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::dongtai); }}};
    if (page == "shopcenter")
        return ToShopCenter();
    auto way = std::ranges::find_if(ways, [&](const Way& each) { return each.page == page; });
    if (way == std::end(ways))
        return HubMessages::SayNotOpen();
    PalluPlatformSDK::GetInstance()->MainClickDot(way->click);
    way->open();
}

void NewMainItem::ToShopCenter() {
    PalluPlatformSDK::GetInstance()->MainClickDot("首页-商城");
    auto shop = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::ShopView);
    if (!shop && !Emvc::Inst()->EventBus()->HasEventType(GameCustomEvent::OPEN_SHOP_VIEW))
        return HubMessages::SayNotOpen();
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_NEW_MAIN, false);
    if (shop)
        shop->Show();
    else
        HubMessages::Open(GameCustomEvent::OPEN_SHOP_VIEW);
}
