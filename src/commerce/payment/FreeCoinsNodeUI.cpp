/*
 * Builds a page of free ways to coins from the rows of a configuration table, and carries out the
 * way that is tapped. Opening makes the cells once but refreshes the clip's card each time. A cell
 * hands the type of its row to Go, which leads to a panel within the purse, another page, a clip,
 * a room or a request to the server. `typepage` holds the last type, so that late answers for the
 * rating and the wheel can be told from wanted ones.
 */
#include "commerce/payment/FreeCoinsNodeUI.h"

#include "commerce/adverts/FreePack.h"
#include "commerce/payment/PayMoneyController.h"
#include "commerce/payment/PayMoneyProxy.h"
#include "commerce/vip/VipFuntion.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/HomeController.h"
#include "hub/HomeTab.h"
#include "hub/team/PlayMateManager.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(FreeCoinsNodeUI, PaymentMoneyNodeUIBase,
         FIELDS(Clip, Ways, Left, Pays, WatchIt, m_gradenodeui, m_playGameNodeUI,
                m_payMoneyRoundCorona),
         METHODS(Watch))
DESCRIBE(FreeCoinsItem, Behaviour, FIELDS(Cell, Thing, Name, More), METHODS(Tap))

// The types of the table's rows.
constexpr const char *OwnClip = "1", *Games = "2", *Rating = "3", *Tasks = "4", *Wheel = "5",
                     *VipPresent = "6", *Making = "7", *Room = "8", *Store = "9", *OtherClip = "10",
                     *Activities = "11";
constexpr const char* OtherClipPack = "com.qelv.zindora.adv2"; // as the server calls it

// -- Opening -------------------------------------------------------------------------------------------------------

void FreeCoinsNodeUI::Open(const Json& data) {
    PaymentMoneyNodeUIBase::Open(data);
    // The cells stay when the page closes. Making them again would put a second set beside the
    // first.
    if (cells_.empty())
        MakeCells();
    // Every time, because the number of clips left may have changed since the page was last open.
    ShowClip();
}

void FreeCoinsNodeUI::Close() {
    // Answers still on their way carry the type they were asked for. It no longer matches the
    // empty text, so IfWanted drops them and no panel opens on a closed page.
    typepage.clear();
    for (const auto& panel : {m_gradenodeui, m_playGameNodeUI, m_payMoneyRoundCorona})
        if (panel->ThisNode().IsSwitchedOn())
            panel->Close();
    PaymentMoneyNodeUIBase::Close();
}

void FreeCoinsNodeUI::MakeCells() {
    // The first child is the pattern for all cells. Each copy is switched on by itself, whatever
    // the state of the pattern.
    auto cell = Ways->Child(0);
    Clip->SetActive(false);
    for (const auto& [type, row] : CfgManager::Instance().dic_vantor_free_jd_config) {
        // Only rows with status "0" are shown.
        if (row["status"].AsText() != "0")
            continue;
        // This type has its large card in the template already, so its row only switches that on
        // and makes no cell. Without such a row the card stays hidden.
        if (type == OwnClip) {
            Clip->SetActive(true);
            continue;
        }
        auto made = cell->Copy(Ways);
        made->SetActive(true);
        cells_.push_back(made->Get<FreeCoinsItem>());
        cells_.back()->SetItemData(row);
    }
}

// -- The clip --------------------------------------------------------------------------------------------------------

static Shared<PaymentStruct::MoneyTable> ClipPack() {
    // The list may not be there yet. Callers must expect null both for that and for a list without
    // a clip.
    const auto& list = *PayMoneyProxy::paymentStruct;
    return list ? list->payment_advert : nullptr;
}

void FreeCoinsNodeUI::ShowClip() {
    auto pack = ClipPack();
    // No pack counts as none left: the label then puts the user off until tomorrow, the amount is
    // 0 and the button is off. With 3 left, the label says 3 and the button works.
    const int left = pack ? pack->charge_num_left : 0;
    ShowTranslated(Left, left > 0 ? "今天还有{0}次" : "明天再来", {ToText(left)});
    ShowTranslated(Pays, "{0}金币",
                   {MainAccountData::MoneyNumShow(pack ? engine::ToInt(pack->charge_jb) : 0)});
    WatchIt->SetInteractable(left > 0);
    WatchIt->SetBusy(watches_);
}

void FreeCoinsNodeUI::Watch() {
    auto pack = ClipPack();
    // Looks at the pack afresh, as it may have changed since the button was drawn.
    if (!pack || pack->charge_num_left < 1)
        return Toast("次数已用完");
    // Set before ShowClip, which reads it to show the button as busy. Rest takes it back when
    // FreePack calls, and draws the card again with the number that is left then.
    watches_ = true;
    ShowClip();
    FreePack::Watch(pack->charge_id, {this, &FreeCoinsNodeUI::Rest});
}
void FreeCoinsNodeUI::Rest() {
    watches_ = false;
    ShowClip();
}

// -- The other ways --------------------------------------------------------------------------------------------------

// Opens another page, and closes the purse, which would lie over it.
template <class... A>
static void GoTo(GameCustomEvent page, const A&... data) {
    SendMessage(page, data...);
    SendMessage(GameCustomEvent::PayMoneyViewClose);
}

