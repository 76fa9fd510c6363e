/*
 * Turns the server's description of an entry into something to tap. SetData shows name and icon
 * and splits title_extend into a key and value_; these choose the method that action_ points to.
 * OnClick merely runs action_, which may read value_ again as a room or a tab. The public handlers
 * at the end don't depend on either, so templates can bind them directly.
 */
#include "hub/entries/HomeTiTleItem.h"

#include "avatar/editor/UICharacterController.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/HomePageData.h"
#include "hub/HomeTab.h"
#include "hub/team/PlayMateManager.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "ugc/SceneDetailsController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/ScriptPages.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(HomeTiTleItem, Behaviour, FIELDS(titletext, title_icon),
         METHODS(OnClick, GoToGroup, OnClickYuYinPipei, OnClickGame, OnClickZhiNengTuiJian,
                 OnClickDaShiJie))

using brask::uikit::Emvc;

static void ClickDot(const std::string& what) {
    PalluPlatformSDK::GetInstance()->MainClickDot(what);
}

void HomeTiTleItem::SetData(const Shared<HomeTitleData>& title) {
    homeTitleData = title;
    ShowTranslated(titletext, title->title_name);
    PictureLoader::Show(title_icon, title->title_icon, DownType::Texture);

    const std::string extend = title->title_extend;
    // Only the first bar parts the text: "enterScene|12" gives the key "enterScene" and the value
    // "12", and later bars stay in the value. Without a bar, action_ isn't set and the check for
    // the guide below is skipped as well.
    auto bar = extend.find('|');
    if (bar == std::string::npos)
        return;
    std::string key = extend.substr(0, bar);
    value_ = extend.substr(bar + 1);
    // "group" is listed with no method, so a tap on it does nothing; left out of the map, it would
    // show the NotOpen message instead.
    static const Map<std::string, void (HomeTiTleItem::*)()> others = {
        {"group", nullptr},
        {"collection", &HomeTiTleItem::GoToCollection},
        {"paidui", &HomeTiTleItem::OnClickPiaDui},
        {"shopcenter", &HomeTiTleItem::GoToShop},
        {"huodong", &HomeTiTleItem::OnActivity},
        {"avatar", &HomeTiTleItem::GoToAvatar},
        {"playmate", &HomeTiTleItem::OnPlayMate}};
    // An unknown key leaves action_ as it was, which is null on a new item. An unknown value
    // behind "enterOther" leads to NotOpen.
    if (key == "enterScene")
        action_ = &HomeTiTleItem::EnterRoom;
    else if (key == "enterTab")
        action_ = &HomeTiTleItem::EnterTab;
    else if (key == "enterOther")
        action_ = others.contains(value_) ? *others.Get(value_) : &HomeTiTleItem::NotOpen;

    if (title->title_name == "Small world" || title->title_name == "小世界") {
        // The name is set before the message goes out, so whoever receives the node finds it
        // renamed.
        ThisNode().SetName("newhomeitem1"); // the guide points at it
        Watcher::Dispatch(MessageTypes::WorldGuide, Ref<Node>(&ThisNode()));
    }
}

void HomeTiTleItem::OnClick() {
    // Null for entries without a usable target, and for "group".
    if (action_)
        (this->*action_)();
}

void HomeTiTleItem::EnterRoom() {
    // Happens with "enterScene|", where nothing follows the bar.
    if (value_.empty())
        return NotOpen();
    // The tap is reported only when the answer is here, since the room's name comes with it. The
    // callback captures nothing of the item, so it doesn't matter if the entry is gone by then.
    Callback<Shared<RoomData>> open = [](const auto& room) {
        ClickDot("首页-" + room->room_name);
        SceneDetailsController::GetInstance()->JudgeToScene(room, {}, {});
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", value_}}, SharedCall::Read("room_data", open));
}

void HomeTiTleItem::GoToCollection() {
    ClickDot("首页-收藏");
    // A page supplied by script takes precedence over the built-in one.
    bool hasScript = ScriptPages::Has(GameCustomEvent::ReleasePublicRoomView_Open);
    SendMessage(hasScript ? GameCustomEvent::ReleasePublicRoomView_Open
                          : GameCustomEvent::ON_COLLECTIONSCENE_OPEN);
}

void HomeTiTleItem::OnClickPiaDui() {
    ClickDot("首页-派对");
    SendMessage(GameCustomEvent::OPEN_PARTY_NEW_VIEW);
}

void HomeTiTleItem::GoToShop() {
    ClickDot("首页-商城");
    // A shop view that exists already is shown again after the tab has changed; only without one
    // is a new one asked for.
    auto shop = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::ShopView);
    SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::def);
    if (shop)
        shop->Show();
    else
        SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
}

void HomeTiTleItem::OnActivity() { SendMessage(GameCustomEvent::MainHomeActivityCenterView_Open); }

void HomeTiTleItem::GoToAvatar() {
    ClickDot("首页点击捏脸");
    UICharacterController::OpenFromHub();
    PalluPlatformSDK::GetInstance()->TaEvent("open_face_ui", Json::Object({{"place", 1}}));
}

void HomeTiTleItem::OnPlayMate() {
    ClickDot("首页-组队");
    PlayMateManager::GetInstance()->CreateTeamJoinRequest(); // the answer opens the team's page
}

void HomeTiTleItem::NotOpen() { Toast("暂未开放", 1.5f); }

void HomeTiTleItem::EnterTab() {
    // The value is the number of the tab: "enterTab|3" sends 3, the same as OnClickGame.
    SendMessage(GameCustomEvent::ShowMainMoreInfoByGame, engine::ToInt(value_));
}

// -- The same for everybody ----------------------------------------------------------------------------------------

void HomeTiTleItem::GoToGroup() {
    ClickDot("首页-Group");
    SendMessage(GameCustomEvent::OPEN_PLAYMATE_VIEW);
}
void HomeTiTleItem::OnClickYuYinPipei() {
    ClickDot("首页_点击语音匹配");
    SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
}
void HomeTiTleItem::OnClickGame() {
    constexpr int games = 3;
    ClickDot("首页-玩游戏");
    SendMessage(GameCustomEvent::ShowMainMoreInfoByGame, games);
}
// This one and the next only report the tap and open nothing.
void HomeTiTleItem::OnClickZhiNengTuiJian() { ClickDot("首页-推荐"); }
void HomeTiTleItem::OnClickDaShiJie() { ClickDot("首页-大世界"); }
