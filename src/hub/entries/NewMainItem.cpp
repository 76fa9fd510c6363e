/*
 * Fills a hub button from a server record and turns a tap into a room or a page. InitData keeps
 * the record and paints the parts that the template has. Click later splits the record's
 * home_button_extend into a kind and a target, and hands the target to EnterRoom or EnterOther. A
 * target that is empty or unknown ends in a toast, while an unknown kind does nothing.
 */
#include "hub/entries/NewMainItem.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/HomePageData.h"
#include "hub/HomeTab.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(NewMainItem, Behaviour, FIELDS(icon, title, content), METHODS(Click))

using brask::uikit::Emvc;

static void ClickDot(const std::string& what) {
    PalluPlatformSDK::GetInstance()->MainClickDot(what);
}

// "enterOther|dongtai" as its two parts.
static std::pair<std::string, std::string> Split(const std::string& extend) {
    // find gives npos where there is no bar, and the min turns that into the size, so the whole
    // text becomes the first part. "enterOther|dongtai" has its bar at 10, so the second part
    // starts at 11. Plain "enterOther" is 10 long and gives an empty second part: the other min
    // keeps substr from starting beyond the end, where it throws.
    auto bar = std::min(extend.find('|'), extend.size());
    return {extend.substr(0, bar), extend.substr(std::min(bar + 1, extend.size()))};
}

void NewMainItem::InitData(const Shared<NewMainButtonData>& button) {
    // Set before the title is shown, because TellGuide reads it. Click uses it later.
    newMainButtonData = button;
    if (icon)
        PictureLoader::Show(icon, button->home_button_icon, DownType::Texture);
    if (content)
        ShowTranslated(content, button->home_button_desc);
    if (title)
        TellGuide(ShowTranslated(title, button->home_button_name));
}

// The guide for new users points at some buttons.
void NewMainItem::TellGuide(const std::string& shownTitle) {
    auto [kind, page] = Split(newMainButtonData->home_button_extend);
    // Compares the title as shown after translation, so this branch needs exactly this English
    // text. The other branch goes by the page and works in whatever language.
    if (kind == "enterScene" && shownTitle == "Small world") {
        ThisNode().SetName("newhomeitem1");
        Watcher::Dispatch(MessageTypes::WorldGuide, Ref<Node>(&ThisNode()));
    } else if (kind == "enterOther" && page == "playscene") {
        ThisNode().SetName("newhomeitem0");
        Watcher::Dispatch(MessageTypes::WorldGuideNew, Ref<Node>(&ThisNode()));
    }
}

void NewMainItem::Click() {
    // A tap can come before InitData has brought a record.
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
        return Toast("暂未开放", 1.5f);
    // Waits for the room's record, since the click is reported under room_name and the id alone
    // doesn't tell it.
    Callback<Shared<RoomData>> enter = [](const auto& room) {
        ClickDot("首页-" + room->room_name);
        RoomDoors::Enter(room);
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", roomId}},
                   SharedCall::Read("room_data", enter));
}

void NewMainItem::EnterOther(const std::string& page) {
    // Kept out of the table, which holds plain function pointers: ToShopCenter is a member and
    // needs its object.
    if (page == "shopcenter")
        return ToShopCenter();
    // Built once, on the first call that gets here. The lambdas capture nothing, or they would not
    // convert to function pointers.
    static const Map<std::string, void (*)()> pages = {
        {"playscene",
         [] {
             ClickDot("首页-跳转到playscene");
             SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home);
         }},
        {"freecredits",
         [] {
             ClickDot("首页-跳转到免费金币");
             SendMessage(GameCustomEvent::PayMoneyViewPage, 2);
         }},
        {"activity",
         [] {
             ClickDot("首页-跳转到活动");
             SendMessage(GameCustomEvent::MainHomeActivityCenterView_Open);
         }},
        {"createugc",
         [] {
             ClickDot("首页-跳转到ugc");
             SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::buildcenter);
         }},
        {"yuyinpipei",
         [] {
             ClickDot("首页-跳转到语音匹配");
             SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
         }},
        {"dongtai", [] {
             ClickDot("首页-跳转到动态");
             SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::dongtai);
         }}};
    if (auto open = pages.Get(page))
        (*open)();
    else
        Toast("暂未开放", 1.5f);
}

void NewMainItem::ToShopCenter() {
    ClickDot("首页-商城");
    // A shop that already exists is shown again directly; without one, the message opens it.
    auto shop = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::ShopView);
    SendMessage(GameCustomEvent::CLOSE_NEW_MAIN, false);
    if (shop)
        shop->Show();
    else
        SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
}