void FreeCoinsNodeUI::Go(const std::string& type) {
    // Must come before the branches: IfWanted copies it when a request is made.
    typepage = type;
    if (type == OwnClip)
        Watch();
    else if (type == Games)
        m_playGameNodeUI->Open({});
    else if (type == Rating)
        RateTwo();
    else if (type == Tasks)
        GoTo(GameCustomEvent::OPEN_Task_VIEW);
    else if (type == Wheel)
        TurnWheel();
    else if (type == VipPresent)
        TakeVipPresent();
    else if (type == Making)
        HomeController::GetInstance()->ToHub(
            [] { GoTo(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::buildcenter); });
    else if (type == Room)
        EnterFeaturedRoom();
    else if (type == Store)
        SendMessage(GameCustomEvent::Open_CommentView, 1);
    else if (type == OtherClip)
        FreePack::Watch(OtherClipPack, {});
    else if (type == Activities)
        GoTo(GameCustomEvent::MainHomeActivityCenterView_Open);
    else
        Toast("功能尚未开启");
}

// Remembers the type at the time of asking and compares it when the answer comes. If the rating
// ("3") is tapped and then the wheel ("5") before the first answer, "3" no longer equals "5" and
// the rating's panel doesn't open over the wheel. Tapping the same way twice lets both answers
// through.
Callback<Json> FreeCoinsNodeUI::IfWanted(const Callback<Json>& take) {
    return {this, [=, this, type = typepage](const Json& reply) {
                if (type == typepage)
                    take(reply);
            }};
}

void FreeCoinsNodeUI::RateTwo() {
    const auto& list = *PayMoneyProxy::paymentStruct;
    constexpr int pairs = 5;
    // Fewer than 5 left can't fill a round, so the server isn't even asked.
    if (!list || list->recommendPostCount < pairs)
        return Toast("任务已结束");
    // Status 1 means that today's rounds are used up. Otherwise the list must hold exactly 10
    // posts, two for each of the 5 pairs; with 9 or 11 the panel stays shut.
    PayMoneyProxy::GradePrefect(IfWanted({this, [this](const Json& reply) {
                                              if (reply["status"].AsInt() == 1)
                                                  Toast("今日次数已用完");
                                              else if (reply["list"].Size() == 2 * pairs)
                                                  m_gradenodeui->Open(reply);
                                              else
                                                  Toast("暂未开放");
                                          }}));
}

void FreeCoinsNodeUI::TurnWheel() {
    PayMoneyProxy::TurnTableList(
        IfWanted({this, [this](const Json& reply) { m_payMoneyRoundCorona->Open(reply); }}));
}

void FreeCoinsNodeUI::TakeVipPresent() {
    const auto& user = *MainAccountData::Instance()->userBase;
    // The level is worked out from the stored one together with its end time, not read from the
    // stored one alone. At 0 the user gets the VIP offer and nothing is requested.
    if (VipFuntion::LevelNow(user.vip_level, user.vip_etime) == 0)
        return PayMoneyController::OfferVip("升级VIP领取奖励");
    PayMoneyProxy::VipFetSign({});
}

void FreeCoinsNodeUI::EnterFeaturedRoom() {
    const std::string id = AppSettings::Get("featured_room");
    // Without a room in the settings the way still has its cell, and a tap only brings a message.
    if (id.empty())
        return Toast("暂未开放", 1.5f);
    PlayMateManager::GetInstance()->NewsFeed_RoomJump(id, id, 0, "");
}

// -- One of them -----------------------------------------------------------------------------------------------------

struct WayLook {
    const char *mood, *more;
};
// A type that isn't listed gets the sky mood and no second line, so a new row in the table still
// makes a usable cell. A "12", for instance, would look like that, and Go would answer its tap
// with the message for ways that aren't open.
static WayLook LookOf(const std::string& type) {
    static const Map<std::string, WayLook> looks = {
        {Games, {"mood_sky", "玩一会儿就有"}},    {Rating, {"mood_mint", "五组照片"}},
        {Tasks, {"mood_lilac", "做完就领"}},      {Wheel, {"mood_rose", "转一转"}},
        {VipPresent, {"mood_lemon", "每天一份"}}, {Making, {"mood_peach", "还能卖出去"}},
        {Room, {"mood_mint", "去打个招呼"}},      {Store, {"mood_lemon", "告诉应用商店"}},
        {OtherClip, {"mood_lilac", "看完就有"}},  {Activities, {"mood_sky", "最近有什么"}}};
    const WayLook* look = looks.Get(type);
    return look ? *look : WayLook{"mood_sky", ""};
}

void FreeCoinsItem::SetItemData(const Json& row) {
    // Kept for Tap, which has nothing else to tell the page which row this is.
    type = row["type"].AsText();
    PictureLoader::Show(Thing, row["icon"].AsText(), DownType::Texture);
    ShowTranslated(Name, row["name"].AsText());
    auto [mood, more] = LookOf(type);
    Cell->SetFill(mood);
    ShowTranslated(More, more);
}

// The cell holds no reference to the page but looks for it among the nodes above, so it must stay
// somewhere below it.
void FreeCoinsItem::Tap() { ThisNode().GetAbove<FreeCoinsNodeUI>()->Go(type); }
